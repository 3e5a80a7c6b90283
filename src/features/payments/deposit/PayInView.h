#pragma once
#include <optional>
#include <string>

#include "core/pages/ServerActionPageMapping.h"
#include "features/payments/widgets/TransactionMethodScroll.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// How do you want to pay? A campaign may have settled the amount already: then a tap on a way starts the payment, and a
// button leads back to the campaign. "sum" and "campaignName": Texts beside it.
class PayInView : public DefaultSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void OnPageDeactivated();
  void ForgetCampaign();

  void Init(const TransactionsData& data) { transactionMethodScroll->UpdateData(data.Methods); }
  std::optional<Decimal> FixedAmount() const { return fixedAmount; }
  const std::string& Campaign() const { return campaign; }  // its title; empty: none asks for this deposit
  std::string CampaignWith(const Decimal& other) const;     // a sentence on it if he pays that; empty without one
  bool Settles(const Decimal& amount) const;                // whether the campaign takes it for what it has asked for
  bool IsCampaignOver() const { return !campaign.empty() && HasEnded(); }
  bool HasEnded() const;  // it brings nothing any more
  void LeaveCampaign();   // he pays this sum all the same
  Event<TransactionMethod> Chosen;

 private:
  void OnChosen(TransactionMethod method) { Chosen.Raise(method); }
  bool HasCampaign() const { return !campaign.empty() && fixedAmount && !HasEnded(); }
  void OnBack();
  void ShowSettled();
  void MakeRoom();
  void ShowCampaign();
  Routine CoFollowCampaign();

  std::optional<Decimal> fixedAmount;
  Decimal most;  // that the campaign takes
  std::string campaign, campaignFinish;
  PageId source{};
  RectTransform place;  // without a row above it
  Ref<TransactionMethodScroll> transactionMethodScroll = field("transactionMethodScroll");
  Ref<Object> backRow = field("backRow");
  Ref<Button> payInBackButton = field("payInBackButton");
  Ref<Text> sum = field("sum"), campaignName = field("campaignName");
};

}  // namespace features::payments
