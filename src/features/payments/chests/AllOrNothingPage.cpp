#include "features/payments/chests/AllOrNothingPage.h"

#include "api/GameRequestsSubDomains.h"
#include "api/requests/GameRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/RequestKey.h"
#include "engine/base/Log.h"
#include "features/payments/TellWhy.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {
namespace {

const Component::Known<AllOrNothingPage> known;

const GameUrl& Urls() { return *GameRequestsSubDomains::GetGameUrls(GameName::WithdrawalGame); }

}  // namespace

void AllOrNothingPage::OnCreate() {
  DefaultPage::OnCreate();
  allOrNothingContent->ActionChestSelected.Subscribe(this, &AllOrNothingPage::OnChestSelected);
  allOrNothingContent->ActionReadyForFinish.Subscribe(this, &AllOrNothingPage::OnReadyForFinish);
  allOrNothingContent->ActionViewFinish.Subscribe(this, &AllOrNothingPage::OnViewFinish);
  closeBtnX->Clicked.Subscribe(this, &AllOrNothingPage::OnClose);
  rejectButton->Clicked.Subscribe(this, &AllOrNothingPage::OnClose);
}

Request AllOrNothingPage::PlayRequest() const { return GameRequests::PlayGame(selectedBet, {}, Urls().playRequestUrl); }
Request AllOrNothingPage::RecoverRequest() const { return Once(GameRequests::RecoverGame(Urls().recoverRequestUrl)); }

void AllOrNothingPage::Activate(const Param& param) {
  if (isActive) return;
  DefaultPage::Activate(param);
  withdrawDataController = GetController<WithdrawDataController>();
  payOutAmount = param.Or(Decimal());
  afterGameAmount = -1;
  isOldRound = param.Empty();  // without an amount no withdrawal waits to go on
  if (play.IsUnderway() || finish.IsUnderway()) return Leave();  // he left in the middle of a round: it ends by itself
  isPlaying = false;  // a round that still waits is the casino's to tell
  closeBtnX->SetInteractable(true);
  const auto& data = withdrawDataController ? withdrawDataController->WithdrawData() : std::nullopt;
  openedAt = Time().real;
  Analytic::Send({"mq_game_opening_started_withdrawal_game", {{{"mq_demo", IsDemo()}}}});
  if (data && data->started) return RecoverOldRound();
  // The largest bet that is no more than half of the amount.
  selectedBet = -1;
  if (data)
    for (const Bet& bet : data->bets)
      if (2 * bet.amount <= payOutAmount) selectedBet = std::max(selectedBet, bet.amount);
  MQLogger::Log(Format("AON: withdraw amount = {0}, selected bet = {1}", payOutAmount, selectedBet));
  selectedBet > 0 ? Offer() : Leave();
}

void AllOrNothingPage::Deactivate() {
  DefaultPage::Deactivate();
  recovery.LetGo();
}

void AllOrNothingPage::Offer() {
  allOrNothingContent->StartGame(payOutAmount, selectedBet);
  Analytic::Send({"mq_game_opening_finished_withdrawal_game",
                  {{{"mq_demo", IsDemo()}, {"load_time", static_cast<float>(Time().real - openedAt)}}}});
}

// ---- a round

void AllOrNothingPage::OnChestSelected() {
  isPlaying = true;
  closeBtnX->SetInteractable(false);
  play.Send(
      PlayRequest(), [this](const ReqEvtArgs& answer) { OnPlayed(answer); }, RecoverRequest(),
      [this](const ReqEvtArgs& answer) { OnPlayRecovered(answer); });
}

void AllOrNothingPage::OnPlayed(const ReqEvtArgs& answer) {
  if (answer.IsSuccessResponse()) {
    auto won = ReadValue<Decimal>(answer.parsedContent["playPrize"]);
    afterGameAmount = payOutAmount - selectedBet + won;
    return allOrNothingContent->WinOrLoseAnimation(won > 0, afterGameAmount);
  }
  isPlaying = false;
  isOldRound = answer.IsLost();  // perhaps he has played: the amount may not be his any more
  closeBtnX->SetInteractable(true);
  TellWhy(answer, WhileAlive(this, [this] { Leave(); }));
}

// The answer got lost: the casino knows whether there was a round.
void AllOrNothingPage::OnPlayRecovered(const ReqEvtArgs& answer) {
  if (answer.IsSuccessResponse() || answer.IsLost()) return OnPlayed(answer);
  isPlaying = false;
  closeBtnX->SetInteractable(true);
  TellProblem("PaymentNoAnswer");
  allOrNothingContent->LetChooseAgain();
}

void AllOrNothingPage::Finish() {
  if (!isPlaying) return;
  Request state = Once(GameRequests::DoGameRequest(RequestKey::WithdrawalGame));
  finish.Send(
      GameRequests::FinishGame(Urls().finishRequestUrl),
      [this](const ReqEvtArgs& answer) {
        bool isEnded = answer.content.find("CURRENT_PLAY_NOT_EXISTS") != std::string::npos;
        OnFinished(answer.IsSuccessResponse() || isEnded, answer);
      },
      state,
      [this](const ReqEvtArgs& answer) {
        OnFinished(answer.IsSuccessResponse() && !answer.parsedContent["started"].Bool(), answer);
      });
}

void AllOrNothingPage::OnFinished(bool done, const ReqEvtArgs& answer) {
  closeBtnX->SetInteractable(true);
  if (!done) {  // the round stays the casino's, and is ended the next time
    ShowPopup(PopupData::Universal, "PayInPage_ErrorPopup_Title", "PaymentNoAnswer",
              {"Retry", WhileAlive(this, [this] { Finish(); })},
              PopupButton{"Close", WhileAlive(this, [this] { Leave(); })});
    return;
  }
  isPlaying = false;
  allOrNothingContent->EnableFinish(true);
  auto* balance = GetModel<PlayerBalanceModel>();
  balance->NoMoneyBonusCheck();
  balance->UpdateModel();
}

void AllOrNothingPage::RecoverOldRound() {
  isOldRound = true;
  recovery.Ask(RecoverRequest(), [this](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) return TellWhy(answer, WhileAlive(this, [this] { Leave(); }));
    isPlaying = true;
    allOrNothingContent->StartGameStep3(ReadValue<Decimal>(answer.parsedContent["playPrize"]));
  });
}

// ---- out

void AllOrNothingPage::OnClose() {
  if (isPlaying) return MQLogger::Log("AON: Game is not finished!");
  Leave();
}

void AllOrNothingPage::Leave() {
  if (!isActive) return;  // he went elsewhere by himself
  if (isOldRound) return OpenPage(PageId::Withdraw);
  OpenPage(PageId::Withdraw, Outcome{afterGameAmount});
}

}  // namespace features::payments
