// What becomes of a play that the player left unfinished when he opens its game again.
#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/prefs/CustomPrefsManager.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "play/WaitingRounds.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/page/FreeSpinsLeft.h"
#include "play/page/GameEvents.h"
#include "play/page/GamePage.h"
#include "play/records/Output.h"
#include "play/records/PlayResult.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"

namespace play {
namespace {

bool IsNothingUnfinished(const std::string& response) {
  return response.find("CURRENT_PLAY_NOT_EXISTS") != std::string::npos;
}

// What the play has won. During free spins that is the sum of all of them, which WIN has shown to the player.
Decimal PrizeOf(const Json& play, GameName game) {
  const Decimal prize = ReadRecord<PlayResult>(play).PlayPrize, sum = ReadValue<Decimal>(OutputOf(play)["cumul_win"]);
  const auto series = WaitingRounds::SeriesIn(GameOf(game).id);
  return std::max({prize, sum, series ? series->EndedWith(sum, prize) : 0});
}

// `now` comes to his balance. What earlier free spins of the round have won is there already.
std::string WonWithoutHim(const Decimal& now, const Decimal& inAll) {
  if (now > 0)
    return Term("GamePagePU0") + " " + MoneyText(now) +
           (inAll > now ? ". " + Format(Term("UnfinishedWonInAll"), MoneyText(inAll)) : "");
  return inAll > 0 ? Format(Term("UnfinishedWonBefore"), MoneyText(inAll)) : Term("UnfinishedWonNothing");
}

}  // namespace

bool GamePage::IsOver(const Json& play) const {
  Json output = OutputOf(play);
  if (!output.IsObject()) return true;
  return ReadRecord<PlayResult>(play).TextGame || FreeSpinsLeft(name, output) < 1;
}

void GamePage::EndUnfinishedPlay(const Json& response) {
  if (!IsLoading()) return;
  WaitingRounds::EndBetSearch(name);  // this is the round of a bet whose answer got lost
  recoverResponse = response;
  SendRecoverAnalyticData(response);
  auto* turbo = FindController<ITurboGameManager>();
  bool textGame = !(turbo && turbo->IsLockedGame(name)) && ReadRecord<PlayResult>(response).TextGame;
  auto* resolver = Get<IRecoverResolver>();
  if (resolver && !resolver->IsFinishAvailable(response) && !textGame) return OpenSettled();
  // The win is stored before the round is ended. So the player also hears of it if he leaves before the answer comes.
  if (auto* rounds = FindController<WaitingRounds>(); rounds && IsOver(response))
    rounds->Keep(GameOf(pageIdentifier).number, PrizeOf(response, name));
  auto finished = [this, game = GameOf(name).id, isOver = IsOver(response)](const FinishGameResponse& response) {
    OnLoadLastGameWithRecoverPopup(response);
    if (isOver || response.areFreeSpinsOver) WaitingRounds::NoteSeries(game, {});
  };
  gamePageProxy->FinishGame(WhileAlive(this, finished),
                            WhileAlive(this, [this](const std::string& answer) { OnFailureFinishRequest(answer); }));
}

void GamePage::OnLoadLastGameWithRecoverPopup(const FinishGameResponse& response) {
  if (!IsLoading()) return;
  bool showPopup = IsOver(recoverResponse);
  // The player has ended this play on another device, and knows there what it has won.
  if (showPopup ? response.wasEndedElsewhere : response.areFreeSpinsOver) {
    ForgetWin();
    recoverResponse = {};
    return OpenSettled();
  }
  gamePlay->isFreeSpins = !showPopup;
  auto* popups = GetController<IPopupManager>();
  if (showPopup && popups) {
    services::IPopup* popup = popups->Show(PopupData::RecoveryPopup);
    popup->UpdateTitle(Term("Attention"));
    const Decimal prize = ReadRecord<PlayResult>(recoverResponse).PlayPrize;
    popup->UpdateMainText(WonWithoutHim(prize, PrizeOf(recoverResponse, name)));
    popup->UpdateButtonText(0, Term(prize > 0 ? "Get" : "BonusesPopupOk"));
    popup->EnableButton(1, false);
    popup->AddButtonCallback(0, std::function<void()>(WhileAlive(this, [this] { ForgetWin(); })));
    return services::WhenPopupGone(popup, WhileAlive(this, [this, response] { OnRecoverPopupClosed(response); }));
  }
  auto* turbo = FindController<ITurboGameManager>();
  if (!turbo || !turbo->IsTopWinReplay()) return OpenSettled();
  turbo->ResetTopWinReplayData();
  auto* popup =
      services::ShowPopup(PopupData::Universal, "Attention", "TurboGameSkipReplayOnRecovery", {"BonusesPopupOk"});
  services::WhenPopupGone(popup, WhileAlive(this, [this] { OpenSettled(); }));
}

void GamePage::ForgetWin() const {
  if (auto* rounds = FindController<WaitingRounds>()) rounds->Forget(name);
}

void GamePage::OnRecoverPopupClosed(const FinishGameResponse& response) {
  if (!IsLoading()) return;
  EventBusController::Publish(GameFinished{name, response});
  GetModel<PlayerBalanceModel>()->NoMoneyBonusCheck();
  OpenSettled();
  if (const auto& data = gamePageProxy->GetLobbyGameData(); data && data->trialBetsDelta)
    SetTrialSpins(*data->trialBetsDelta - 1);
  LastGameShown.Raise();
}

void GamePage::OnFailureFinishRequest(const std::string& response) {
  if (IsNothingUnfinished(response)) return OpenSettled();
  MQLogger::LogError("Finish request fail: " + response);
  if (IsLoading()) GiveUp();
}

void GamePage::OnRecoverFailed(const std::string& response) {
  if (IsNothingUnfinished(response)) return OpenSettled();
  MQLogger::LogError(fmt::format("{} recovery fail: {}", NameOf(name), response));
  if (IsLoading()) GiveUp();
}

// Opens the game: no unfinished play has to be settled any more.
void GamePage::OpenSettled() {
  if (!IsLoading()) return;
  InitGame();
  if (std::string key = PreferenceKey(); !key.empty())
    CustomPrefsManager::Instance().SetPrefValue(key, GetStringTimeSince1970(DateTime::UtcNow()), PrefsDataType::Custom,
                                                true);
}

void GamePage::SendRecoverAnalyticData(const Json& play) const {
  const auto told = ReadRecord<PlayResult>(play);
  AnalyticEvent::Data data{{"mq_prize", told.PlayPrize}};
  report->recover.Describe(data);
  Analytic::Send(
      {"mq_recover_game_" + report->ServerId() + (told.TextGame ? "_TextGame" : ""), std::optional(std::move(data))});
}

}  // namespace play
