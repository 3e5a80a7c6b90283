#include "features/turbo/TurboGameManager.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/games/HasReels.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Lists.h"
#include "engine/data/Assets.h"
#include "engine/scene/World.h"
#include "features/turbo/TurboGamePanel.h"
#include "features/turbo/replay/TurboGameReplayController.h"
#include "features/turbo/text/TurboGameBetTextGame.h"
#include "features/vip/VipManager.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "play/GamesManager.h"
#include "play/page/GamePage.h"
#include "play/panel/BetView.h"
#include "shell/pages/IPageNavigator.h"
#include "slots/game/SlotGame.h"

namespace features::turbo {
namespace {
const Component::Known<TurboGameManager> known;
}

using enum play::TurboGameMode;

void TurboGameManager::OnStart() {
  replays = Get<TurboGameReplayController>();
  speed.Changed.Subscribe(this, &TurboGameManager::OnSpeedChanged);
  if (auto* remote = GetController<RemoteConfig>()) {
    remote->RemoteValuesReceived.Subscribe(this, &TurboGameManager::OnConfigReceived);
    remote->RemoteValuesErrorReceived.Subscribe(this, &TurboGameManager::OnConfigFailed);
    if (remote->IsRemoteValuesReceivedOrError()) OnConfigReceived();
  }
  if (auto* vip = GetController<vip::VipManager>()) vip->VipUpdated.Subscribe(this, &TurboGameManager::OnVipUpdated);
  if (auto* navigator = GetController<shell::IPageNavigator>()) {
    navigator->PageChanged.Subscribe(this, &TurboGameManager::OnPageChanged);
    navigator->OverlappedPageChanged.Subscribe(this, &TurboGameManager::OnOverlappedPage);
  }
  IPlayer::Changed.Subscribe(this, &TurboGameManager::OnPlayerChanged);
  contests.Start();
  contests.Updated.Subscribe(this, &TurboGameManager::OnContestsUpdated);
  ReplayGameStateChanged.Subscribe(this, &TurboGameManager::OnReplay);
}

void TurboGameManager::OnDestroy() { Time().scale = 1; }

// A contest may begin in the middle of a game.
void TurboGameManager::OnFrame() {
  if (HasChosen() && contests.IsActive(serverId)) OnContestsUpdated();
}

// ---- what the casino allows

// What it switched off must not come back because it can't be asked.
void TurboGameManager::ReadConfig(bool isFresh) {
  if (!isFresh && config) return;
  auto* remote = GetController<RemoteConfig>();
  config = remote->GetDeserializableJsonValue<TurboGameRemoteConfigData>(RemoteConfigParam::TurboGame);
  abTest = remote->GetDeserializableJsonValue<TurboGameAbTestRemoteConfig>(RemoteConfigParam::TurboGameAbTest);
  tooltips.SetSkipCounts(config->TooltipShowCounts);
  Recalculate();
}

void TurboGameManager::Recalculate() {
  if (config) multipliers.Recalculate(Status(), *config);
  // Without the panel the player couldn't change the choice any more, so it ends.
  if (HasChosen() && (!IsActiveForPlayer() || (mode == Text && !TextModeIsPossible()))) Reset();
  if (panel) panel->Refresh();
}

VipStatus TurboGameManager::Status() const {
  auto* vip = GetController<vip::VipManager>();
  return vip ? vip->GetVipStatus() : VipStatus::None;
}

const TurboGameTextModeRemoteConfigData* TurboGameManager::TextConfig() const {
  return config && config->TextMode ? &*config->TextMode : nullptr;
}

bool TurboGameManager::IsLockedGame(GameName name) const { return Contains(lockedGames, name); }

bool TurboGameManager::HasTrialSpins() const {
  auto* page = game ? game->GetInParents<play::GamePage>() : nullptr;
  if (!page || !page->PageProxy() || !page->PageProxy()->GetLobbyGameData()) return false;
  const auto& data = *page->PageProxy()->GetLobbyGameData();
  return data.numberOfGameTrialBets >= 1 || data.trialBetsDelta.value_or(0) > 0;
}

// Games without reels play by numbers, coins or cards that the player chooses. A play as text would leave those out,
// and a speed would hurry what he has to think about.
bool TurboGameManager::IsSlot() const { return CastTo<slots::SlotGame>(game.Get()); }

bool TurboGameManager::IsActiveForPlayer() const {
  return config && config->Enabled && IsSlot() && !isLocked && !IsDemo() && !IsLockedGame(currentGame) &&
         multipliers.GetMultipliers().size() > 1 && !HasTrialSpins() && !contests.IsActive(serverId);
}

bool TurboGameManager::IsUserSelectedSpeed() const {
  return IsActiveForPlayer() && speed.Current() >= 2 && abTest &&
         abTest->Mode == TurboGameAbTestMode::UserSelectSpeed && !IsReplay();
}

bool TurboGameManager::TextModeIsPossible() const {
  return TextConfig() && IsSlot() && textGame && textGame->IsOpen() && !IsLockedGame(currentGame) &&
         TextConfig()->EnabledTextMode(serverId, Status());
}

// Automatic spins of the reels that pause would go on as text, and wake up again with the next spin on the reels. A
// move on a board would lose the prizes that it earns, before it is bet on.
bool TurboGameManager::IsGameAtRest() const {
  auto* page = game ? game->GetInParents<play::GamePage>() : nullptr;
  return game && canChoose && !game->IsBusy() && !game->IsPlaying() && (!page || page->AutoplayRounds() < 1);
}

TurboGameBetTextGame* TurboGameManager::BetTextGame() const { return textGame; }
int TurboGameManager::GetTextModeMaxRowCount() const { return TextConfig() ? TextConfig()->MaxRows : 0; }

// A game without reels says so itself.
static bool CanShowAgain(const Game& game) {
  return HasReels(game) || ReadDataFile("games/" + game.id + "/game.json").value_or(Json())["replays"].Bool();
}

bool TurboGameManager::ReplayPossible(GameName name) const {
  LobbyGameInfo* info = GetModel<LobbyModel>()->GetGameLobbyGameInfo(name);
  return TextConfig() && info && !info->Locked && CanShowAgain(GameOf(name)) &&
         TextConfig()->EnabledReplayMode(GameOf(name).server, Status(),
                                         replays && replays->IsSharedAnotherUserReplay());
}

void TurboGameManager::SetLockedState(bool locked) {
  isLocked = locked;
  if (locked && panel) panel->HidePanel();
}

void TurboGameManager::LetChooseSpeed(bool on) {
  canChoose = on;
  if (!on && panel) panel->HidePanel();
}

// ---- a game opens and closes

void TurboGameManager::RegisterGamePage(play::GamePage* page) {
  page->LastGameShown.Subscribe(this, &TurboGameManager::OnUnfinishedPlayTaken);
}

void TurboGameManager::InitGame(GameName name) {
  if (textGame) textGame->CloseGame(true);
  if (!IsTopWinReplay()) Reset();
  auto* games = GetController<play::GamesManager>();
  game = games ? games->CurrentGame() : nullptr;
  textGame = game ? game->GetBelow<TurboGameBetTextGame>(Inactive::Include) : nullptr;
  panel = game ? game->GetBelow<TurboGamePanel>(Inactive::Include) : nullptr;
  currentGame = name;
  serverId = GameOf(name).server;
  isLocked = false;
  canChoose = true;
  multipliers.RefreshSpeedLimit(serverId, config ? &*config : nullptr);
  if (textGame) textGame->Init(name);
  if (IsTopWinReplay() && !IsSlot()) replays->Reset();  // such a game can't show it
  auto [leftGame, leftSpeed] = std::exchange(left, {GameName::Undefined, 1});
  if (!IsActiveForPlayer() || IsReplay()) return;
  if (leftGame == name && Contains(multipliers.GetMultipliers(), leftSpeed)) ApplyTimeScaleSelection(leftSpeed);
  if (panel && !std::exchange(isTooltipShown, true)) panel->ShowHint();
}

void TurboGameManager::BindSlotGame(play::BetGame*) {
  if (replays) replays->OnGameOpened();
}

void TurboGameManager::OnPageChanged(shell::IPage* page) {
  PageId id = page->PageIdentifier();
  bool isAside = id == PageId::Purchase || id == PageId::SuperWheel || id == PageId::VipPrivilege;
  if (isAside && chosenSpeed != 1) left = {currentGame, chosenSpeed};
  if (id == PageId::GameSelector || id == PageId::BattleRoot) left = {GameName::Undefined, 1};
  if (textGame) textGame->CloseGame();
  if (replays) replays->OnPageChanged(id);
  Reset();
}

void TurboGameManager::OnPlayerChanged() {
  isTooltipShown = false;
  if (textGame) textGame->OnPlayerChanged();
  // A shared replay stays: the player may have signed in to see it.
  if (replays && (IsDemo() || !replays->IsLoadingSharedReplay())) replays->Reset();
  contests.OnPlayerChanged();
  left = {GameName::Undefined, 1};
  Reset();
}

void TurboGameManager::OnContestsUpdated() {
  if (contests.IsActive(serverId)) Reset();
  if (panel) panel->Refresh();
}

// What counts real plays has no place in a replay.
void TurboGameManager::OnReplay(bool on) {
  if (auto* widget = FindController<play::IContests>()) widget->SetWidgetActive(!on);
  auto* view = game ? game->GetBelow<play::BetView>() : nullptr;
  if (Object* trialSpins = view ? view->TrialSpinSpawnPoint() : nullptr) trialSpins->SetActive(!on);
}

void TurboGameManager::Reset() {
  TrySwitchTo(Default);
  abTestController.Reset();  // or the end of free spins would bring the former speed back
  speed.SetScale(currentGame, 1);
  chosenSpeed = 1;
  tooltips.Reset();
  if (panel) panel->HidePanel();
}

// ---- what the player chooses

bool TurboGameManager::TrySwitchTo(play::TurboGameMode next) {
  if (next == Text && (!TextModeIsPossible() || !IsGameAtRest())) return false;
  if (std::exchange(mode, next) == next) return true;
  if (textGame) textGame->Show(next == Text);
  if (next == Text) {
    float pace = Remote<float>(RemoteConfigParam::TurboGameTextModeAnimSpeedAbTest, 1);
    speed.SetScale(currentGame, pace > 0 ? pace : 1);
  }
  Chosen.Raise();
  return true;
}

void TurboGameManager::ApplyTimeScaleSelection(float timeScale) {
  TrySwitchTo(Default);
  abTestController.Choose(timeScale);
  chosenSpeed = timeScale;
  speed.SetScale(currentGame, timeScale);
  if (timeScale != 1) tooltips.Freeze();
}

void TurboGameManager::ApplyGameModeSelection(play::TurboGameMode next) {
  if (next == Default) return Reset();
  if (!TrySwitchTo(next)) return;
  chosenSpeed = 1;
  tooltips.Freeze();
}

void TurboGameManager::SetFeatureActiveFromAbTest(bool freeSpins, bool respins, std::optional<float> chosenSpeed) {
  bool tests = config && config->Enabled && abTest;
  if (mode == Default)
    abTestController.SetFeatureActive({speed, currentGame, tests ? &*abTest : nullptr}, freeSpins, respins,
                                      chosenSpeed);
}

// ---- plays and replays

bool TurboGameManager::HasUnseenText() const { return textGame && textGame->IsBusy(); }
bool TurboGameManager::IsReplay() const { return replays && replays->IsReplay(); }
bool TurboGameManager::IsTopWinReplay() const { return replays && replays->IsTopWinReplay(); }
bool TurboGameManager::IsOthersReplay() const { return replays && replays->IsSharedAnotherUserReplay(); }
bool TurboGameManager::IsLoadingSharedReplay() const { return replays && replays->IsLoadingSharedReplay(); }
void TurboGameManager::ResetTopWinReplayData() {
  if (replays) replays->Reset();
}

}  // namespace features::turbo
