#pragma once
#include "engine/scene/Component.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/tabs/MarquellRulesPartButton.h"
#include "shell/tabs/SubPageWithTab.h"

namespace shell {

NAMED_ENUM(TypeTabsSubPage, None = 0, Referral = 1, PromoCode = 2, HistoryPromoReferral = 3, Battle = 4,
           BattleHistory = 5, BattleInviteByPhone = 6, BattleInviteByLink = 7, PinataDraw = 8, PinataSubPage = 9,
           PromoCampaigns = 10, PinataHistory = 11)

// A tab whose contents are a sub-page: a tap asks the navigator for it.
class DefaultTabSubPage : public Component {
 public:
  virtual void Init(IPageNavigator* navigator);
  void SetActiveTab(bool active) { Host()->SetActive(active); }
  void SetSelected(bool selected);
  void RecycleObjects();

  shell::DefaultSubPageWithTab* DefaultSubPageWithTab() const { return defaultSubPageWithTab; }
  core::SubPageId SubPageId() const;
  bool IsSelected() const { return partButton && partButton->IsSelected(); }

  Event<DefaultTabSubPage*> TabClicked;

 private:
  void OnClick(int);
  Ref<shell::DefaultSubPageWithTab> defaultSubPageWithTab = field("defaultSubPageWithTab");
  Ref<MarquellRulesPartButton> partButton = field("partButton");
  Ref<IPageNavigator> pageNavigator;
};

// A tab that its page switches by itself. "canvas": of its contents.
class SubPageTab : public Component {
 public:
  virtual void Init();
  virtual void SetTab(TypeTabsSubPage shown);  // on for its own type, off for any other
  void SetData(const Param& data);
  void SetActiveTab(bool active) { Host()->SetActive(active); }
  void SelectTab(bool select);  // only how it looks

  TypeTabsSubPage Type() const { return type; }
  shell::SubPageWithTab* SubPageWithTab() const { return subPageWithTab; }
  core::SubPageId SubPageId() const { return subPageId; }
  bool IsSelected() const { return isSelected; }

  Event<SubPageTab*> TabClicked;

 private:
  void OnClick(int) { TabClicked.Raise(this); }
  TypeTabsSubPage type = field("type", TypeTabsSubPage::None);
  Ref<Canvas> canvas = field("canvas");
  Ref<shell::SubPageWithTab> subPageWithTab = field("subPageWithTab");
  Ref<MarquellRulesPartButton> partButton = field("partButton");
  core::SubPageId subPageId = field("subPageId");
  bool isSelected = false;
};

// On a row of tabs: a plate that slides below the selected one.
class TabPlate : public Component {
 public:
  void OnLateFrame() override;

 private:
  Ref<Object> plate = field("plate");
  Ref<MarquellRulesPartButton> shown;
  Tween move, size;
  std::pair<Vec2, Vec2> place;
};

}  // namespace shell
