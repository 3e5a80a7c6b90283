#include "play/BetGame.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/MQLogger.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "play/BetProxyController.h"
#include "play/GamesManager.h"
#include "play/partners/IDemoGamesLimitController.h"
#include "play/partners/ISlotAlbumController.h"
#include "play/partners/ITurboGameManager.h"
#include "services/popups/IPopupManager.h"

namespace play {
void BetGame::Init(GameName name, std::function<void(bool)> start, const GameElementList*, GamePage*) {
  Unbind();  // the page may bind an open game anew
  isPlayAvailable = true;
  demoLimitController = GetController<IDemoGamesLimitController>();
  betProxyController = GetController<BetProxyController>();
  gameName = name;
  allowStart = std::move(start);
  if (betProxyController) {
    proxy = betProxyController->GetProxy(name);
    betProxyController->OnProxyUpdate.Subscribe(this, &BetGame::SwitchProxy);
  }
  Bind();

  if (auto* games = GetController<GamesManager>()) games->SetCurrentGame(this);
  turboGameManager = GetController<ITurboGameManager>();
  if (turboGameManager) turboGameManager->InitGame(gameName);
  if (auto* album = GetBelow<ISlotAlbumController>()) {
    if (IsDemo())
      album->SetAlbumButton();
    else
      album->SetHudHoldersIfNotDemo();
  }
}

void BetGame::Bind() {
  if (!proxy) return;
  proxy->OnPlayGame.Subscribe(this, &BetGame::OnGameGetResultSuccess);
  proxy->OnPlayGameError.Subscribe(this, &BetGame::OnPlayError);
  proxy->OnPlayGameRefused.Subscribe(this, &BetGame::OnRefused);
  proxy->OnRecoverGame.Subscribe(this, &BetGame::OnRecovered);
  proxy->OnRecoverGameFail.Subscribe(this, &BetGame::OnRecoverFailed);
  proxy->OnFinishGameSuccessfully.Subscribe(this, &BetGame::OnGameFinished);
  proxy->OnFinishGameFail.Subscribe(this, &BetGame::OnGameFailFinished);
}

void BetGame::Unbind() {
  if (betProxyController) betProxyController->OnProxyUpdate.Unsubscribe(this, &BetGame::SwitchProxy);
  if (!proxy) return;
  proxy->ResetRequestCallback();
  proxy->OnPlayGame.Drop(this);
  proxy->OnPlayGameError.Drop(this);
  proxy->OnPlayGameRefused.Drop(this);
  proxy->OnRecoverGame.Drop(this);
  proxy->OnRecoverGameFail.Drop(this);
  proxy->OnFinishGameSuccessfully.Drop(this);
  proxy->OnFinishGameFail.Drop(this);
  proxy = nullptr;
}

// A request that is under way still answers through the old proxy, which the game no longer hears.
void BetGame::SwitchProxy() {
  MQLogger::Log("Start SwitchProxy");
  auto* controller = betProxyController.Get();
  Unbind();
  MQLogger::Log(fmt::format("GetProxy {}", NameOf(gameName)));
  proxy = controller->GetProxy(gameName);
  controller->OnProxyUpdate.Subscribe(this, &BetGame::SwitchProxy);
  Bind();
}

void BetGame::Play(float) {
  isGameGetResultSuccess = false;
  if (!IsDemo() || !demoLimitController) return;
  isPlayAvailable = demoLimitController->IsDemoGameAvailable();
  if (isPlayAvailable)
    demoLimitController->IncreasePlayedSpins();
  else
    demoLimitController->ShowRegistrationPopup();
}

void BetGame::PlayGameRequest(float bet, const Json& input, int jackpotId) {
  SetPlaying(true);
  StartRequestStarted.Raise();
  proxy->PlayGame(bet, input, isFastGameAnimation, jackpotId);
  if (IsDemo()) ++gameCount;
}

void BetGame::OnGameGetResultSuccess(const std::string& response) {
  isGameGetResultSuccess = true;
  GameGetResultSuccess.Raise(response, isFastGameAnimation);
}

void BetGame::OnPlayError(const std::string& response) {
  OnPlayRefused();
  GamePlayError.Raise(response);
}

void BetGame::FinishGameRequest() {
  FinishRequestStarted.Raise();
  proxy->FinishGame(false, WhileAlive(this, [this, asked = proxy.get()](bool) {
                      if (proxy.get() != asked) return;  // the game was closed meanwhile, and perhaps opened again
                      SetPlaying(false);
                      GetModel<PlayerBalanceModel>()->NoMoneyBonusCheck();
                    }));
  if (auto* popups = GetController<IPopupManager>(); popups && popups->CurrentPopup())
    popups->Hide(PopupData::Universal);
}

void BetGame::OnGameFinished(const FinishGameResponse& response) { GameFinishedSuccess.Raise(response); }

void BetGame::OnGameInitFinished() {
  GameInitFinished.Raise();
  if (gameCount != demoCount || !IsDemo() || !demoLimitController || !demoLimitController->IsDemoPopupAvailable())
    return;
  ShowDemoPopUp.Raise(currentBet);
  gameCount = 0;
}

void BetGame::CloseGame() {
  Unbind();
  gameCount = 0;
  SetPlaying(false);
  if (auto* games = GetController<GamesManager>()) games->SetCurrentGame(nullptr);
}

void BetGame::SetPlaying(bool on) {
  isPlaying = on;
  BusyChanged.Raise(IsBusy());
}

void BetGame::AllowStart(bool on) const {
  if (allowStart) allowStart(on);
}

// ---- replays of recorded wins

void BetGame::ReplayGame() {
  if (isReplay) return;
  isGameGetResultSuccess = false;
  isReplay = true;
  ReplayGameChanged.Raise(true);
  SetPlaying(true);
}

void BetGame::SetReplayGameState(bool on) {
  isReplay = on;
  ReplayGameChanged.Raise(on);
}

void BetGame::SetReplayResult(const std::string& output) {
  isGameGetResultSuccess = true;
  ReplayResult.Raise(output);
}

}  // namespace play
