#pragma once
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "features/payments/withdraw/CoveredWait.h"
#include "features/payments/withdraw/PayOutTransactionProxy.h"
#include "services/popups/IPopup.h"

namespace features::payments {

// Takes the player's order for a withdrawal to the casino, once, and tells him what becomes of it, wherever he is by
// then. The steps of an order are:
//   1. The present terms and his books are read. If an earlier withdrawal still waits there, he is asked whether to
//      cancel it: but only if his balance is then enough for the new one.
//   2. What he wants to have cancelled is cancelled.
//   3. The casino is asked for the money.
// Before the third step he can still change his mind by going back.
class PayOutOrders : public Owner {
 public:
  explicit PayOutOrders(PayOutTransactionProxy* withdrawals);
  Ref<LoadingOverlay> cover;  // lies over the page while an order is on its way

  // He chooses an amount: it is to take the place of what waits in his books now.
  void Replace(const PayOutTransactionListData& books);
  void Order(const Json& body);     // what the casino gets: the way, the amount, and where the money goes
  void Cancel(long long id);        // one that still waits in his books
  void StepBack();                  // he has left the step from which he ordered
  void Resume();                    // tells what he hasn't read yet, from before the client's start or his sign-in
  Event<const PayOutOrder&> Taken;  // the casino has taken an order
  Event<> WrongCode;                // an order has failed by a code that he can type once more

  // A question to which "yes" gives this order. While it stands, nothing else is ordered.
  void Ask(IPopup* popup, const Json& body);
  bool IsAsking() const { return question != nullptr; }

 private:
  enum class Step { ReadingBooks, CancellingForAnother, Ordering, Cancelling };
  void Wait(Step next);
  void OnTooLate();
  using Ids = std::set<long long>;
  // What he knows of the order that he gives.
  struct Consent {
    std::string terms;       // those that he has read
    Ids replaces;            // withdrawals that he wants this one in place of
    bool mayCancel = false;  // he has agreed to cancel them
  };
  void Ask(IPopup* popup, std::function<void()> yes);
  void Check(const Json& body, const Consent& given);
  void OnBooks(const Json& body, const PayOutTransactionListData& books, const Consent& given);
  void AskFirst(const std::string& text, const Json& body, std::function<void()> yes);
  void AskToCancel(const Decimal& sum, const Json& body, const Consent& wanted);
  void Stop();  // nothing is ordered
  void CancelForAnother(const std::vector<PayOutTransactionData>& waiting, const Json& body);
  // In these two `asked` is the cancellation as it was ordered, and `done` the same with what became of it.
  void OnCancelledLate(const PayOutCancellation& asked, const PayOutCancellation& done);
  void TellCancelled(const PayOutCancellation& asked, const PayOutCancellation& done);
  void Send(const Json& body, const Decimal& calledOff = {});
  void Tell(const PayOutOrder& order);
  void FindOut(const PayOutCancellation& asked, float pause, bool wasRead = false);
  bool IsOrdering() const { return question || (wait && step != Step::Cancelling); }

  Ref<PayOutTransactionProxy> withdrawals;
  services::Unheard<PayOutCancellation> cancelled{"PayOutCancelling"};
  Ids replaced;
  IPopup* question = nullptr;  // it stands, or waits for its turn
  CoveredWait wait;
  Step step = Step::ReadingBooks;  // what he waits for
};

}  // namespace features::payments
