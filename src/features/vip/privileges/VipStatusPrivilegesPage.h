#pragma once
#include <vector>

#include "api/Asking.h"
#include "core/RemoteRecords.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "features/vip/VipCard.h"
#include "features/vip/VipManager.h"
#include "shell/variants/DistributorHaveVariantPage.h"

namespace features::vip {

// A way to a status, and how long it holds.
class VipPrivilegesRuleText : public Component {
 public:
  void SetRuleText(const RuleTexts& texts);

 private:
  Ref<Text> description = field("description"), duration = field("duration");
};

// One status: its card, the ways to it, a button to the deposit and one to a free trial. Each button stands only while
// it would help this player. "rule": a template; "rules": their parent; "either": stands
// above several; "mine": marks the status that he has.
class VipCardPrivilegeRulesPanel : public Component {
 public:
  void OnCreate() override;
  void Init(const VipManager& vip);

 private:
  bool MayReach(const UserSubscriptionRule& rule) const;
  void ShowButton(Button* button, const UserSubscriptionRule* rule, const char* term);
  void OnGetVipButtonClicked();
  void OnTrialButtonClicked();
  void OnTrialEnded(bool succeeded, const ReqEvtArgs& answer);

  VipStatus status = field("status", VipStatus::None);
  Ref<VipCard> card = field("card");
  Template rule = field("rule");
  Ref<Object> rules = field("rules"), mine = field("mine"), either = field("either");
  Ref<Button> getVip = field("getVip"), trial = field("trial");
  std::vector<Ref<VipPrivilegesRuleText>> texts;
  Order trialOrder{this};
};

// The other design of the VIP page: what each status gives and how one reaches it.
class VipStatusPrivilegesPage : public VariantPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;

 private:
  void ShowPanels();
};

}  // namespace features::vip
