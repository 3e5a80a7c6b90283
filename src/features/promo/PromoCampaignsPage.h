#pragma once
#include <memory>
#include <string>
#include <vector>

#include "features/promo/campaigns/PromoCampaignsSubPage.h"
#include "features/promo/codes/PromoSubPage.h"
#include "features/referral/ReferralPages.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/Tabs.h"

namespace features::promo {

// The tab about friends: the referral programme's own page in it.
class ReferralSupPage : public SubPageWithTab {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void Begin();
  void SendAnalyticEvent(const std::string& name);
  Ref<referral::ReferralInfo> info = field("info");
  Ref<referral::ReferralRules> rules = field("rules");
  std::unique_ptr<referral::ReferralManager> manager;
};

// What the casino has for the player beside the games: campaigns, promo codes, friends, and what all of that has
// brought. The casino decides which tabs there are. What opens the page may name one: "PROMOCODE" with a code,
// "REFERRAL", "HISTORYPROMOREFERRAL". "icons": beside the campaigns.
class PromoCampaignsPage : public DefaultPage {
 public:
  void OnStart() override { Init(); }
  void Activate(const Param& param) override;
  void Deactivate() override;
  void ShowRules();  // of the tab that shows
  static bool IsOn(TypeTabsSubPage type);

 private:
  void Init();  // a link may open the page before its first frame
  SubPageTab* FindTab(TypeTabsSubPage type) const;
  void OnClickTab(SubPageTab* tab);
  void ShowRulesButton();
  void OpenHistory() { OnClickTab(FindTab(TypeTabsSubPage::HistoryPromoReferral)); }
  void CloseTab();

  std::vector<Ref<SubPageTab>> subPageTabs = field("subPageTabs");
  Ref<PromoCampaignsSubPage> campaigns = field("campaigns");
  Ref<PromoSubPage> promoSubPage = field("promoSubPage");
  Ref<Object> rulesButton = field("rulesButton"), icons = field("icons");
  Ref<SubPageTab> currentSubPageTab;
  TypeTabsSubPage last = TypeTabsSubPage::None;  // that this player looked at
  bool isReady = false;
};

}  // namespace features::promo
