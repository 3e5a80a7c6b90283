#pragma once
#include "features/payments/widgets/EripBanksScroll.h"
#include "shell/pages/DefaultSubPage.h"

namespace features::payments {

// From which bank?
class PayInMethodErip : public DefaultSubPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;  // a TransactionMethod with its amount
  void Deactivate() override;
  Event<const EripBankData&> Chosen;

 private:
  void OnBank(const EripBankData& bank) { Chosen.Raise(bank); }
  Ref<EripBanksScroll> eripBanksScroll = field("eripBanksScroll");
  Ref<Text> selectedSumText = field("selectedSumText");
};

}  // namespace features::payments
