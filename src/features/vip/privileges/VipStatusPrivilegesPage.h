#pragma once
#include <vector>

#include "core/remote/RemoteRecords.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroup.h"
#include "features/vip/VipCard.h"
#include "features/vip/VipManager.h"
#include "shell/pages/DistributorHaveVariantPage.h"
#include "shell/tabs/Tabs.h"

namespace features::vip {

// What stands before a rule: a star or a circle.
class PointRule : public Component {
 public:
  void SetEnabled(bool state);

 private:
  Ref<Object> circle = field("circle"), star = field("star");
};

// A way to a status, and how long it holds. A star marks those that the player may take now.
class VipPrivilegesRuleText : public Component {
 public:
  void SetRuleText(const RuleTexts& texts, bool isOpen);

 private:
  Ref<Text> description = field("description"), duration = field("duration");
  Ref<PointRule> mark = field("mark");
};

// Rules below a line that says how many of them count.
class RulesHolder : public Component {
 public:
  void SetNumberLine(const std::string& text);  // an empty one takes no room
  void SetColumns(int count) { gridLayoutGroup->SetColumns(count); }
  Object* GridItemsTransform() const { return gridLayoutGroup->Host(); }

 private:
  Ref<Text> numberLine = field("numberLine");
  Ref<GridLayoutGroup> gridLayoutGroup = field("gridLayoutGroup");
};

// One status: its card, the ways to it, a button to the deposit and one to a free trial. Each button stands only while
// it would help this player. "rule": a template; "mine": marks the status that he has.
class VipCardPrivilegeRulesPanel : public Component {
 public:
  void OnCreate() override;
  void Init(const VipManager& vip);

 private:
  bool MayReach(const UserSubscriptionRule& rule) const;
  static void ShowButton(Button* button, const std::string& text);
  void OnGetVipButtonClicked();
  void OnTrialButtonClicked();

  VipStatus status = field("status", VipStatus::None);
  Ref<VipCard> card = field("card");
  Ref<Image> picture = field("picture");  // in its place, where the market wants that
  Template rule = field("rule");
  Ref<RulesHolder> rules = field("rules");
  Ref<Object> mine = field("mine");
  Ref<Button> getVip = field("getVip"), trial = field("trial");
  std::vector<Ref<VipPrivilegesRuleText>> texts;
};

// The other design of the VIP page: how one reaches each status, and in a second tab what each gives.
class VipStatusPrivilegesPage : public VariantPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;

 private:
  void ShowPanels();
  void OnSubPageChanged(ISubPage* subPage);
  std::vector<Ref<DefaultTabSubPage>> tabs = field("tabs");
};

}  // namespace features::vip
