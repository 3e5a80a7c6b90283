#pragma once
#include <span>
#include <vector>

#include "engine/scene/Component.h"
#include "shell/toppanel/TopPanelPageConfig.h"

namespace shell {

// Of each type, those with the wanted id show; buttons on the same object act by the id.
class TopPanelPart : public Component {
 public:
  TopPanelBlockType Type() const { return type; }
  TopPanelBlockId Id() const { return id; }
  bool IsActive() const { return isActive; }
  void Show() { Switch(true); }
  void Hide() { Switch(false); }
  void SetButtonInteractable(bool interactable);

 private:
  void Switch(bool on);
  TopPanelBlockType type = field("type", TopPanelBlockType::NavigationButtons);
  TopPanelBlockId id = field("id", TopPanelBlockId::Empty);
  bool isActive = false;
};

NAMED_ENUM(TopPanelElementName, LoginButton = 0, RegisterButton = 1, BalanceLabel = 2, BalanceButton = 3,
           WheelPanel = 4, PiggyBank = 5, VipStatus = 6, Tutorial = 7)

struct TopPanelElementWithName {
  TopPanelElementName Name = field("Name", TopPanelElementName::LoginButton);
  Ref<Object> Element = field("Element");
};

// The demo panel or the balance panel: which of its elements show is decided by the page.
class TopPanelCommonPart : public Component {
 public:
  void ApplyState(TopPanelCommonPartState state);

 private:
  void ApplyPadding(std::span<const TopPanelElementName> names);
  std::vector<TopPanelElementWithName> elements = field("elements");
  int paddingRightBalance = field("paddingRightBalance", 12);
  int paddingRightDefault = field("paddingRightDefault", 12);
};

}  // namespace shell
