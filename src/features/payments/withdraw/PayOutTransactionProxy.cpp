#include "features/payments/withdraw/PayOutTransactionProxy.h"

#include <set>

#include "api/AskAgain.h"
#include "api/BalanceSync.h"
#include "api/ReadAnswer.h"
#include "core/time/ServerClock.h"
#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"
#include "features/payments/PaymentRequests.h"

namespace features::payments {
namespace {

constexpr float soon = 2;                         // seconds
constexpr int manyLooks = 5;                      // half a minute, for an order that nobody has answered
constexpr double blocks = 10, timeout = 24 * 60;  // minutes, of one that was taken and isn't listed
constexpr int pagesToSearch = 4;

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
  prepared.reset();
  sought.clear();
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
  // What the casino has given back is on the balance: nothing else tells him.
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

double PayOutTransactionProxy::Sought::Age() const {
  return (core::ServerNow() - DateTime::FromUnixMs(since)).TotalSeconds() / 60;
}

PayOutOrder PayOutTransactionProxy::OrderOf(const Json& body) const {
  auto order = Default<PayOutOrder>();
  order.amount = ReadValue<Decimal>(body["amount"]);
  order.type = body["type"].Text();
  order.since = core::ServerNow().ToUnixMs();
  for (const PayOutTransactionData& one : newest.transactions) order.known.push_back(one.id);
  return order;
}

void PayOutTransactionProxy::Prepare(const Json& body) {
  Drop();
  prepared = OrderOf(body);
  prepared->stage = PayOutStage::Prepared;
  unheard.Keep(*prepared);
}

void PayOutTransactionProxy::Drop() {
  if (prepared) unheard.Forget(*prepared);
  prepared.reset();
}

// The first look follows at once. He needn't wait for books that don't come.
void PayOutTransactionProxy::WithdrawTransactionStart(const Json& body, StartHandler then, const Decimal& calledOff) {
  Drop();
  auto order = std::make_shared<Sought>(Sought{OrderOf(body), std::move(then), manyLooks});
  order->calledOff = calledOff;
  auto answered = [this, order](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) return End(order, PayOutState::Refused, answer);
    if (!Contains(sought, order)) return;
    unheard.Change(*order, [](PayOutOrder& one) { one.stage = PayOutStage::Taken; });
    Follow(order, soon);
    auto tell = [this, order, answer] {
      if (Contains(sought, order) && !std::exchange(order->isTold, true))
        order->then(PayOutState::Sent, answer, nullptr);
    };
    CallLater(this, soon, tell, TweenClock::Real);
  };
  // Nobody has answered. If it isn't in his books now, it may still get there.
  auto found = [this, order](const ReqEvtArgs& answer) {
    auto page = Take(answer, true);
    if (const auto* entry = page ? order->FindIn(page->transactions) : nullptr)
      return End(order, entry->IsCalledOff() ? PayOutState::Returned : PayOutState::Accepted, ReqEvtArgs(), entry);
    order->isTold = true;
    order->then(PayOutState::Refused, ReqEvtArgs(), nullptr);
    Follow(order, soon);
  };
  bool isSent = start.Send(Quietly(PaymentRequests::WithdrawTransactionStart(body)), answered,
                           Quietly(PaymentRequests::GetWithdrawTransactionsList(0)), found);
  if (!isSent) return;
  sought.push_back(order);
  unheard.Keep(*order);
}

std::vector<PayOutOrder> PayOutTransactionProxy::Unheard() const {
  auto orders = unheard.Left();
  std::erase_if(orders, [this](const PayOutOrder& one) {
    auto isSame = [order = one.Write()](const auto& other) { return other->Write() == order; };
    return std::ranges::any_of(sought, isSame) || (prepared && isSame(&*prepared));
  });
  return orders;
}

void PayOutTransactionProxy::Resume(PayOutOrder order, StartHandler then) {
  auto resumed = std::make_shared<Sought>(Sought{order, std::move(then), manyLooks, order.IsTaken()});
  if (!order.since) unheard.Change(*resumed, [](PayOutOrder& one) { one.since = core::ServerNow().ToUnixMs(); });
  sought.push_back(resumed);
  if (order.stage != PayOutStage::Prepared) return Follow(resumed, soon);
  CallLater(this, 0, [this, resumed] { End(resumed, PayOutState::Refused, ReqEvtArgs()); }, TweenClock::Real);
}

bool PayOutTransactionProxy::IsTakenUnseen() const {
  return std::ranges::any_of(sought, [](const auto& one) { return one->IsTaken() && one->Age() < blocks; });
}

// What doesn't come isn't counted: only his books tell that it isn't there. What the casino has taken may take its time.
// One that nobody has answered lets a later one be found first: the entry may be that one's.
void PayOutTransactionProxy::Follow(std::shared_ptr<Sought> order, float pause) {
  const bool isTaken = order->IsTaken();
  auto mustWait = [=, this] {
    return !isTaken && std::ranges::any_of(sought, [&](const auto& one) { return one->since > order->since; });
  };
  auto lookAgain = [=, this] {
    AskAgain(this, pause, [=, this](float next) {
      if (Contains(sought, order)) Follow(order, next);
    });
  };
  if (mustWait()) return lookAgain();
  LoadTransactions(0, [=, this](const PayOutTransactionListData* page) {
    if (!Contains(sought, order)) return;
    if (mustWait()) return lookAgain();
    if (const auto* entry = page ? order->FindIn(page->transactions) : nullptr)
      return End(order, entry->IsCalledOff() ? PayOutState::Returned : PayOutState::Accepted, ReqEvtArgs(), entry);
    if (page && isTaken && order->Age() > timeout) return End(order, PayOutState::Unlisted, ReqEvtArgs());
    if (page && !isTaken && --order->looks <= 0) return End(order, PayOutState::Refused, ReqEvtArgs());
    lookAgain();
  });
}

// That it isn't found is no news for who has heard of it already. What is found is no other order's.
void PayOutTransactionProxy::End(std::shared_ptr<Sought> order, PayOutState state, const ReqEvtArgs& answer,
                                 const PayOutTransactionData* entry) {
  if (!std::erase(sought, order)) return;
  if (entry)
    for (const auto& other : sought) {
      unheard.Change(*other, [entry](PayOutOrder& one) { one.others.push_back(entry->id); });
      if (other->amount == order->amount && other->since < order->since)
        other->isTold = true;  // he has ordered it anew, and hears that it was taken
    }
  unheard.Tell(*order, [&] {
    if (state != PayOutState::Refused || !order->isTold) order->then(state, answer, entry);
  });
}

// ---- taking it back

void PayOutTransactionProxy::Find(std::set<long long> ids, BooksHandler then) {
  FindFrom(0, pagesToSearch, std::move(ids), {}, std::move(then));
}

void PayOutTransactionProxy::FindFrom(int intervalFirstIndex, int pages, std::set<long long> ids,
                                      std::vector<PayOutTransactionData> found, BooksHandler then) {
  LoadTransactions(intervalFirstIndex, [=, this, player = CurrentPlayer()](const PayOutTransactionListData* page) {
    if (player != CurrentPlayer()) return;
    auto missing = ids;
    auto all = found;
    for (const PayOutTransactionData& one : page ? page->transactions : std::vector<PayOutTransactionData>())
      if (missing.erase(one.id)) all.push_back(one);
    bool goesOn = page && page->hasNext && !page->transactions.empty() && !missing.empty() && pages > 1;
    if (!goesOn) return then(all, page != nullptr);
    FindFrom(intervalFirstIndex + static_cast<int>(page->transactions.size()), pages - 1, missing, all, then);
  });
}

void PayOutTransactionProxy::RemoveTransactions(const std::vector<long long>& ids, RemovalHandler then) {
  // He has seen them in his books: nobody has to look for them any more.
  std::erase_if(sought, [&](const auto& order) {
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

// Not what the answers say counts, but what his books do. An answer counts for what isn't there.
void PayOutTransactionProxy::LookUp(std::shared_ptr<Removal> removal) {
  if (removal->player != CurrentPlayer()) return;
  std::set<long long> ids;
  for (const auto& [id, answer] : removal->answers) ids.insert(id);
  Find(ids, [this, removal](const std::vector<PayOutTransactionData>& found, bool) {
    for (const PayOutTransactionData& one : found) {
      auto asked = removal->answers.extract(one.id);
      if (one.IsCalledOff()) removal->gone.insert(one.id);
      else removal->refusal = asked.mapped();
      Removed.Raise(one);
    }
    for (const auto& [id, answer] : removal->answers)
      if (answer.IsSuccessResponse()) removal->gone.insert(id);
      else removal->refusal = answer;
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

void PayOutTransactionProxy::LoadOplatiWalles() {
  walletsQuestion.Ask(Once(PaymentRequests::GetOplatiList()), [this](const ReqEvtArgs& answer) {
    if (!TakeWallets(answer)) ListFailed.Raise(answer);
  });
}

// One after the other. What the list still names was not deleted, whatever the answer says.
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
