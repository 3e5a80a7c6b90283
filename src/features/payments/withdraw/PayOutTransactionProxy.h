#pragma once
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "features/payments/records/PayOutOrder.h"
#include "services/popups/Unheard.h"

namespace features::payments {

// The player's withdrawals at the casino, and the cards and wallets that they can go to. "His books" are the casino's
// list of his withdrawals; it comes in pages, the newest first.
class PayOutTransactionProxy : public Owner {
 public:
  PayOutTransactionProxy();

  using PageHandler = std::function<void(const PayOutTransactionListData*)>;  // gets null if the page didn't come
  void LoadTransactions(int intervalFirstIndex, PageHandler then = {});
  const PayOutTransactionListData& Newest() const { return newest; }  // the first page, as it was last read
  Event<> UpdateHistory;                                              // the first page has changed

  // The player has ordered a withdrawal, and his books are read before the casino is asked for the money. The phone
  // keeps the order from now on, since the client may end meanwhile. `Drop` forgets it: nothing is ordered, and he
  // knows that.
  void Prepare(const Json& body);
  void Drop();
  // Asks the casino for the money, once, in place of what was prepared. `tell` is called for each stage that the player
  // has to hear of: at least for the end, and before that if the end is long in coming.
  using OrderHandler = std::function<void(const PayOutOrder&)>;
  Order start{this};
  void WithdrawTransactionStart(const Json& body, OrderHandler tell, const Decimal& calledOff = {});
  // The client has ended, or he was signed out, before he read how these ended. `Resume` finds out about one.
  std::vector<PayOutOrder> Unheard() const;
  void Resume(PayOutOrder order, OrderHandler tell);
  // The casino has taken an order in the last minutes that his books don't show yet. Another one now could be the same
  // money a second time.
  bool IsTakenUnseen() const;

  // Looks for these withdrawals in his books, page by page, until all are found. `then` gets those that stand there,
  // and whether the books were read to the end for the others: only then is it sure that they aren't there.
  using BooksHandler = std::function<void(const std::vector<PayOutTransactionData>& found, bool isRead)>;
  void Find(std::set<long long> ids, BooksHandler then) { FindFrom(0, allPages, std::move(ids), {}, std::move(then)); }

  // Cancels withdrawals that still wait. `gone` are those that won't be paid out any more; `refusal` is what the casino
  // said of another one.
  using RemovalHandler = std::function<void(const std::set<long long>& gone, const ReqEvtArgs& refusal)>;
  void RemoveTransactions(const std::vector<long long>& ids, RemovalHandler then);
  Event<const PayOutTransactionData&> Removed;  // how one of them stands in his books now, cancelled or not

  void LoadCardsList();
  void DeleteCreditCard(const std::string& id);
  const std::optional<std::vector<CreditCardData>>& Cards() const { return cards; }  // nothing until they have come
  Event<> CardsListLoaded;
  void LoadOplatiWallets();
  void DeleteOplatiWallet(const std::string& id);
  const std::optional<std::vector<std::string>>& Wallets() const { return wallets; }
  Event<> LoadOplati;
  Event<const ReqEvtArgs&> ListFailed, DeletionFailed;

 private:
  std::optional<PayOutTransactionListData> Take(const ReqEvtArgs& answer, bool isFirst);
  bool TakeCards(const ReqEvtArgs& answer);
  bool TakeWallets(const ReqEvtArgs& answer);
  void OnPlayerChanged();

  // An order of which the player hasn't heard yet how it ended.
  struct Followed : PayOutOrder {
    OrderHandler tell;
    bool isLookedUp = false;  // his books have come since its answer got lost
    double Age() const;       // in minutes
  };
  using OrderRef = std::shared_ptr<Followed>;
  PayOutOrder OrderOf(const Json& body) const;
  std::string TargetOf(const Json& body) const;
  void Look(OrderRef order, float pause);
  void Reach(OrderRef order, PayOutStage stage);
  void End(OrderRef order, PayOutStage stage, const ReqEvtArgs& answer = ReqEvtArgs());
  void End(OrderRef order, const PayOutTransactionData& entry);

  struct Removal {
    size_t underway;
    long long player = CurrentPlayer();
    std::map<long long, ReqEvtArgs> answers;  // by the withdrawal's number
    std::set<long long> gone;
    ReqEvtArgs refusal;
    RemovalHandler then;
  };
  void LookUp(std::shared_ptr<Removal> removal);
  static constexpr int allPages = 100;  // nobody's books are longer
  void FindFrom(int intervalFirstIndex, int pages, std::set<long long> ids, std::vector<PayOutTransactionData> found,
                BooksHandler then);
  void Delete(Request request, Request list, bool (PayOutTransactionProxy::*take)(const ReqEvtArgs&),
              std::function<bool()> isThere);

  PayOutTransactionListData newest = Default<PayOutTransactionListData>();
  std::vector<OrderRef> orders;
  services::Unheard<PayOutOrder> unheard{"PayOutUnheard"};
  std::optional<std::vector<CreditCardData>> cards;
  std::optional<std::vector<std::string>> wallets;
  Question cardsQuestion{this}, walletsQuestion{this};
  Order deletion{this, {"cards", "wallets"}};  // its answer lists those that are left
  std::deque<std::function<void()>> waitingDeletions;
};

}  // namespace features::payments
