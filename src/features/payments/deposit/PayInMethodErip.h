#pragma once
#include "features/payments/deposit/PayInMethodBase.h"
#include "features/payments/widgets/EripBanksScroll.h"

namespace features::payments {

// Where the player chooses the bank from which he pays.
class PayInMethodErip : public PayInMethodBase {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  void Deactivate() override;
  void ShowBanks();  // with the casino's newest terms
  void ShowAwaited(bool on) override;
  Event<const EripBankData&> Chosen;

 private:
  void OnBank(const EripBankData& bank) { Chosen.Raise(bank); }
  Ref<EripBanksScroll> eripBanksScroll = field("eripBanksScroll");
  Ref<Text> title = field("title"), selectedSumText = field("selectedSumText");
};

}  // namespace features::payments
