#pragma once
#include <optional>

#include "engine/ui/Button.h"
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
  bool IsWatched() const override { return false; }  // the payment begins once he has opened a bank
  void AwaitFrom(const EripBankData& bank);          // its page stands open, or its app
  Event<const EripBankData&> Chosen;
  Event<const EripBankData&> CodeWanted;  // another device is to pay

 private:
  void OnBank(const EripBankData& bank) { Chosen.Raise(bank); }
  std::optional<EripBankData> last;
  Ref<Button> codeButton = field("codeButton");
  Ref<Object> other = field("other");  // the way by a code, shown while his payment is awaited
  Ref<EripBanksScroll> eripBanksScroll = field("eripBanksScroll");
  Ref<Text> title = field("title"), selectedSumText = field("selectedSumText");
};

}  // namespace features::payments
