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

// The player's withdrawals at the casino, and the cards and wallets that they can go to.
class PayOutTransactionProxy : public Owner {
 public:
  PayOutTransactionProxy();

  using PageHandler = std::function<void(const PayOutTransactionListData*)>;  // nothing: it didn't come
  void LoadTransactions(int intervalFirstIndex, PageHandler then = {});
  const PayOutTransactionListData& Newest() const { return newest; }  // the first page, as last read
  Event<> UpdateHistory;                                              // it reads differently now

  // Takes money out, once. `then` hears how that ended, and how it stands in his books, if it does.
  using StartHandler = std::function<void(bool done, const ReqEvtArgs&, const PayOutTransactionData* entry)>;
  Order start{this};
  void WithdrawTransactionStart(const Json& body, StartHandler then);
  // Cancels what still waits. False when some of it couldn't be, and what the casino said then: it is paid out after
  // all.
  using RemovalHandler = std::function<void(bool allGone, const ReqEvtArgs& refusal)>;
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
  void TakeCards(const ReqEvtArgs& answer);
  void TakeWallets(const ReqEvtArgs& answer);
  void OnPlayerChanged();
  struct Removal {
    size_t underway;
    std::map<long long, ReqEvtArgs> answers;  // by withdrawal, until his books tell of it
    std::optional<ReqEvtArgs> refusal;
    RemovalHandler then;
  };
  void LookUp(std::shared_ptr<Removal> removal, int intervalFirstIndex);
  void Delete(Request request, Request list, void (PayOutTransactionProxy::*take)(const ReqEvtArgs&),
              std::function<bool()> isThere);

  PayOutTransactionListData newest = Default<PayOutTransactionListData>();
  std::optional<std::vector<CreditCardData>> cards;
  std::optional<std::vector<std::string>> wallets;
  Question cardsQuestion{this}, walletsQuestion{this};
  Order deletion{this, {"cards", "wallets"}};  // what is left
  std::deque<std::function<void()>> waitingDeletions;
};

}  // namespace features::payments
