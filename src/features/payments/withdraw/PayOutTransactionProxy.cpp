#include "features/payments/withdraw/PayOutTransactionProxy.h"

#include <set>

#include "api/BalanceSync.h"
#include "api/ReadAnswer.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Lists.h"
#include "engine/motion/Tween.h"
#include "features/payments/PaymentRequests.h"

namespace features::payments {
namespace {

constexpr const char* unheard = "PayOutUnheard";
constexpr float soon = 2, longestPause = 30;  // seconds
constexpr int manyLooks = 20, fewLooks = 5;   // some nine minutes, half a minute
constexpr int pagesToSearch = 4;              // for a withdrawal that was cancelled

struct CardList {
  std::vector<CreditCardData> cards = field("cards");
};
struct WalletList {
  std::vector<std::string> wallets = field("wallets");
};

void Remember(const std::string& order) {
  CustomPrefsManager::Instance().SetPrefValue(unheard, order, PrefsDataType::Custom);
}

}  // namespace

PayOutTransactionProxy::PayOutTransactionProxy() {
  IPlayer::Changed.Subscribe(this, &PayOutTransactionProxy::OnPlayerChanged);
}

void PayOutTransactionProxy::OnPlayerChanged() {
  newest = Default<PayOutTransactionListData>();
  sought.reset();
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
  newest = *page;
  if (changed) UpdateHistory.Raise();
  return page;
}

// ---- taking out

// The first look follows at once. He needn't wait for books that don't come.
void PayOutTransactionProxy::WithdrawTransactionStart(const Json& body, StartHandler then, const Decimal& calledOff) {
  auto order = std::make_shared<Sought>();
  order->amount = ReadValue<Decimal>(body["amount"]);
  order->type = body["type"].Text();
  order->calledOff = calledOff;
  for (const PayOutTransactionData& one : newest.transactions) order->known.push_back(one.id);
  order->then = std::move(then);
  order->looks = manyLooks;
  auto answered = [this, order](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) return End(order, PayOutState::Refused, answer);
    if (order != sought) return;
    order->isTaken = true;
    Remember(order->Write());
    Follow(order, soon);
    auto tell = [this, order, answer] {
      if (order == sought && !std::exchange(order->isTold, true)) order->then(PayOutState::Sent, answer, nullptr);
    };
    CallLater(this, soon, tell, TweenClock::Real);
  };
  // Nobody has answered. If it isn't in his books now, it may still get there.
  auto found = [this, order](const ReqEvtArgs& answer) {
    auto page = Take(answer, true);
    if (const auto* entry = page ? order->FindIn(page->transactions) : nullptr)
      return End(order, entry->IsCalledOff() ? PayOutState::Returned : PayOutState::Accepted, ReqEvtArgs(), entry);
    order->looks = fewLooks;
    order->isTold = true;
    order->then(PayOutState::Refused, ReqEvtArgs(), nullptr);
    Follow(order, soon);
  };
  bool isSent = start.Send(PaymentRequests::WithdrawTransactionStart(body), answered,
                           Quietly(PaymentRequests::GetWithdrawTransactionsList(0)), found);
  if (!isSent) return;
  sought = order;
  Remember(order->Write());
}

std::optional<PayOutOrder> PayOutTransactionProxy::Unheard() const {
  if (IsDemo()) return {};
  auto order = Json::Parse(CustomPrefsManager::Instance().GetPref(unheard, "", PrefsDataType::Custom));
  if (!order || !order->Size()) return {};
  return ReadRecord<PayOutOrder>(*order);
}

void PayOutTransactionProxy::Resume(const PayOutOrder& order, StartHandler then) {
  if (sought) return;
  sought =
      std::make_shared<Sought>(Sought{order, std::move(then), order.isTaken ? manyLooks : fewLooks, order.isTaken});
  Follow(sought, soon);
}

// What doesn't come isn't counted: only his books tell that it isn't there.
void PayOutTransactionProxy::Follow(std::shared_ptr<Sought> order, float pause) {
  LoadTransactions(0, [=, this](const PayOutTransactionListData* page) {
    if (order != sought) return;
    if (const auto* entry = page ? order->FindIn(page->transactions) : nullptr)
      return End(order, entry->IsCalledOff() ? PayOutState::Returned : PayOutState::Accepted, ReqEvtArgs(), entry);
    if (page && --order->looks <= 0) return End(order, PayOutState::Refused, ReqEvtArgs());
    auto again = [=, this] {
      if (order == sought) Follow(order, std::min(pause * 2, longestPause));
    };
    CallLater(this, pause, again, TweenClock::Real);
  });
}

// That it isn't found is no news for who has heard of it already.
void PayOutTransactionProxy::End(std::shared_ptr<Sought> order, PayOutState state, const ReqEvtArgs& answer,
                                 const PayOutTransactionData* entry) {
  if (order != sought) return;
  sought.reset();
  Remember("");
  if (state != PayOutState::Refused || !order->isTold) order->then(state, answer, entry);
}

void PayOutTransactionProxy::RemoveTransactions(const std::vector<long long>& ids, RemovalHandler then) {
  auto removal = std::make_shared<Removal>(ids.size());
  removal->then = std::move(then);
  for (long long id : ids) {
    auto answered = WhileAlive(this, [this, removal, id](const ReqEvtArgs& answer) {
      removal->answers.emplace(id, answer);
      if (--removal->underway == 0) LookUp(removal, 0, pagesToSearch);
    });
    Ask(Quietly(PaymentRequests::RemoveWithdrawTransaction(id)), answered);  // whoever asked tells what became of it
  }
}

// Not what the answers say counts, but what his books do, if one of their newest pages has it. An answer counts for what
// isn't there.
void PayOutTransactionProxy::LookUp(std::shared_ptr<Removal> removal, int intervalFirstIndex, int pages) {
  if (removal->player != CurrentPlayer()) return;
  LoadTransactions(intervalFirstIndex, [=, this](const PayOutTransactionListData* page) {
    if (removal->player != CurrentPlayer()) return;
    const auto entries = page ? page->transactions : std::vector<PayOutTransactionData>();
    for (const PayOutTransactionData& one : entries) {
      auto asked = removal->answers.extract(one.id);
      if (!asked) continue;
      if (one.IsCalledOff()) removal->gone.insert(one.id);
      else removal->refusal = asked.mapped();
      Removed.Raise(one);
    }
    if (!removal->answers.empty() && !entries.empty() && page->hasNext && pages > 1)
      return LookUp(removal, intervalFirstIndex + static_cast<int>(entries.size()), pages - 1);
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
