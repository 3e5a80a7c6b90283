#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "features/payments/chests/WithdrawDataController.h"
#include "features/payments/history/PayOutHistoryView.h"
#include "features/payments/withdraw/PayOutAmountSubPage.h"
#include "features/payments/withdraw/PayOutPickView.h"
#include "features/payments/withdraw/PayOutView.h"
#include "features/payments/withdraw/RateUsProxy.h"
#include "services/popups/IPopup.h"
#include "services/popups/Unheard.h"
#include "shell/waiting/LoadingOverlay.h"

namespace features::payments {

// Leads through a withdrawal: a way, an amount, perhaps a game for a part of it, where it goes, and the order to the
// casino, which is given once.
class PayOutPresenter : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void Activate(const Param& param);  // what the game before a withdrawal left of the amount, or nothing
  void Deactivate();
  void OpenHistory() { payOutHistoryView->Open(&proxy); }
  Event<> Accepted;  // an order: it stands in the history now

 private:
  void OpenFirstStep(const Param& param);
  void OnLoadRemoteConfig();
  void OnMethodChosen(TransactionMethod method);
  void OnAmountChosen(TransactionMethod method);
  void AskForItems(TransactionMethod method, TransactionType type);
  void OnItems();
  void OfferGameOrGoOn(TransactionMethod method);
  bool CanPlay(const TransactionMethodData& method, const Decimal& stake) const;
  Routine CoWaitForGame(TransactionMethod method);
  void GoOn(TransactionMethod method);
  void OnWithdrawDataLoaded();
  std::optional<Decimal> LeftThisMonth() const;  // nothing: as much as he has
  void OnLimit();
  void ShowLimitErrorMessage(const Decimal& available);
  void ShowNoItems(TransactionType type);
  void ShowInfo(const TransactionMethodData& method, const Json& order);

  void StartTransaction(const Json& body);
  void CallOff(const std::vector<PayOutTransactionData>& waiting, const Json& body);
  // `calledOff`: what was cancelled for it, and is back on his balance.
  void GiveOrder(const Json& body, const Decimal& calledOff = {});
  PayOutTransactionProxy::StartHandler Telling(const Json& body, const Decimal& calledOff, bool isTaken = false);
  void Resume();
  void TellCalledOff(const PayOutCancellation& asked, float pause);
  bool OrdersAgain() const { return isAsking || (wait && stage != Stage::Asking); }
  std::string OrderText(const Json& body) const;
  void OnTaken(const Json& body);
  void TellAccepted(const Json& body, const std::string& code) const;
  void RemoveTransaction(long long id);

  void OnCards();
  void OnWallets();
  void AttachCard();
  void PayWithNewCard();
  // What the covered page waits for. Looking: for his books, before an order. CallingOff: what still waits there.
  enum class Stage { Asking, Looking, CallingOff, Ordered };
  void Cover(Stage now = Stage::Asking);
  void StopPreparing();
  void GiveUp(bool isLate);
  void OnStepBack();
  void AskOnce(IPopup* popup);
  // What is asked during a wait. The first is heard only while that goes on: not once it took too long, nor when
  // somebody else plays. The second ends it, and is heard in any case.
  template <class F> auto WhileWaiting(F heard) {
    return WhileAlive(this, [mine = std::weak_ptr(wait), heard = std::move(heard)](auto&&... answer) {
      if (!mine.expired()) heard(answer...);
    });
  }
  template <class F> auto EndWaiting(F heard) {
    return WhileAlive(this, [this, mine = std::weak_ptr(wait), heard = std::move(heard)](auto&&... answer) {
      if (!mine.expired()) wait.reset();
      heard(answer...);
    });
  }
  void OnPlayerChanged();
  void OnReturn();  // from the page of the card
  void OnFocus(float);

  Ref<PayOutView> payOutView = field("payOutView");
  Ref<PayOutAmountSubPage> amountSubPage = field("amountSubPage");
  Ref<PayOutPickView> cardView = field("cardView"), oplatiView = field("oplatiView");
  std::vector<Ref<PayOutMethodBase>> methodPages = field("methodPages");
  Ref<PayOutHistoryView> payOutHistoryView = field("payOutHistoryView");
  Ref<LoadingOverlay> loader = field("loader");
  Asset<TransactionMethodsConfig> methodsConfig = field("methodsConfig");
  Decimal AttachAmount() const;
  Decimal attachAmount = field("attachAmount", 5);  // paid in with a new card, so that the casino knows it

  PayOutTransactionProxy proxy;
  Unheard<PayOutCancellation> cancelled{"PayOutCancelling"};
  RateUsProxy rateUs;
  TransactionsData payOutData = Default<TransactionsData>();
  TransactionMethod method;  // chosen last, with its amount
  TransactionMethod asked;   // chosen, but its cards or wallets aren't known yet
  bool isOpen = false;
  Routine waitingForGame;
  bool isGameOffered = false;  // once between two visits of the lobby
  bool isRoundOpened = false;  // one that waited to be finished; as often
  bool isAttaching = false;    // a card: its page hasn't opened yet
  bool isAsking = false;       // a question about an order stands, or waits for its turn
  LoadingOverlay::Wait wait;   // while an order is under way
  Stage stage = Stage::Asking;
};

}  // namespace features::payments
