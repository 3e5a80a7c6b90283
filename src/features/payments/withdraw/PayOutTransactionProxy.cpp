#include "features/payments/withdraw/PayOutTransactionProxy.h"

#include <set>

#include "api/BalanceSync.h"
#include "api/ReadAnswer.h"
#include "engine/base/Lists.h"
#include "features/payments/PaymentRequests.h"

namespace features::payments {
namespace {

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
  cards.reset();
  wallets.reset();
  waitingDeletions.clear();
}

void PayOutTransactionProxy::LoadTransactions(int intervalFirstIndex, PageHandler then) {
  auto take = [this, intervalFirstIndex, then](const ReqEvtArgs& answer) {
    auto page = ReadAnswer<PayOutTransactionListData>(answer, "transactions");
    if (page && intervalFirstIndex == 0) {
      auto same = [](const PayOutTransactionData& a, const PayOutTransactionData& b) {
        return a.id == b.id && a.status == b.status;
      };
      bool changed = newest.monthSumAmount != page->monthSumAmount ||
                     !std::ranges::equal(newest.transactions, page->transactions, same);
      newest = *page;
      if (changed) UpdateHistory.Raise();
    }
    if (then) then(page ? &*page : nullptr);
  };
  Ask(Quietly(PaymentRequests::GetWithdrawTransactionsList(intervalFirstIndex)), WhileAlive(this, take));
}

// ---- taking out

void PayOutTransactionProxy::WithdrawTransactionStart(const Json& body, StartHandler then) {
  std::set<long long> before;
  for (const PayOutTransactionData& one : newest.transactions) before.insert(one.id);
  // What is new in his books and of this amount is this withdrawal. An answer that nobody heard is there too.
  auto look = [before, amount = ReadValue<Decimal>(body["amount"]), then](const PayOutTransactionListData& books,
                                                                          const ReqEvtArgs& answer) {
    const PayOutTransactionData* entry = nullptr;
    for (const PayOutTransactionData& one : books.transactions)
      if (!entry && IsSame32Bit(one.amount, amount) && !before.contains(one.id)) entry = &one;
    then(entry ? !entry->IsCalledOff() : answer.IsSuccessResponse(), answer, entry);
  };
  // It is taken: he needn't wait for books that don't come.
  auto answered = [this, look, then](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) return then(false, answer, nullptr);
    auto tell = SoonAtLatest(this, [this, look, answer, player = CurrentPlayer()] {
      if (player == CurrentPlayer()) look(newest, answer);
    });
    LoadTransactions(0, [tell](const PayOutTransactionListData*) { tell(); });
  };
  auto found = [this, look](const ReqEvtArgs& answer) {
    auto books = ReadRecord<PayOutTransactionListData>(answer.parsedContent);
    LoadTransactions(0);
    look(books, ReqEvtArgs());
  };
  start.Send(PaymentRequests::WithdrawTransactionStart(body), answered,
             Quietly(PaymentRequests::GetWithdrawTransactionsList(0)), found);
}

void PayOutTransactionProxy::RemoveTransactions(const std::vector<long long>& ids, RemovalHandler then) {
  auto removal = std::make_shared<Removal>(ids.size());
  removal->then = std::move(then);
  for (long long id : ids) {
    auto answered = WhileAlive(this, [this, removal, id](const ReqEvtArgs& answer) {
      removal->answers.emplace(id, answer);
      if (--removal->underway == 0) LookUp(removal, 0);
    });
    Ask(Quietly(PaymentRequests::RemoveWithdrawTransaction(id)), answered);  // whoever asked tells what became of it
  }
}

// Not what the answers say counts, but what his books do, on whatever page. An answer counts for what isn't there.
void PayOutTransactionProxy::LookUp(std::shared_ptr<Removal> removal, int intervalFirstIndex) {
  LoadTransactions(intervalFirstIndex, [=, this](const PayOutTransactionListData* page) {
    const auto entries = page ? page->transactions : std::vector<PayOutTransactionData>();
    for (const PayOutTransactionData& one : entries) {
      auto asked = removal->answers.extract(one.id);
      if (!asked) continue;
      if (!one.IsCalledOff()) removal->refusal = asked.mapped();
      Removed.Raise(one);
    }
    if (!removal->answers.empty() && !entries.empty() && page->hasNext)
      return LookUp(removal, intervalFirstIndex + static_cast<int>(entries.size()));
    for (const auto& [id, answer] : removal->answers)
      if (!answer.IsSuccessResponse()) removal->refusal = answer;
    SyncBalance();
    removal->then(!removal->refusal, removal->refusal.value_or(ReqEvtArgs()));
  });
}

// ---- where it goes

void PayOutTransactionProxy::TakeCards(const ReqEvtArgs& answer) {
  auto list = ReadAnswer<CardList>(answer, "cards");
  if (!list) return ListFailed.Raise(answer);
  cards = std::move(list->cards);
  CardsListLoaded.Raise();
}

void PayOutTransactionProxy::TakeWallets(const ReqEvtArgs& answer) {
  auto list = ReadAnswer<WalletList>(answer, "wallets");
  if (!list) return ListFailed.Raise(answer);
  wallets = std::move(list->wallets);
  LoadOplati.Raise();
}

void PayOutTransactionProxy::LoadCardsList() {
  cardsQuestion.Ask(Once(PaymentRequests::GetCardsList()), [this](const ReqEvtArgs& answer) { TakeCards(answer); });
}

void PayOutTransactionProxy::LoadOplatiWalles() {
  walletsQuestion.Ask(Once(PaymentRequests::GetOplatiList()),
                      [this](const ReqEvtArgs& answer) { TakeWallets(answer); });
}

// One after the other. What the list still names was not deleted, whatever the answer says.
void PayOutTransactionProxy::Delete(Request request, Request list,
                                    void (PayOutTransactionProxy::*take)(const ReqEvtArgs&),
                                    std::function<bool()> isThere) {
  if (deletion.IsUnderway()) return waitingDeletions.push_back([=, this] { Delete(request, list, take, isThere); });
  auto done = [=, this](const ReqEvtArgs& answer) {
    if (answer.IsSuccessResponse()) (this->*take)(answer);
    if (!answer.IsSuccessResponse() || isThere()) DeletionFailed.Raise(answer);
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
           return !cards || std::ranges::any_of(*cards, [&](const auto& one) { return std::to_string(one.id) == id; });
         });
}

void PayOutTransactionProxy::DeleteOplatiWallet(const std::string& id) {
  Delete(PaymentRequests::DeleteOplatiWallet(id), PaymentRequests::GetOplatiList(),
         &PayOutTransactionProxy::TakeWallets, [this, id] { return !wallets || Contains(*wallets, id); });
}

}  // namespace features::payments
