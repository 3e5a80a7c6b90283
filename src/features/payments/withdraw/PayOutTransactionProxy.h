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
#include "services/popups/Unheard.h"

namespace features::payments {

// How an order to pay out stands. Accepted: the player's books show it. Returned: they do, and that its money is back.
// Sent: the casino has taken it, but his books don't show it yet; another word follows. Unlisted: they still don't
// after a day.
enum class PayOutState { Accepted, Returned, Sent, Refused, Unlisted };

// The player's withdrawals at the casino, and the cards and wallets that they can go to.
class PayOutTransactionProxy : public Owner {
 public:
  PayOutTransactionProxy();

  using PageHandler = std::function<void(const PayOutTransactionListData*)>;  // nothing: it didn't come
  void LoadTransactions(int intervalFirstIndex, PageHandler then = {});
  const PayOutTransactionListData& Newest() const { return newest; }  // the first page, as last read
  Event<> UpdateHistory;                                              // it reads differently now

  // He has given the order, and it isn't sent yet: the client may end before it is. Call `Drop` when he knows that it
  // won't be.
  void Prepare(const Json& body);
  void Drop();
  // Takes money out, once. `then` hears how that ended, and how it stands in his books, if it does.
  using StartHandler = std::function<void(PayOutState, const ReqEvtArgs&, const PayOutTransactionData* entry)>;
  Order start{this};
  void WithdrawTransactionStart(const Json& body, StartHandler then, const Decimal& calledOff = {});
  // Those that he gave before the client ended, or before he was signed out, and hasn't heard of: `Resume` looks for
  // one. "Refused" means that it never reached the casino.
  std::vector<PayOutOrder> Unheard() const;
  void Resume(PayOutOrder order, StartHandler then);
  bool IsTakenUnseen() const;  // the casino has just taken one, but his books don't show it yet

  // How these stand in his books, as far as one of their newest pages has them. False: they didn't come whole.
  using BooksHandler = std::function<void(const std::vector<PayOutTransactionData>&, bool)>;
  void Find(std::set<long long> ids, BooksHandler then);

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
    int looks = 0;  // that are left, unless the casino has taken it
    bool isTold = false;
    double Age() const;  // in minutes
  };
  PayOutOrder OrderOf(const Json& body) const;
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
  void LookUp(std::shared_ptr<Removal> removal);
  void FindFrom(int intervalFirstIndex, int pages, std::set<long long> ids, std::vector<PayOutTransactionData> found,
                BooksHandler then);
  void Delete(Request request, Request list, bool (PayOutTransactionProxy::*take)(const ReqEvtArgs&),
              std::function<bool()> isThere);

  PayOutTransactionListData newest = Default<PayOutTransactionListData>();
  std::optional<PayOutOrder> prepared;
  std::vector<std::shared_ptr<Sought>> sought;
  services::Unheard<PayOutOrder> unheard{"PayOutUnheard"};
  std::optional<std::vector<CreditCardData>> cards;
  std::optional<std::vector<std::string>> wallets;
  Question cardsQuestion{this}, walletsQuestion{this};
  Order deletion{this, {"cards", "wallets"}};  // what is left
  std::deque<std::function<void()>> waitingDeletions;
};

}  // namespace features::payments
