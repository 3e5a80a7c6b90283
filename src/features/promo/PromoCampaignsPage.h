#pragma once
#include "features/promo/campaigns/PromoCampaignsSubPage.h"
#include "features/promo/codes/PromoSubPage.h"
#include "features/referral/ReferralPages.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/Tabs.h"
#include "shell/variants/DistributorHaveVariantPage.h"

namespace features::promo {

// The tab about friends: the referral programme's own page in it.
class ReferralSupPage : public SubPageWithTab {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void Begin();
  void SendAnalyticEvent(const std::string& name);
  Ref<referral::ReferralInfo> info = field("info");
  Ref<referral::ReferralRules> rules = field("rules");
  std::unique_ptr<referral::ReferralManager> manager;
};

// What the casino has for the player beside the games: campaigns, promo codes, friends, and what all of that has brought.
// The casino decides whether there are campaigns: in the second form of this page. What opens it may name a tab:
// "PROMOCODE" with a code, "REFERRAL", "HISTORYPROMOREFERRAL". Data: "subPageTabs", "campaigns", "promoSubPage",
// "rulesButton", "icons" (beside the campaigns).
class PromoCampaignsPage : public DefaultPage, public IHaveVariantPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  core::PageId PageId() const override { return pageIdentifier; }
  void SetState(int stateId) override { state = stateId; }
  void ShowRules();  // of the tab that shows

 private:
  bool IsOn(TypeTabsSubPage type) const;
  SubPageTab* FindTab(TypeTabsSubPage type) const;
  void OnClickTab(SubPageTab* tab);
  void OpenCampaigns() { OnClickTab(FindTab(TypeTabsSubPage::PromoCampaigns)); }
  void OpenHistory() { OnClickTab(FindTab(TypeTabsSubPage::HistoryPromoReferral)); }
  void CloseTab();

  std::vector<Ref<SubPageTab>> subPageTabs = field("subPageTabs");
  Ref<PromoCampaignsSubPage> campaigns = field("campaigns");
  Ref<PromoSubPage> promoSubPage = field("promoSubPage");
  Ref<Object> rulesButton = field("rulesButton"), icons = field("icons");
  Ref<SubPageTab> currentSubPageTab;
  int state = 0;
};

}  // namespace features::promo
