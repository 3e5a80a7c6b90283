#include "features/payments/withdraw/PayOutPresenter.h"

#include "api/AskAgain.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/FocusManager.h"
#include "core/RemoteConfig.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"
#include "core/phone/PhoneNumber.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "features/payments/PaymentRequests.h"
#include "features/payments/TellWhy.h"
#include "features/payments/chests/AllOrNothingPage.h"
#include "features/payments/deposit/PurchaseTransactionProxy.h"
#include "features/payments/widgets/EripInput.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "play/interfaces/IBonusesController.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "services/web/WebViewManager.h"
#include "shell/network/ErrorReaction.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<PayOutPresenter> known;

constexpr float soon = 2, longestPause = 30;  // seconds

void OpenStep(SubPageId step, const Param& param = {}) {
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateSubPage(step, param);
}

bool IsShown(SubPageId step) {
  auto* navigator = GetController<IPageNavigator>();
  return navigator && navigator->CurrentPageId() == PageId::Withdraw && navigator->CurrentSubPageId() == step;
}

void TellFailed(const std::string& text, const Decimal& calledOff) {
  TellProblem((calledOff > 0 ? Format(Term("PayOutCalledOff"), MoneyText(calledOff)) + "\n" : "") + text);
}
void TellFailed(const char* term, const Decimal& calledOff) { TellFailed(std::string(Term(term)), calledOff); }

}  // namespace

void PayOutPresenter::OnCreate() {
  payOutView->Chosen.Subscribe(this, &PayOutPresenter::OnMethodChosen);
  amountSubPage->OnAmountChosen.Subscribe(this, &PayOutPresenter::OnAmountChosen);
  for (const auto& page : methodPages) {
    page->OnStartTransaction.Subscribe(this, &PayOutPresenter::StartTransaction);
    page->SteppedBack.Subscribe(this, &PayOutPresenter::OnStepBack);
  }
  payOutHistoryView->RemoveTransactionEvent.Subscribe(this, &PayOutPresenter::RemoveTransaction);

  proxy.CardsListLoaded.Subscribe(this, &PayOutPresenter::OnCards);
  proxy.LoadOplati.Subscribe(this, &PayOutPresenter::OnWallets);
  proxy.CardsListLoaded.Subscribe(this, &PayOutPresenter::OnItems);
  proxy.LoadOplati.Subscribe(this, &PayOutPresenter::OnItems);
  proxy.UpdateHistory.Subscribe(this, &PayOutPresenter::OnLimit);
  proxy.ListFailed.Subscribe(this, [this](const ReqEvtArgs& answer) {
    bool ofCards = answer.route == PaymentRequests::cards;
    if (!asked || ofCards != (methodsConfig->TypeOf(asked->Type) == TransactionType::Card)) return;
    asked = {};
    wait.reset();
    TellWhy(answer);
  });
  proxy.DeletionFailed.Subscribe(this, [](const ReqEvtArgs& answer) { TellWhy(answer); });
  cardView->Delete.Subscribe(&proxy, &PayOutTransactionProxy::DeleteCreditCard);
  oplatiView->Delete.Subscribe(&proxy, &PayOutTransactionProxy::DeleteOplatiWallet);
  cardView->Delete.Subscribe(
      this, [](const std::string& id) { Analytic::Send({"mq_withdraw_card_delete", {{{"cardId", id}}}}); });
  oplatiView->Delete.Subscribe(
      this, [](const std::string& id) { Analytic::Send({"mq_withdraw_wallet_delete", {{{"walletId", id}}}}); });
  cardView->Attach.Subscribe(this, &PayOutPresenter::AttachCard);
  cardView->Picked.Subscribe(
      this, [this](const std::string& id) { cardView->Start(Json::Object({{"creditCardId", Json(id).Int()}})); });
  oplatiView->Picked.Subscribe(this, [this](const std::string& id) {
    oplatiView->Start(Json::Object({{"wallet", id}, {"walletProvider", "OPLATI"}}));
  });
}

void PayOutPresenter::OnStart() {
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &PayOutPresenter::OnLoadRemoteConfig);
  if (auto* web = GetController<WebViewManager>()) web->UpdateCardList.Subscribe(this, &PayOutPresenter::OnReturn);
  if (auto* focus = GetController<FocusManager>()) focus->OnGetFocusWithTime.Subscribe(this, &PayOutPresenter::OnFocus);
  if (auto* data = GetController<WithdrawDataController>())
    data->DataLoaded.Subscribe(this, &PayOutPresenter::OnWithdrawDataLoaded);
  if (auto* navigator = GetController<IPageNavigator>()) {
    navigator->PageChanged.Subscribe(this, [this](IPage* page) {
      if (page && page->PageIdentifier() == PageId::GameSelector) isGameOffered = isRoundOpened = false;
    });
    navigator->SubPageChanged.Subscribe(this, [this](ISubPage*) { OnStepBack(); });
  }
  if (auto* deposits = GetController<PurchaseTransactionProxy>())  // one of them may have brought a card
    deposits->DepositEnded.Subscribe(this, [this](const PurchaseTransactionData&, bool) { OnReturn(); });
  IPlayer::Changed.Subscribe(this, &PayOutPresenter::OnPlayerChanged);
  IPlayer::Current->DemoUpdated.Subscribe(this, [this](bool) { Resume(); });
  OnLoadRemoteConfig();
  Resume();
}

void PayOutPresenter::OnLoadRemoteConfig() {
  payOutData = ReadMethods(RemoteConfigParam::PayOutConfig, RemoteConfigParam::HiddenWithdrawSystems);
  payOutView->Init(payOutData);
  OnLimit();
  if (TransactionMethod erip = payOutData.Find("erip")) payOutHistoryView->SetBanks(erip->View.Banks);
}

void PayOutPresenter::Activate(const Param& param) {
  OpenFirstStep(param);
  isOpen = true;
}

void PayOutPresenter::OpenFirstStep(const Param& param) {
  auto* outcome = param.Get<AllOrNothingPage::Outcome>();
  if (outcome && method && method->SelectedAmount) {
    // He confirms what is left, or what it has become. Without a game his order goes on, and "back" leads to its amount.
    bool goesOn = outcome->amount < 0;
    bool hasPlayed = !goesOn && std::exchange(method->SelectedAmount->Amount, outcome->amount) != outcome->amount;
    OpenStep(SubPageId::PayOutAmountSelection, method);
    if (hasPlayed) amountSubPage->ShowPlayed();
    if (goesOn) GoOn(method);
    return;
  }
  OpenStep(SubPageId::PayOutMethodSelection);
  AskForMissing(RemoteConfigParam::PayOutConfig);
  proxy.LoadTransactions(0);
  proxy.LoadCardsList();
  proxy.LoadOplatiWalles();
  if (auto* data = GetController<WithdrawDataController>()) data->GetWithdrawData();
}

void PayOutPresenter::Deactivate() {
  bool wasOpen = std::exchange(isOpen, false);
  payOutView->OnPageDeactivated();
  if (isAttaching || asked || waitingForGame.IsRunning()) StopPreparing();  // an order goes on without him
  auto* deposits = GetController<PurchaseTransactionProxy>();
  if (!wasOpen || !deposits) return;
  deposits->ForgetStart();  // of a new card
  deposits->StopWaiting();
}

// ---- a way and an amount

void PayOutPresenter::OnMethodChosen(TransactionMethod chosen) {
  TransactionType type = methodsConfig->TypeOf(chosen->Type);
  if (type == TransactionType::None) return TellProblem("PayInPage_ErrorPopup_MainText");
  bool isCard = type == TransactionType::Card, isWallet = type == TransactionType::Oplati;
  if ((isCard && !proxy.Cards()) || (isWallet && !proxy.Wallets())) return AskForItems(chosen, type);
  if ((isCard && proxy.Cards()->empty()) || (isWallet && proxy.Wallets()->empty())) return ShowNoItems(type);
  method = chosen;
  OpenStep(SubPageId::PayOutAmountSelection, chosen);
}

// What isn't known yet isn't none.
void PayOutPresenter::AskForItems(TransactionMethod chosen, TransactionType type) {
  if (wait) return;
  Cover();
  asked = chosen;
  if (type == TransactionType::Card) proxy.LoadCardsList();
  else proxy.LoadOplatiWalles();
}

void PayOutPresenter::OnItems() {
  if (!asked) return;
  TransactionType type = methodsConfig->TypeOf(asked->Type);
  if (type == TransactionType::Card ? !proxy.Cards() : !proxy.Wallets()) return;
  wait.reset();
  OnMethodChosen(std::exchange(asked, {}));
}

void PayOutPresenter::ShowNoItems(TransactionType type) {
  bool isCard = type == TransactionType::Card;
  auto* popups = GetController<IPopupManager>();
  if (!popups) return;
  IPopup* popup = popups->Show(PopupData::PayOutNoItemsPopup);
  popup->UpdateTitle(isCard ? Format(Term("PayOutPage_NoCards_Popup"), MoneyText(AttachAmount()))
                            : Term("PayOutPage_Info_PopUp_23"));
  popup->UpdateMainText("");
  popup->EnableButton(0, isCard);
  popup->EnableButton(1, true);
  popup->UpdateButtonText(0, Term("PayOutPage_NoCards_Popup_Btn"));
  popup->UpdateButtonText(1, Term("Close"));
  if (isCard) popup->AddButtonCallback(0, std::function<void()>(WhileAlive(this, [this] { AttachCard(); })));
}

// What would be refused is refused before he stakes anything on it.
void PayOutPresenter::OnAmountChosen(TransactionMethod chosen) {
  method = chosen;
  auto available = LeftThisMonth();
  if (available && chosen->SelectedAmount->Amount > *available) return ShowLimitErrorMessage(*available);
  OfferGameOrGoOn(chosen);
}

// A limit of 0 is none.
std::optional<Decimal> PayOutPresenter::LeftThisMonth() const {
  if (payOutData.MonthLimit <= 0) return {};
  return std::max<Decimal>(payOutData.MonthLimit - proxy.Newest().monthSumAmount, 0);
}

void PayOutPresenter::OnLimit() {
  Withdrawable now{LeftThisMonth()};
  for (const PayOutTransactionData& one : proxy.Newest().transactions)
    if (one.IsRequested()) now.waiting += one.amount;
  payOutView->LimitTo(now);
  amountSubPage->LimitTo(now);
  for (const auto& page : methodPages) page->LimitTo(now);
}

void PayOutPresenter::ShowLimitErrorMessage(const Decimal& available) {
  IPopup* popup = ShowPopup(PopupData::Universal, "Withdraw0", "Withdraw3", {"Close"});
  if (!popup) return;
  std::string rest = available > 0 ? Format(Term("Withdraw2"), MoneyText(available)) : Term("Withdraw3");
  popup->UpdateMainText(Format(Term("Withdraw1"), MoneyText(payOutData.MonthLimit)) + " " + rest);
}

void PayOutPresenter::OfferGameOrGoOn(TransactionMethod chosen) {
  auto* lobby = GetModel<LobbyModel>()->GetGameLobbyGameInfo(GameName::WithdrawalGame);
  auto* controller = GetController<WithdrawDataController>();
  if (lobby && !lobby->Locked && !isGameOffered && controller && controller->IsLoading()) {
    waitingForGame = CoWaitForGame(chosen);
    return;
  }
  bool isOpenGame = lobby && !lobby->Locked && controller && controller->WithdrawData();
  Decimal amount = chosen->SelectedAmount->Amount;
  if (!isOpenGame || isGameOffered || !CanPlay(*chosen, controller->StakeFor(amount))) return GoOn(chosen);
  isGameOffered = true;
  OpenPage(PageId::AllOrNothing, amount);
}

// Won or lost, he must be able to take out what it leaves by the way that he chose.
bool PayOutPresenter::CanPlay(const TransactionMethodData& chosen, const Decimal& stake) const {
  Decimal amount = chosen.SelectedAmount->Amount, most = PayOutAmountSubPage::MostBy(chosen);
  if (amount > Withdrawable().Most()) return false;  // some of it still waits to come back
  if (auto left = LeftThisMonth()) most = std::min(most, *left);
  bool isWhole = chosen.WithCents || stake.IsWhole();
  return stake > 0 && isWhole && amount - stake >= chosen.Range.Min && amount + stake <= most;
}

// Whether there is a game for his amount is still on its way. He waits for that only as long as the casino says.
Routine PayOutPresenter::CoWaitForGame(TransactionMethod chosen) {
  Cover();
  double longest = Remote<double>(RemoteConfigParam::WithdrawDataLoadTimeout), began = Time().real;
  auto isLoading = [] {
    auto* controller = GetController<WithdrawDataController>();
    return controller && controller->IsLoading();
  };
  while (isLoading() && Time().real - began < longest) co_await NextFrame();
  wait.reset();
  if (!chosen->SelectedAmount) co_return;  // an order from before was accepted only now
  if (!isLoading()) co_return OfferGameOrGoOn(chosen);
  Analytic::Send({"mq_AON_game_error_popup", {{{"time", Time().real - began}}}});
  GoOn(chosen);
}

// A round that can't be finished now must not keep him from his money.
void PayOutPresenter::OnWithdrawDataLoaded() {
  auto* navigator = GetController<IPageNavigator>();
  bool isHere = navigator && navigator->CurrentPageId() == PageId::Withdraw;
  if (!isHere || !GetController<WithdrawDataController>()->WithdrawData()->started) return;
  if (!std::exchange(isRoundOpened, true)) OpenPage(PageId::AllOrNothing);
}

void PayOutPresenter::GoOn(TransactionMethod chosen) {
  const PayInLocalData* own = methodsConfig->GetTransactionMethodData(chosen->Type);
  if (!own) return;
  bool needsTarget = own->methodType == TransactionType::Card || own->methodType == TransactionType::Oplati;
  if (needsTarget) return OpenStep(own->subPageId, chosen);  // whatever the casino calls its page
  const std::string& kind = chosen->View.Type;
  Json order = Json::Object({{"type", chosen->Type}, {"amount", chosen->SelectedAmount->Amount}});
  if (kind == "confirmationPopup") return ShowInfo(*chosen, order);
  if (kind == "noConfirmationPopup") return StartTransaction(order);
  if (own->subPageId == SubPageId::None) return TellProblem("PayInPage_ErrorPopup_MainText");
  OpenStep(own->subPageId, chosen);
}

void PayOutPresenter::ShowInfo(const TransactionMethodData& chosen, const Json& order) {
  auto* popups = GetController<IPopupManager>();
  if (!popups || isAsking) return;
  IPopup* popup = popups->Show(PopupData::PayOutMethodInfoPopup);
  popup->UpdateTitle(MoneyText(ReadValue<Decimal>(order["amount"]), chosen.CurrencyName));
  popup->UpdateMainText(chosen.View.Description.Text());
  popup->UpdateButtonText(0, chosen.View.ButtonText.Text());
  popup->EnableButton(1, true);
  popup->UpdateButtonText(1, Term("Cancel"));
  auto yes = WhileAlive(this, [this, order] {
    isAsking = false;
    StartTransaction(order);
  });
  popup->AddButtonCallback(0, std::function<void()>(yes));
  AskOnce(popup);
}

// Two taps within one frame put no second question behind the first.
void PayOutPresenter::AskOnce(IPopup* popup) {
  isAsking = true;
  WhenPopupGone(popup, WhileAlive(this, [this] { isAsking = false; }));
}

// ---- the order

// An answer that nobody passes on, because somebody else plays or pays elsewhere, must not close the cashier for good.
void PayOutPresenter::Cover(Stage now) {
  stage = now;
  wait = loader->Show([this] { GiveUp(true); });
}

void PayOutPresenter::StopPreparing() {
  wait.reset();
  waitingForGame.Stop();
  asked = {};
  auto* deposits = GetController<PurchaseTransactionProxy>();
  if (std::exchange(isAttaching, false) && deposits) deposits->ForgetStart();
}

// It took too long, or he went a step back. That something was cancelled he hears once the casino has answered.
void PayOutPresenter::GiveUp(bool isLate) {
  StopPreparing();
  if (stage == Stage::Looking) proxy.Drop();
  if (!isLate || stage == Stage::CallingOff || (stage == Stage::Asking && !isOpen)) return;
  TellProblem(stage == Stage::Looking   ? "PayOutNotOrdered"
              : stage == Stage::Ordered ? "PayOutOnItsWay"
                                        : "PaymentNoAnswer");
}

// Until the order is given, a step back means that he doesn't want it.
void PayOutPresenter::OnStepBack() {
  if (isOpen && wait && stage != Stage::Ordered) GiveUp(false);
}

void PayOutPresenter::OnPlayerChanged() {
  StopPreparing();
  method = {};
  for (const TransactionMethod& one : payOutData.Methods) one->SelectedAmount.reset();
  isGameOffered = isRoundOpened = false;
  OnLimit();
}

// His books come first: they say whether something still waits, and later whether an order that nobody answered was
// taken. Once the wait is over, because it took too long, he went back or somebody else plays, nothing is ordered any
// more.
void PayOutPresenter::StartTransaction(const Json& body) {
  if (wait || isAsking) return;
  if (proxy.start.IsUnderway()) return TellProblem("PayOutOneAtATime");
  Cover(Stage::Looking);
  proxy.Prepare(body);
  proxy.LoadTransactions(
      0, WhileWaiting([this, body](const PayOutTransactionListData* page) {
        if (!page) {
          wait.reset();
          proxy.Drop();
          return TellProblem("PayOutNotOrdered");
        }
        std::vector<PayOutTransactionData> waiting;
        Decimal sum;
        for (const PayOutTransactionData& one : page->transactions)
          if (one.IsRequested()) {
            waiting.push_back(one);
            sum += one.amount;
          }
        if (waiting.empty() && !proxy.IsTakenUnseen()) return GiveOrder(body);
        wait.reset();
        proxy.Drop();
        if (waiting.empty()) return TellProblem("PayOutOneAtATime");
        auto yes = WhileAlive(this, [this, waiting, body] {
          isAsking = false;
          CallOff(waiting, body);
        });
        IPopup* popup = ShowPopup(PopupData::UniversalPurple, "Withdraw4", "Withdraw5", {"Withdraw6", yes},
                                  PopupButton{"Withdraw6_1"});
        if (!popup) return;
        popup->UpdateMainText(Format(Term("Withdraw5"), MoneyText(sum), MoneyText(ReadValue<Decimal>(body["amount"]))));
        AskOnce(popup);
      }));
}

// He hears what became of it wherever he is. If he doesn't wait any more by then, nothing new is ordered.
void PayOutPresenter::CallOff(const std::vector<PayOutTransactionData>& waiting, const Json& body) {
  std::vector<long long> ids;
  for (const PayOutTransactionData& one : waiting) ids.push_back(one.id);
  Cover(Stage::CallingOff);
  PayOutCancellation asked{waiting, true};
  cancelled.Keep(asked);
  auto ended = [=, this, mine = std::weak_ptr(wait)](const std::set<long long>& gone, const ReqEvtArgs& refusal) {
    Decimal calledOff;
    for (const PayOutTransactionData& one : waiting)
      if (gone.contains(one.id)) calledOff += one.amount;
    bool isAll = gone.size() == waiting.size(), isWanted = !mine.expired();
    if (isAll && isWanted) {
      cancelled.Forget(asked);  // he hears it with the order
      return GiveOrder(body, calledOff);
    }
    if (isWanted) wait.reset();
    if (!isWanted && OrdersAgain()) {  // he is just ordering once more, and hears what becomes of that
      auto tell = [=, this] {
        if (cancelled.IsLeft(asked)) TellCalledOff(asked, soon);
      };
      return void(CallLater(this, longestPause, tell, TweenClock::Real));
    }
    if (!cancelled.IsLeft(asked)) return;  // he has ordered it by now
    if (!isAll && !refusal.IsDecided()) {
      TellProblem("PaymentNoAnswer");
      return TellCalledOff(asked, soon);
    }
    cancelled.Tell(asked, [&] { TellFailed(isAll ? "PayOutNothingNew" : "PayOutNotCancelled", calledOff); });
  };
  proxy.RemoveTransactions(ids, WhileAlive(this, ended));
}

void PayOutPresenter::GiveOrder(const Json& body, const Decimal& calledOff) {
  for (PayOutCancellation one : cancelled.Left()) {  // that nothing new was ordered is no longer so
    if (!one.isForAnother) continue;
    cancelled.Change(one, [](PayOutCancellation& alone) { alone.isForAnother = false; });
    TellCalledOff(one, soon);
  }
  Cover(Stage::Ordered);
  proxy.WithdrawTransactionStart(body, EndWaiting(Telling(body, calledOff)), calledOff);
}

// Heard twice where the casino has taken the order and his books show it only later.
PayOutTransactionProxy::StartHandler PayOutPresenter::Telling(const Json& body, const Decimal& calledOff,
                                                              bool wasTaken) {
  return [this, body, calledOff, isTaken = std::make_shared<bool>(wasTaken)](
             PayOutState state, const ReqEvtArgs& answer, const PayOutTransactionData* entry) {
    if (state == PayOutState::Unlisted)
      return TellProblem(Format(Term("PayOutUnlisted"), MoneyText(ReadValue<Decimal>(body["amount"]))));
    if (state == PayOutState::Refused) {
      if (!answer.IsDecided()) return TellFailed("PaymentNoAnswer", calledOff);
      Decimal most = Withdrawable().Most();  // what waited and counted to it may have been paid out since
      if (calledOff <= 0 && ReadValue<Decimal>(body["amount"]) > most)
        return TellProblem(Format(Term("PayOutOnlyNow"), MoneyText(most)));
      if (calledOff > 0) TellFailed("PayOutNewRefused", calledOff);
      if (calledOff <= 0 || ErrorReaction::Find(answer)) TellQuietRefusal(answer, "PayInPage_ErrorPopup_MainText");
      return;
    }
    if (state == PayOutState::Returned) {
      bool canRepeat = entry->HasWrongCode() && !*isTaken && IsShown(SubPageId::PayOutPhone);
      if (!canRepeat) return TellFailed("PayOutNotAccepted", calledOff);
      for (const auto& page : methodPages) page->OnWrongCode();
      return TellFailed("PayOutPhone_Code_Again", calledOff);
    }
    if (!std::exchange(*isTaken, true)) OnTaken(body);
    if (state == PayOutState::Accepted) return TellAccepted(body, entry->code);
    IPopup* popup = ShowPopup(PopupData::Universal, "PayOutSentTitle", "PayOutSent", {"Continue"});
    if (popup) popup->UpdateMainText(OrderText(body) + "\n" + Term("PayOutSent"));
  };
}

// His session or the client ended while the casino cancelled them: nothing was ordered in their place. What still
// stands in his books may be cancelled in a moment.
void PayOutPresenter::TellCalledOff(const PayOutCancellation& asked, float pause) {
  std::set<long long> ids;
  for (const PayOutTransactionData& one : asked.withdrawals) ids.insert(one.id);
  auto told = [=, this](const std::vector<PayOutTransactionData>& books, bool isRead) {
    if (!cancelled.IsLeft(asked)) return;
    Decimal sum;
    bool isAll = isRead;
    for (const PayOutTransactionData& one : asked.withdrawals) {
      auto now = std::ranges::find(books, one.id, &PayOutTransactionData::id);
      bool isGone = now == books.end() || now->IsCalledOff();
      if (isGone) sum += one.amount;
      isAll &= isGone;
    }
    bool ordersAgain = asked.isForAnother && OrdersAgain();
    if (!isRead || ordersAgain || (!isAll && pause < longestPause)) {
      return void(AskAgain(this, pause, [=, this](float next) {
        if (cancelled.IsLeft(asked)) TellCalledOff(asked, next);
      }));
    }
    cancelled.Tell(asked, [&] {
      if (asked.isForAnother) TellFailed(isAll ? "PayOutNothingNew" : "PayOutNotCancelled", sum);
      else if (!isAll) TellProblem("PayOutStillOn");
    });
  };
  proxy.Find(ids, WhileAlive(this, told));
}

// He ordered it before the client ended, or before he was signed out, and was never told.
void PayOutPresenter::Resume() {
  if (IsDemo()) return;
  for (const PayOutCancellation& one : cancelled.Left()) TellCalledOff(one, soon);
  for (const PayOutOrder& order : proxy.Unheard()) {
    Json body = Json::Object({{"type", order.type}, {"amount", order.amount}});
    auto tell = [tell = Telling(body, order.calledOff, order.IsTaken()), sum = order.amount,
                 calledOff = order.calledOff](PayOutState state, const ReqEvtArgs& answer,
                                              const PayOutTransactionData* entry) {
      if (state != PayOutState::Refused) return tell(state, answer, entry);
      TellFailed(Format(Term("PayOutNeverArrived"), MoneyText(sum)), calledOff);
    };
    proxy.Resume(order, WhileAlive(this, tell));
  }
}

// "50 BYN to 4••• 4242", a card, a wallet or a phone.
std::string PayOutPresenter::OrderText(const Json& body) const {
  std::string sum = MoneyText(ReadValue<Decimal>(body["amount"]));
  if (std::string wallet = body["wallet"].Text(); !wallet.empty())
    return Format(Term("PayOutOrder"), sum, Grouped(wallet, 4));
  if (std::string phone = body["phone"].Text(); !phone.empty())
    return Format(Term("PayOutOrder"), sum, PhoneFormatHelper::GetFormatPhoneNumber(phone));
  const auto cards = proxy.Cards().value_or(std::vector<CreditCardData>());
  auto card = std::ranges::find(cards, body["creditCardId"].Int(), &CreditCardData::id);
  return card == cards.end() ? sum : Format(Term("PayOutOrder"), sum, card->Number());
}

// An older one that is found only now leads him away from nothing.
void PayOutPresenter::OnTaken(const Json& body) {
  auto sum = ReadValue<Decimal>(body["amount"]);
  Analytic::Send({"mq_withdraw_create_transaction_" + body["type"].Text(), {{{"revenue", sum}}}});
  rateUs.UpdateRateUsStatus(sum);
  bool isChosen =
      method && method->SelectedAmount && method->Type == body["type"].Text() && method->SelectedAmount->Amount == sum;
  if (!isChosen || wait) return;
  method->SelectedAmount.reset();
  Accepted.Raise();
}

void PayOutPresenter::TellAccepted(const Json& body, const std::string& code) const {
  std::string type = body["type"].Text();
  TransactionMethod done = payOutData.Find(type);
  if (!done || done->View.Type != "noConfirmationPopup") {
    IPopup* popup =
        ShowPopup(PopupData::Universal, "PayOutPage_Info_PopUp_13", "PayOutPage_Info_PopUp_14a", {"Continue"});
    if (!popup) return;
    bool isCash = methodsConfig->TypeOf(type) == TransactionType::Cash;
    if (isCash && !code.empty()) popup->UpdateTitle(Format(Term("PayOutCashYourCode"), code));
    std::string terms = done && !isCash ? done->View.CommissionText.Text() : "";  // when it comes, and what it costs
    popup->UpdateMainText(OrderText(body) + "\n" + (terms.empty() ? "" : terms + "\n") +
                          Term(isCash ? "PayOutCashAccepted" : "PayOutPage_Info_PopUp_14a"));
    return;
  }
  auto* popups = GetController<IPopupManager>();
  if (!popups) return;
  IPopup* popup = popups->Show(PopupData::Universal);
  popup->UpdateTitle(done->View.Title.Text());
  popup->UpdateMainText(OrderText(body) + "\n" + done->View.Description.Text());
  popup->UpdateButtonText(0, done->View.ButtonText.Text());
  popup->EnableButton(0, true);
  popup->EnableButton(1, false);
}

void PayOutPresenter::RemoveTransaction(long long id) {
  if (wait) return;
  Cover();
  PayOutTransactionData one = Default<PayOutTransactionData>();
  one.id = id;
  PayOutCancellation asked{{one}, false};
  cancelled.Keep(asked);
  // He hears it wherever he is by then: he may count on money that is paid out all the same.
  proxy.RemoveTransactions({id}, EndWaiting([=, this](const std::set<long long>& gone, const ReqEvtArgs& refusal) {
                             if (gone.empty() && !refusal.IsDecided()) {
                               TellProblem("PaymentNoAnswer");
                               return TellCalledOff(asked, soon);
                             }
                             cancelled.Tell(asked, [&] {
                               if (gone.empty()) TellQuietRefusal(refusal, "PayOutStillOn");
                             });
                           }));
}

// ---- cards and wallets

void PayOutPresenter::OnCards() {
  std::vector<PayOutItem> items;
  for (const CreditCardData& card : *proxy.Cards())
    items.push_back({std::to_string(card.id), card.Number(), card.Picture()});
  cardView->UpdateItems(items);
  cardView->AllowDeletion(!PaymentRequests::cardDeletion.Here().empty());
  if (!items.empty() || !IsShown(SubPageId::PayOutCard)) return;
  OpenStep(SubPageId::PayOutMethodSelection);
  ShowNoItems(TransactionType::Card);
}

void PayOutPresenter::OnWallets() {
  std::vector<PayOutItem> items;
  for (const std::string& wallet : *proxy.Wallets()) items.push_back({wallet, Grouped(wallet, 4), "payments/wallet"});
  oplatiView->UpdateItems(items);
  if (!items.empty() || !IsShown(SubPageId::PayOutOplati)) return;
  OpenStep(SubPageId::PayOutMethodSelection);
  ShowNoItems(TransactionType::Oplati);
}

// No less than a deposit may be.
Decimal PayOutPresenter::AttachAmount() const {
  auto deposit = ReadMethods(RemoteConfigParam::PayInConfig, RemoteConfigParam::HiddenPurchaseSystems).Find("CARD");
  return deposit ? std::max(attachAmount, deposit->Range.Min) : attachAmount;
}

// The deposit that makes a card known would end a bonus that waits for a larger one.
void PayOutPresenter::AttachCard() {
  if (wait) return;
  Cover();
  isAttaching = true;
  auto* bonuses = FindController<IBonusesController>();
  if (!bonuses) return PayWithNewCard();
  bonuses->Refresh();
  bonuses->WhenKnown(WhileWaiting([this, bonuses] {
    Decimal needed = bonuses->GetMinDepositForActiveBonus();
    if (needed <= AttachAmount()) return PayWithNewCard();
    StopPreparing();
    IPopup* popup = ShowPopup(PopupData::Bonuses, "Attention", "BonusesPopupLowDepositText",
                              {"BonusesPopupDeposit", [] { OpenPage(PageId::Purchase); }}, PopupButton{"Cancel"});
    if (popup)
      popup->UpdateMainText(Format(Term("BonusesPopupLowDepositText"), MoneyText(needed)) + "\n" +
                            Term("PayOutCardByBonus"));
  }));
}

void PayOutPresenter::PayWithNewCard() {
  auto* deposits = GetController<PurchaseTransactionProxy>();
  if (!deposits) return StopPreparing();
  deposits->StartCardPayment(
      AttachAmount(), EndWaiting([this](bool opened, const ReqEvtArgs& answer) {
        isAttaching = false;
        if (!opened) return TellWhy(answer);
        bool isFirst = !proxy.Cards() || proxy.Cards()->empty();
        Analytic::Send({isFirst ? "mq_withdraw_process_add_card" : "mq_withdraw_process_add_additional_card"});
      }));
}

void PayOutPresenter::OnReturn() {
  if (isOpen) proxy.LoadCardsList();
}

void PayOutPresenter::OnFocus(float) { OnReturn(); }

}  // namespace features::payments
