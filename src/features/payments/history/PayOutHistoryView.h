#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/payments/withdraw/PayOutTransactionProxy.h"
#include "shell/lists/PagedList.h"

namespace features::payments {

// One withdrawal: how much, where it goes, and how far it is. One that waits shows when it is paid out, and a button
// that cancels it. A tap shows the whole number that it goes to. "end": what stands before it; "timer": an object.
class WithdrawHistoryElement : public Component {
 public:
  void OnCreate() override;
  void OnFrame() override;
  void Init(const PayOutTransactionData& data, const std::string& bankIcon, bool autoWithdrawEnabled);
  Event<long long> RemoveTransaction;

 private:
  void OnTap();
  void OnRemove() { RemoveTransaction.Raise(entry->id); }
  void ShowStatus();
  void ShowIcon(const std::string& bankIcon);
  std::string Number(bool isWhole) const;  // of the card, the phone, the wallet

  std::optional<PayOutTransactionData> entry;
  DateTime payoutTime;  // UTC
  double totalProcessSeconds = 1;
  bool paysByItself = false;
  int shownSeconds = -1;
  std::string shownBank;
  Ref<Image> icon = field("icon"), sign = field("sign");
  Ref<Text> num = field("num"), summ = field("summ"), dateText = field("dateText"), status = field("status"),
            textTimer = field("textTimer");
  Ref<Button> removeBtn = field("removeBtn");
  Ref<Object> timer = field("timer"), end = field("end"), progressLine = field("progressLine");
};

// What the player has taken out, or is about to.
class PayOutHistoryView : public Component {
 public:
  void Open(PayOutTransactionProxy* withdrawals);
  void SetBanks(std::vector<EripBankData> known) { banks = std::move(known); }
  Event<long long> RemoveTransactionEvent;  // he wants to cancel this one, and has confirmed it

 private:
  void OnUpdateHistory();
  void OnRemove(long long id);
  void OnRemoved(const PayOutTransactionData& entry);
  std::string BankIcon(const std::string& bankId) const;

  Ref<RecycledList> list = field("list");
  PagedList<PayOutTransactionData> transactions;
  Ref<PayOutTransactionProxy> proxy;
  std::vector<EripBankData> banks;
};

}  // namespace features::payments
