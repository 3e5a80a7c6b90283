#include "features/payments/withdraw/PayOutOrders.h"

#include "api/AskAgain.h"
#include "api/requests/AccountRequests.h"
#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/payments/TellWhy.h"
#include "features/payments/withdraw/TellPayOut.h"
#include "features/payments/withdraw/Withdrawable.h"
#include "models/GameData.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

constexpr float soon = 2, longestPause = 30;  // seconds

TransactionsData WaysOut() {
  return ReadMethods(RemoteConfigParam::PayOutConfig, RemoteConfigParam::HiddenWithdrawSystems);
}

PayOutCancellation CancellationOf(std::vector<PayOutTransactionData> withdrawals, bool isForAnother) {
  auto made = Default<PayOutCancellation>();
  made.withdrawals = std::move(withdrawals);
  made.isForAnother = isForAnother;
  return made;
}

// What the casino says of a way to pay out, such as its fee, and what the bank keeps.
std::string TermsOf(const Json& order) {
  const TransactionMethod way = WaysOut().Find(order["type"].Text());
  if (!way) return {};
  std::string terms = way->View.CommissionText.Text();
  for (const EripBankData& bank : way->View.Banks)
    if (bank.BankId == order["eripBankId"].Text()) terms += "\n" + bank.Commission.Text();
  return Trim(terms);
}

// False if the order keeps to the present terms. Otherwise the player hears what speaks against it.
bool TellWhyNot(const Json& order, const Decimal& amount, const Withdrawable& now) {
  const TransactionsData ways = WaysOut();
  const TransactionMethod way = ways.Find(order["type"].Text());
  if (!way) TellProblem("PayOutWayGone");
  else if (amount < way->Range.Min) TellProblem(Format(Term("PayOutMissingMoney"), MoneyText(way->Range.Min)));
  else if (way->Range.Max > 0 && amount > way->Range.Max)
    TellProblem(Format(Term("PayOutOnlyNow"), MoneyText(way->Range.Max)));
  else if (now.monthLeft && amount > *now.monthLeft) TellMonthLimit(ways.MonthLimit, *now.monthLeft);
  else return false;
  return true;
}

}  // namespace

PayOutOrders::PayOutOrders(PayOutTransactionProxy* withdrawals) : withdrawals(withdrawals) {
  IPlayer::Changed.Subscribe(this, [this] { wait.End(); });
}

void PayOutOrders::Ask(IPopup* popup, const Json& body) {
  Ask(popup, [=, this, given = Consent{TermsOf(body), replaced}] { Check(body, given); });
}

void PayOutOrders::Ask(IPopup* popup, std::function<void()> yes) {
  question = popup;
  popup->AddButtonCallback(0, std::function<void()>(WhileAlive(this, [this, yes = std::move(yes)] {
                             question = nullptr;
                             yes();
                           })));
  WhenPopupGone(popup, WhileAlive(this, [this, popup] {
                  if (question == popup) question = nullptr;
                }));
}

void PayOutOrders::Wait(Step next) {
  step = next;
  wait.Begin(cover, [this] { OnTooLate(); });
}

// The page is free again. What is still on its way to the casino is told when its answer comes.
void PayOutOrders::OnTooLate() {
  wait.End();
  auto* navigator = GetController<IPageNavigator>();
  switch (step) {
    case Step::ReadingBooks:
      withdrawals->Drop();
      return TellProblem("PayOutNotOrdered");
    case Step::CancellingForAnother:
      return;
    case Step::Ordering:
      return TellProblem("PayOutOnItsWay");
    case Step::Cancelling:
      if (navigator && navigator->CurrentPageId() == PageId::Withdraw) TellProblem("PaymentNoAnswer");
  }
}

void PayOutOrders::StepBack() {
  if (!wait || step == Step::Ordering) return;
  wait.End();
  if (step == Step::ReadingBooks) withdrawals->Drop();
}

// ---- an order

void PayOutOrders::Replace(const PayOutTransactionListData& books) {
  replaced.clear();
  for (const PayOutTransactionData& one : books.transactions)
    if (one.IsRequested()) replaced.insert(one.id);
}

void PayOutOrders::Order(const Json& body) { Check(body, {TermsOf(body), replaced}); }

// Nothing of his money moves by what may be old. So the terms are asked for first, and then his books: they show
// whether an earlier withdrawal still waits, and later tell an order whose answer got lost from those before it.
void PayOutOrders::Check(const Json& body, const Consent& given) {
  if (cover->IsShown() || question) return;
  if (withdrawals->start.IsUnderway()) return TellProblem("PayOutOneAtATime");
  Wait(Step::ReadingBooks);
  withdrawals->Prepare(body);
  RenewMethods(wait.During(this, [=, this] {
    Consent now = given;
    now.terms = TermsOf(body);
    if (now.terms != given.terms && !now.terms.empty())
      return AskFirst(Format(Term("PayOutNewTerms"), now.terms), body, [=, this] { Check(body, now); });
    withdrawals->LoadTransactions(0, wait.During(this, [=, this](const PayOutTransactionListData* books) {
      if (books) return OnBooks(body, *books, now);
      Stop();
      TellProblem("PayOutNotOrdered");
    }));
  }));
}

void PayOutOrders::OnBooks(const Json& body, const PayOutTransactionListData& books, const Consent& given) {
  const auto amount = ReadValue<Decimal>(body["amount"]);
  const Withdrawable now = Withdrawable::By(books, WaysOut().MonthLimit);
  if (TellWhyNot(body, amount, now)) return Stop();
  Decimal paidOut;
  std::vector<PayOutTransactionData> waiting;
  Ids ids;
  for (const PayOutTransactionData& one : books.transactions) {
    if (one.IsRequested()) waiting.push_back(one), ids.insert(one.id);
    else if (given.replaces.contains(one.id) && !one.IsCalledOff()) paidOut += one.amount;
  }
  if (waiting.empty() && paidOut == 0) {
    if (!withdrawals->IsTakenUnseen()) return Send(body);
    Stop();
    return TellProblem("PayOutOneAtATime");
  }
  // The casino would refuse the new one only after the earlier ones are cancelled. So his balance is asked for first.
  api::Ask(Quietly(AccountRequests::GetProfile()), wait.During(this, [=, this](const ReqEvtArgs& answer) {
    Stop();
    if (!answer.IsSuccessResponse()) return TellProblem("PayOutNotOrdered");
    if (amount > now.Most()) return TellProblem(Format(Term("PayOutOnlyNow"), MoneyText(now.Most())));
    if (paidOut > 0)
      return AskFirst(Format(Term("PayOutPaidMeanwhile"), MoneyText(paidOut), MoneyText(amount)), body,
                      [=, this] { Check(body, {given.terms}); });
    if (given.mayCancel && std::ranges::includes(given.replaces, ids)) return CancelForAnother(waiting, body);
    AskToCancel(now.waiting, body, {given.terms, ids, true});
  }));
}

void PayOutOrders::Stop() {
  wait.End();
  withdrawals->Drop();
}

// Something has changed since he chose the amount: he decides whether it is ordered all the same.
void PayOutOrders::AskFirst(const std::string& text, const Json& body, std::function<void()> yes) {
  Stop();
  IPopup* popup = ShowPopup(PopupData::Universal, "Attention", "PayOutNewTerms", {"Withdraw6"}, PopupButton{"Cancel"});
  if (!popup) return;
  popup->UpdateMainText(text);
  popup->UpdateButtonText(0, Format(Term("PayOutWithdrawSum"), MoneyText(ReadValue<Decimal>(body["amount"]))));
  Ask(popup, std::move(yes));
}

void PayOutOrders::AskToCancel(const Decimal& sum, const Json& body, const Consent& wanted) {
  IPopup* popup =
      ShowPopup(PopupData::UniversalPurple, "Withdraw4", "Withdraw5", {"Withdraw6"}, PopupButton{"Withdraw6_1"});
  if (!popup) return;
  popup->UpdateMainText(Format(Term("Withdraw5"), MoneyText(sum), MoneyText(ReadValue<Decimal>(body["amount"]))));
  Ask(popup, [=, this] { Check(body, wanted); });
}

// The new withdrawal is ordered only if all the earlier ones were cancelled, and he has waited for it.
void PayOutOrders::CancelForAnother(const std::vector<PayOutTransactionData>& waiting, const Json& body) {
  Wait(Step::CancellingForAnother);
  const PayOutCancellation asked = CancellationOf(waiting, true);
  cancelled.Keep(asked);
  auto ended = [=, this, hasWaited = wait.GoesOn()](const std::set<long long>& gone, const ReqEvtArgs& refusal) {
    PayOutCancellation done = asked;
    done.gone = gone;
    done.refusal = refusal;
    if (!hasWaited()) return OnCancelledLate(asked, done);
    if (!done.IsWhole()) {
      wait.End();
      return TellCancelled(asked, done);
    }
    cancelled.Forget(asked);  // what becomes of the new order tells him of this, too
    Send(body, done.Returned());
  };
  std::vector<long long> ids;
  for (const PayOutTransactionData& one : waiting) ids.push_back(one.id);
  withdrawals->RemoveTransactions(ids, WhileAlive(this, ended));
}

// Called when a cancellation ends for which the player doesn't wait any more. If he is giving another order, its end
// tells him of the cancellation, too. If he doesn't go through with that order, the cancellation is looked up later and
// told by itself.
void PayOutOrders::OnCancelledLate(const PayOutCancellation& asked, const PayOutCancellation& done) {
  if (!IsOrdering()) return TellCancelled(asked, done);
  auto tell = [=, this] {
    if (cancelled.IsLeft(asked)) FindOut(asked, soon);
  };
  CallLater(this, longestPause, tell, TweenClock::Real);
}

// Tells him how a cancellation has ended, unless another order has told him already. If no answer says how, his books
// are searched for it.
void PayOutOrders::TellCancelled(const PayOutCancellation& asked, const PayOutCancellation& done) {
  if (!cancelled.IsLeft(asked)) return;
  if (done.IsWhole() || done.refusal.IsDecided()) return cancelled.Tell(asked, [&] { TellPayOut(done); });
  TellProblem("PaymentNoAnswer");
  FindOut(asked, soon);
}

void PayOutOrders::Send(const Json& body, const Decimal& calledOff) {
  // Withdrawals may still be in the middle of being cancelled, for an earlier order that he then gave up. That would
  // end with the words "the new withdrawal was not ordered", which are wrong from now on. So he only hears of it if it
  // fails.
  for (PayOutCancellation one : cancelled.Left()) {
    if (!one.isForAnother) continue;
    cancelled.Change(one, [](PayOutCancellation& alone) { alone.isForAnother = false; });
    FindOut(one, soon);
  }
  Wait(Step::Ordering);
  withdrawals->WithdrawTransactionStart(body, wait.Ending(this, [this](const PayOutOrder& order) { Tell(order); }),
                                        calledOff);
}

void PayOutOrders::Tell(const PayOutOrder& order) {
  const bool isTaken = order.stage == PayOutStage::Taken || order.stage == PayOutStage::Accepted;
  if (isTaken && order.told != PayOutStage::Taken) Taken.Raise(order);
  if (CanTypeCodeAgain(order)) WrongCode.Raise();
  TellPayOut(order);
}

void PayOutOrders::Resume() {
  if (IsDemo()) return;
  for (const PayOutCancellation& one : cancelled.Left()) FindOut(one, soon);
  for (const PayOutOrder& order : withdrawals->Unheard())
    withdrawals->Resume(order, WhileAlive(this, [this](const PayOutOrder& now) { Tell(now); }));
}

// ---- a cancellation

// Cancels a withdrawal. The player is told how this ended wherever he is by then: if it failed, the money that he
// counts on is paid out all the same.
void PayOutOrders::Cancel(long long id) {
  if (cover->IsShown()) return;
  Wait(Step::Cancelling);
  auto one = Default<PayOutTransactionData>();
  one.id = id;
  const PayOutCancellation asked = CancellationOf({one}, false);
  cancelled.Keep(asked);
  auto ended = [this, asked](const std::set<long long>& gone, const ReqEvtArgs& refusal) {
    PayOutCancellation done = asked;
    done.gone = gone;
    done.refusal = refusal;
    TellCancelled(asked, done);
  };
  withdrawals->RemoveTransactions({id}, wait.Ending(this, ended));
}

// Nobody knows whether these are cancelled: the answer got lost, or the client or his session ended before it came. His
// books tell. What still waits there may be cancelled in a moment, so they are read again for half a minute, which
// begins when they have come for the first time (`wasRead`).
void PayOutOrders::FindOut(const PayOutCancellation& asked, float pause, bool wasRead) {
  std::set<long long> ids;
  for (const PayOutTransactionData& one : asked.withdrawals) ids.insert(one.id);
  auto found = [=, this](const std::vector<PayOutTransactionData>& books, bool isRead) {
    if (!cancelled.IsLeft(asked)) return;
    PayOutCancellation now = asked;
    for (long long id : ids) {
      auto entry = std::ranges::find(books, id, &PayOutTransactionData::id);
      if (entry == books.end() || entry->IsCalledOff()) now.gone.insert(id);
    }
    const float rest = isRead && !wasRead ? soon : pause;
    const bool isSettled = isRead && (now.IsWhole() || rest >= longestPause);
    const bool hearsLater = asked.isForAnother && IsOrdering();  // the order that he is just giving will tell him
    if (isSettled && !hearsLater) return cancelled.Tell(asked, [&] { TellPayOut(now); });
    AskAgain(this, rest, [=, this](float next) {
      if (cancelled.IsLeft(asked)) FindOut(asked, next, wasRead || isRead);
    });
  };
  withdrawals->Find(ids, WhileAlive(this, found));
}

}  // namespace features::payments
