#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "features/payments/records/PayOutTransactionData.h"

namespace features::payments {

// How an order to pay out stands. Accepted: the player's books show it. Returned: they do, and that its money is back.
// Sent: the casino has taken it, but his books don't show it yet; another word follows.
enum class PayOutState { Accepted, Returned, Sent, Refused };

// The player's withdrawals at the casino, and the cards and wallets that they can go to.
class PayOutTransactionProxy : public Owner {
 public:
  PayOutTransactionProxy();

  using PageHandler = std::function<void(const PayOutTransactionListData*)>;  // nothing: it didn't come
  void LoadTransactions(int intervalFirstIndex, PageHandler then = {});
  const PayOutTransactionListData& Newest() const { return newest; }  // the first page, as last read
  Event<> UpdateHistory;                                              // it reads differently now

  // Takes money out, once. `then` hears how that ended, and how it stands in his books, if it does.
  using StartHandler = std::function<void(PayOutState, const ReqEvtArgs&, const PayOutTransactionData* entry)>;
  Order start{this};
  void WithdrawTransactionStart(const Json& body, StartHandler then, const Decimal& calledOff = {});
  // Of one that he gave before the client ended, or before he was signed out, he hasn't heard yet: this looks for it.
  // "Refused" means that it never reached the casino.
  std::optional<PayOutOrder> Unheard() const;
  void Resume(const PayOutOrder& order, StartHandler then);
  bool IsTakenUnseen() const { return sought && sought->isTaken; }  // by the casino, but his books don't show it yet

  // Cancels what still waits. `gone`: what nobody pays out any more; of the rest, what the casino said.
  using RemovalHandler = std::function<void(const std::set<long long>& gone, const ReqEvtArgs& refusal)>;
  void RemoveTransactions(const std::vector<long long>& ids, RemovalHandler then);
  Event<const PayOutTransactionData&> Removed;  // or not: how it stands in his books since

  void LoadCardsList();
  void DeleteCreditCard(const std::string& id);
  const std::optional<std::vector<CreditCardData>>& Cards() const { return cards; }  // nothing: not known yet
  Event<> CardsListLoaded;
  void LoadOplatiWalles();
  void DeleteOplatiWallet(const std::string& id);
  const std::optional<std::vector<std::string>>& Wallets() const { return wallets; }
  Event<> LoadOplati;
  Event<const ReqEvtArgs&> ListFailed, DeletionFailed;

 private:
  std::optional<PayOutTransactionListData> Take(const ReqEvtArgs& answer, bool isFirst);
  bool TakeCards(const ReqEvtArgs& answer);
  bool TakeWallets(const ReqEvtArgs& answer);
  void OnPlayerChanged();

  // An order whose entry in his books is looked for.
  struct Sought : PayOutOrder {
    StartHandler then;
    int looks = 0;  // that are left
    bool isTold = false;
  };
  void Follow(std::shared_ptr<Sought> order, float pause);
  void End(std::shared_ptr<Sought> order, PayOutState state, const ReqEvtArgs& answer,
           const PayOutTransactionData* entry = nullptr);

  struct Removal {
    size_t underway;
    long long player = CurrentPlayer();
    std::map<long long, ReqEvtArgs> answers;  // by withdrawal, until his books tell of it
    std::set<long long> gone;
    ReqEvtArgs refusal;
    RemovalHandler then;
  };
  void LookUp(std::shared_ptr<Removal> removal, int intervalFirstIndex, int pages);
  void Delete(Request request, Request list, bool (PayOutTransactionProxy::*take)(const ReqEvtArgs&),
              std::function<bool()> isThere);

  PayOutTransactionListData newest = Default<PayOutTransactionListData>();
  std::shared_ptr<Sought> sought;
  std::optional<std::vector<CreditCardData>> cards;
  std::optional<std::vector<std::string>> wallets;
  Question cardsQuestion{this}, walletsQuestion{this};
  Order deletion{this, {"cards", "wallets"}};  // what is left
  std::deque<std::function<void()>> waitingDeletions;
};

}  // namespace features::payments
