#pragma once
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "features/payments/records/PurchaseTransactionData.h"
#include "services/popups/Unheard.h"

namespace features::payments {

// The player's deposits at the casino. A payment goes on in the browser while he is anywhere in the client: this
// watches his books until it has ended, on whatever page he is then. It also looks at them when the client starts and
// when he signs in: payments go on without either. Found in the registry.
class PurchaseTransactionProxy : public Manager {
 public:
  // ---- what he has paid in
  using PageHandler = std::function<void(const PurchaseTransactionListData*)>;  // nothing: it didn't come
  void LoadTransactions(int intervalFirstIndex, PageHandler then = {});
  const std::vector<PurchaseTransactionData>& Newest() const { return newest; }  // the first page, as last read
  std::optional<Decimal> LastDeposit() const { return lastDeposit; }  // the latest amount, once his books were read
  Event<> UpdateHistory;                                              // the newest entries differ from those before
  // One has come in, or won't any more; and whether he waits for it.
  Event<const PurchaseTransactionData&, bool> DepositEnded;

  // ---- a payment by card
  // Asks for a payment and opens the page that takes the card. A lost answer is looked up before anything else.
  using PaymentHandler = std::function<void(bool opened, const ReqEvtArgs&)>;
  void StartCardPayment(const Decimal& amount, PaymentHandler then);
  void ForgetStart();  // the player left: a late answer opens nothing
  void ReopenCardPage();
  long long Paying() const { return paying; }  // the payment whose page is open, or 0
  bool IsPaying() const { return paying != 0; }
  const Decimal& PayingAmount() const { return payingAmount; }
  void StopWaiting() { paying = 0; }  // he hears of it all the same
  void Watch();                       // he may be paying somewhere else, as at his bank or in the app of a wallet

  const Decimal& MaxDeposit() const { return maxDeposit; }  // 0 until the casino said it
  Event<> MaxDepositTold;
  void LoadPurchaseConfig();  // also when the client starts, and for each player

  void OnStart() override;

 private:
  bool Acknowledge(const PurchaseTransactionListData& page);
  void Take(const PurchaseTransactionListData& page);
  void FindUnnumbered();
  std::vector<PurchaseTransactionData> FindEnded();
  void OrderCardPayment(const Decimal& amount, const PaymentHandler& then);
  void OpenCardPage(const std::string& id, const Decimal& amount, const std::set<long long>& before);
  void OnPlayerChanged();
  void OnPlayer();
  void OnReturn();
  void KeepWatching();
  bool IsAwaited() const;
  void KeepElsewhere();
  bool GoesOn(double watched) const;
  Routine CoWatch();

  Question books{this};  // before the first payment
  Order start{this, {"id"}};
  std::vector<PurchaseTransactionData> newest;  // the first page of his books, as last read
  std::optional<Decimal> lastDeposit;
  std::set<long long> told;  // that they came in, to the casino
  services::Unheard<long long> unread{"UnreadDeposits"};
  std::optional<std::set<long long>> known;  // that his books have shown; nothing before they were read
  std::set<long long> underway;              // of these, and of those by card that he began
  static constexpr long long unknown = -1;
  long long paying = 0;  // the payment whose page is open
  Decimal payingAmount;  // by card, last
  // The casino's word for that one isn't its number in the books: it is none of these, which were there before.
  std::optional<std::set<long long>> unnumbered;
  std::string cardPage;  // what that page is asked for
  // When he began payments elsewhere that his books don't list yet, in milliseconds by the servers' clock. The phone
  // keeps them, since he may pay while the client starts anew.
  services::Unheard<long long> elsewhere{"PaymentsElsewhere"};
  Decimal maxDeposit;
  bool useWebView = false, checksNow = false;
  Routine watching;
};

}  // namespace features::payments
