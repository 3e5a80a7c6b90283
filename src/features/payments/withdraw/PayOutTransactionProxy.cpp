#include "features/payments/withdraw/PayOutTransactionProxy.h"

#include <set>

#include "api/AskAgain.h"
#include "api/BalanceSync.h"
#include "api/ReadAnswer.h"
#include "core/phone/PhoneNumber.h"
#include "core/time/ServerClock.h"
#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"
#include "features/payments/PaymentRequests.h"
#include "features/payments/widgets/EripInput.h"

namespace features::payments {
namespace {

// How often his books are searched for an order: first after `soon`, then with longer and longer pauses.
constexpr float soon = 2, longestPause = 30;  // seconds
// An order that the casino has taken, and that his books don't show: how long he can't give another one, and when the
// search ends.
constexpr double blocksOthers = 10, timeout = 24 * 60;  // minutes
constexpr int newestPages = 4;                          // where a withdrawal that was just cancelled is looked for

struct CardList {
  std::vector<CreditCardData> cards = field("cards");
};
struct WalletList {
  std::vector<std::string> wallets = field("wallets");
};

}  // namespace

PayOutTransactionProxy::PayOutTransactionProxy() {
  IPlayer::Changed.Subscribe(this, &PayOutTransactionProxy::OnPlayerChanged);
}

void PayOutTransactionProxy::OnPlayerChanged() {
  newest = Default<PayOutTransactionListData>();
  orders.clear();
  cards.reset();
  wallets.reset();
  waitingDeletions.clear();
}

void PayOutTransactionProxy::LoadTransactions(int intervalFirstIndex, PageHandler then) {
  auto answered = [this, intervalFirstIndex, then](const ReqEvtArgs& answer) {
    auto page = Take(answer, intervalFirstIndex == 0);
    if (then) then(page ? &*page : nullptr);
  };
  Ask(Quietly(PaymentRequests::GetWithdrawTransactionsList(intervalFirstIndex)), WhileAlive(this, answered));
}

std::optional<PayOutTransactionListData> PayOutTransactionProxy::Take(const ReqEvtArgs& answer, bool isFirst) {
  auto page = ReadAnswer<PayOutTransactionListData>(answer, "transactions");
  if (!page || !isFirst) return page;
  auto same = [](const PayOutTransactionData& a, const PayOutTransactionData& b) {
    return a.id == b.id && a.status == b.status;
  };
  bool changed = newest.monthSumAmount != page->monthSumAmount ||
                 !std::ranges::equal(newest.transactions, page->transactions, same);
  // The casino has put the money of a withdrawal back on his balance, and no push or answer says so: ask for it.
  const bool isGivenBack = std::ranges::any_of(page->transactions, [this](const PayOutTransactionData& one) {
    auto known = std::ranges::find(newest.transactions, one.id, &PayOutTransactionData::id);
    return one.IsCalledOff() && known != newest.transactions.end() && !known->IsCalledOff();
  });
  newest = *page;
  if (isGivenBack) SyncBalance();
  if (changed) UpdateHistory.Raise();
  return page;
}

// ---- taking out

double PayOutTransactionProxy::Followed::Age() const {
  return (core::ServerNow() - DateTime::FromUnixMs(since)).TotalSeconds() / 60;
}

PayOutOrder PayOutTransactionProxy::OrderOf(const Json& body) const {
  auto order = Default<PayOutOrder>();
  order.amount = ReadValue<Decimal>(body["amount"]);
  order.type = body["type"].Text();
  order.bank = body["eripBankId"].Text();
  order.target = TargetOf(body);
  order.since = core::ServerNow().ToUnixMs();
  for (const PayOutTransactionData& one : newest.transactions) order.known.push_back(one.id);
  return order;
}

std::string PayOutTransactionProxy::TargetOf(const Json& body) const {
  if (std::string wallet = body["wallet"].Text(); !wallet.empty()) return Grouped(wallet, 4);
  if (std::string phone = body["phone"].Text(); !phone.empty()) return PhoneFormatHelper::GetFormatPhoneNumber(phone);
  const auto known = cards.value_or(std::vector<CreditCardData>());
  auto card = std::ranges::find(known, body["creditCardId"].Int(), &CreditCardData::id);
  return card == known.end() ? "" : card->Number();
}

void PayOutTransactionProxy::Prepare(const Json& body) {
  Drop();  // an earlier one that was never sent
  auto order = std::make_shared<Followed>(OrderOf(body));
  order->stage = PayOutStage::Prepared;
  orders.push_back(order);
  unheard.Keep(*order);
}

void PayOutTransactionProxy::Drop() {
  std::erase_if(orders, [this](const OrderRef& one) {
    if (one->stage != PayOutStage::Prepared) return false;
    unheard.Forget(*one);
    return true;
  });
}

void PayOutTransactionProxy::WithdrawTransactionStart(const Json& body, OrderHandler tell, const Decimal& calledOff) {
  Drop();
  auto order = std::make_shared<Followed>(OrderOf(body), std::move(tell));
  order->stage = PayOutStage::Sent;
  order->calledOff = calledOff;
  // After a "yes" his books are read at once: they say whether the withdrawal stands there, or its money went back. If
  // they don't know it within two seconds, the player hears as much as is known, and the rest later.
  auto answered = [this, order](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) return End(order, PayOutStage::Refused, answer);
    if (!Contains(orders, order)) return;
    unheard.Change(*order, [](PayOutOrder& one) { one.stage = PayOutStage::Taken; });
    Look(order, soon);
    auto say = [this, order] {
      if (order->told == PayOutStage::Prepared) Reach(order, PayOutStage::Taken);
    };
    CallLater(this, soon, say, TweenClock::Real);
  };
  // The answer got lost, so the casino's list is asked for at once. If the withdrawal isn't there it may still arrive:
  // the player hears that nobody knows, and the search goes on.
  auto found = [this, order](const ReqEvtArgs& answer) {
    auto page = Take(answer, true);
    if (const auto* entry = page ? order->FindIn(page->transactions) : nullptr) return End(order, *entry);
    Reach(order, PayOutStage::Unanswered);
    Look(order, soon);
  };
  bool isSent = start.Send(Quietly(PaymentRequests::WithdrawTransactionStart(body)), answered,
                           Quietly(PaymentRequests::GetWithdrawTransactionsList(0)), found);
  if (!isSent) return;
  orders.push_back(order);
  unheard.Keep(*order);
}

std::vector<PayOutOrder> PayOutTransactionProxy::Unheard() const {
  auto kept = unheard.Left();
  std::erase_if(kept, [this](const PayOutOrder& one) {
    return std::ranges::any_of(orders,
                               [order = one.Write()](const OrderRef& other) { return other->Write() == order; });
  });
  return kept;
}

void PayOutTransactionProxy::Resume(PayOutOrder order, OrderHandler tell) {
  auto resumed = std::make_shared<Followed>(std::move(order), std::move(tell));
  if (!resumed->since) unheard.Change(*resumed, [](PayOutOrder& one) { one.since = core::ServerNow().ToUnixMs(); });
  if (resumed->stage == PayOutStage::Taken) resumed->told = PayOutStage::Taken;
  orders.push_back(resumed);
  if (resumed->stage != PayOutStage::Prepared) return Look(resumed, soon);
  CallLater(this, 0, [this, resumed] { End(resumed, PayOutStage::Missing); }, TweenClock::Real);
}

bool PayOutTransactionProxy::IsTakenUnseen() const {
  return std::ranges::any_of(
      orders, [](const OrderRef& one) { return one->stage == PayOutStage::Taken && one->Age() < blocksOthers; });
}

// Looks for the order in his books, and again after `pause` and longer ones, until it is there. Only books that came
// can say that it isn't. What the casino has taken gets a day to appear there, an order that was never answered half a
// minute, which begins with the first books that came: a busy casino may still carry it out.
//
// Two orders of the same amount can't be told apart in his books. If he has repeated one that was never answered, the
// entry is the later order's: the earlier one isn't looked for until that one has ended.
void PayOutTransactionProxy::Look(OrderRef order, float pause) {
  const bool isTaken = order->stage == PayOutStage::Taken;
  auto isRepeated = [=, this] {
    return !isTaken && std::ranges::any_of(orders, [&](const OrderRef& one) { return one->since > order->since; });
  };
  auto lookIn = [=, this](float seconds) {
    AskAgain(this, seconds, [=, this](float next) {
      if (Contains(orders, order)) Look(order, next);
    });
  };
  if (isRepeated()) return lookIn(pause);
  LoadTransactions(0, [=, this](const PayOutTransactionListData* page) {
    if (!Contains(orders, order)) return;
    if (!page || isRepeated()) return lookIn(pause);
    if (const auto* entry = order->FindIn(page->transactions)) return End(order, *entry);
    if (isTaken && order->Age() > timeout) return End(order, PayOutStage::Unlisted);
    if (!isTaken && !std::exchange(order->isLookedUp, true)) return lookIn(soon);
    if (!isTaken && pause >= longestPause)
      return End(order, order->WouldStandIn(*page) ? PayOutStage::Missing : PayOutStage::Unfound);
    lookIn(pause);
  });
}

// The order goes on, and he reads how far it is.
void PayOutTransactionProxy::Reach(OrderRef order, PayOutStage stage) {
  if (!Contains(orders, order)) return;
  order->stage = stage;
  order->tell(*order);
  order->told = stage;
}

void PayOutTransactionProxy::End(OrderRef order, PayOutStage stage, const ReqEvtArgs& answer) {
  if (!std::erase(orders, order)) return;
  const PayOutOrder kept = *order;  // as it stands in the phone
  order->stage = stage;
  order->answer = answer;
  // When nobody answered, he was told to look at his history. So he knows already that the order doesn't stand there.
  const bool isMissing = stage == PayOutStage::Missing || stage == PayOutStage::Unfound;
  const bool isNews = !isMissing || order->told != PayOutStage::Unanswered;
  unheard.Tell(kept, [&] {
    if (isNews) order->tell(*order);
  });
}

// His books show the order, so this entry is no other order's.
void PayOutTransactionProxy::End(OrderRef order, const PayOutTransactionData& entry) {
  for (const OrderRef& other : orders) {
    if (other == order) continue;
    unheard.Change(*other, [&entry](PayOutOrder& one) { one.others.push_back(entry.id); });
    // If `other` is the same order, which he gave earlier and has repeated now: he reads that this one was taken.
    // Should the earlier one never turn up, he needn't hear of it.
    const bool isRepeated = other->amount == order->amount && other->since < order->since;
    if (isRepeated && other->told == PayOutStage::Prepared) other->told = PayOutStage::Unanswered;
  }
  order->entry = entry;
  if (entry.IsCalledOff()) return End(order, PayOutStage::Returned);
  // If he doesn't read it now he is told once more, and it mustn't count as another one then.
  unheard.Change(*order, [](PayOutOrder& one) { one.stage = PayOutStage::Taken; });
  End(order, PayOutStage::Accepted);
}

// ---- taking it back

void PayOutTransactionProxy::FindFrom(int intervalFirstIndex, int pages, std::set<long long> ids,
                                      std::vector<PayOutTransactionData> found, BooksHandler then) {
  LoadTransactions(intervalFirstIndex, [=, this, player = CurrentPlayer()](const PayOutTransactionListData* page) {
    if (player != CurrentPlayer()) return;
    auto missing = ids;
    auto all = found;
    for (const PayOutTransactionData& one : page ? page->transactions : std::vector<PayOutTransactionData>())
      if (missing.erase(one.id)) all.push_back(one);
    const bool hasMore = page && page->hasNext && !page->transactions.empty() && !missing.empty();
    if (!hasMore || pages == 1) return then(all, page && !hasMore);
    FindFrom(intervalFirstIndex + static_cast<int>(page->transactions.size()), pages - 1, missing, all, then);
  });
}

void PayOutTransactionProxy::RemoveTransactions(const std::vector<long long>& ids, RemovalHandler then) {
  // The player has seen these in his history, and isn't told of them again.
  std::erase_if(orders, [&](const OrderRef& order) {
    const auto* entry = order->FindIn(newest.transactions);
    if (!entry || !Contains(ids, entry->id)) return false;
    unheard.Forget(*order);
    return true;
  });
  auto removal = std::make_shared<Removal>(ids.size());
  removal->then = std::move(then);
  for (long long id : ids) {
    auto answered = WhileAlive(this, [this, removal, id](const ReqEvtArgs& answer) {
      removal->answers.emplace(id, answer);
      if (--removal->underway == 0) LookUp(removal);
    });
    Ask(Quietly(PaymentRequests::RemoveWithdrawTransaction(id)), answered);  // whoever asked tells what became of it
  }
}

// His books decide what is cancelled, whatever the answers say. An answer counts only for a withdrawal that their
// newest pages don't show.
void PayOutTransactionProxy::LookUp(std::shared_ptr<Removal> removal) {
  if (removal->player != CurrentPlayer()) return;
  std::set<long long> ids;
  for (const auto& [id, answer] : removal->answers) ids.insert(id);
  FindFrom(0, newestPages, ids, {}, [this, removal](const std::vector<PayOutTransactionData>& found, bool) {
    for (const PayOutTransactionData& one : found) {
      auto asked = removal->answers.extract(one.id);
      if (one.IsCalledOff()) removal->gone.insert(one.id);
      else removal->refusal = asked.mapped();
      Removed.Raise(one);
    }
    for (const auto& [id, answer] : removal->answers) {
      if (!answer.IsSuccessResponse()) {
        removal->refusal = answer;
        continue;
      }
      removal->gone.insert(id);
      // If his books didn't come, the history would go on offering to cancel it.
      auto known = std::ranges::find(newest.transactions, id, &PayOutTransactionData::id);
      if (known == newest.transactions.end()) continue;
      known->status = WithdrawTransactionStatus::CANCELLED;
      UpdateHistory.Raise();
    }
    SyncBalance();
    removal->then(removal->gone, removal->refusal);
  });
}

// ---- where it goes

bool PayOutTransactionProxy::TakeCards(const ReqEvtArgs& answer) {
  auto list = ReadAnswer<CardList>(answer, "cards");
  if (!list) return false;
  cards = std::move(list->cards);
  CardsListLoaded.Raise();
  return true;
}

bool PayOutTransactionProxy::TakeWallets(const ReqEvtArgs& answer) {
  auto list = ReadAnswer<WalletList>(answer, "wallets");
  if (!list) return false;
  wallets = std::move(list->wallets);
  LoadOplati.Raise();
  return true;
}

void PayOutTransactionProxy::LoadCardsList() {
  cardsQuestion.Ask(Once(PaymentRequests::GetCardsList()), [this](const ReqEvtArgs& answer) {
    if (!TakeCards(answer)) ListFailed.Raise(answer);
  });
}

void PayOutTransactionProxy::LoadOplatiWallets() {
  walletsQuestion.Ask(Once(PaymentRequests::GetOplatiList()), [this](const ReqEvtArgs& answer) {
    if (!TakeWallets(answer)) ListFailed.Raise(answer);
  });
}

// Deletions are sent one after the other. A card or wallet that still stands in the list was not deleted, whatever the
// answer says.
void PayOutTransactionProxy::Delete(Request request, Request list,
                                    bool (PayOutTransactionProxy::*take)(const ReqEvtArgs&),
                                    std::function<bool()> isThere) {
  if (deletion.IsUnderway()) return waitingDeletions.push_back([=, this] { Delete(request, list, take, isThere); });
  auto done = [=, this](const ReqEvtArgs& answer) {
    if (!(this->*take)(answer) || isThere()) DeletionFailed.Raise(answer);
    if (waitingDeletions.empty()) return;
    auto next = std::move(waitingDeletions.front());
    waitingDeletions.pop_front();
    next();
  };
  deletion.Send(request, done, Once(list), done);
}

void PayOutTransactionProxy::DeleteCreditCard(const std::string& id) {
  Delete(PaymentRequests::DeleteCreditCard(id), PaymentRequests::GetCardsList(), &PayOutTransactionProxy::TakeCards,
         [this, id] {
           return std::ranges::any_of(*cards, [&](const auto& one) { return std::to_string(one.id) == id; });
         });
}

void PayOutTransactionProxy::DeleteOplatiWallet(const std::string& id) {
  Delete(PaymentRequests::DeleteOplatiWallet(id), PaymentRequests::GetOplatiList(),
         &PayOutTransactionProxy::TakeWallets, [this, id] { return Contains(*wallets, id); });
}

}  // namespace features::payments
