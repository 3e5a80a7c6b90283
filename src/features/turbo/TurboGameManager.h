#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "features/turbo/TurboGameContestsObserver.h"
#include "features/turbo/TurboGameSpeed.h"
#include "play/BetGame.h"
#include "play/interfaces/ITurboGameManager.h"
#include "shell/pages/IPage.h"

namespace core {
class RemoteConfig;
}

namespace features::turbo {

class TurboGameBetTextGame;
class TurboGamePanel;
class TurboGameReplayController;

// The one entry to the turbo mode. It knows what the casino allows this player in the open game, and carries out what
// the player chooses: a speed, or the text mode. Both end with the game. Only after a visit to the cashier, the wheels
// or the VIP club the speed is the same as before.
class TurboGameManager : public Manager, public play::ITurboGameManager {
 public:
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  void RegisterGamePage(play::GamePage* page) override;
  void InitGame(GameName game) override;
  void BindSlotGame(play::BetGame* game) override;
  bool IsActiveForPlayer() const override;
  bool IsLockedGame(GameName game) const override;
  void SetLockedState(bool locked) override;
  void LetChooseSpeed(bool on) override;
  play::TurboGameMode GameMode() const override { return mode; }
  float CurrentTimeScale() const override { return speed.Current(); }
  bool IsUserSelectedSpeed() const override;
  bool HasUnseenText() const override;
  bool IsReplay() const override;
  bool IsTopWinReplay() const override;
  bool IsOthersReplay() const override;
  bool IsLoadingSharedReplay() const override;
  void ResetTopWinReplayData() override;
  bool ReplayPossible(GameName game) const override;

  // ---- for the parts on the bet panel
  bool CanChooseSpeed() const { return canChoose; }
  bool TextModeIsPossible() const;
  bool IsGameAtRest() const;                   // no spin, and none to come by itself
  bool TrySwitchTo(play::TurboGameMode next);  // back to the reels always
  void ApplyTimeScaleSelection(float timeScale);
  void ApplyGameModeSelection(play::TurboGameMode next);
  bool IsSlowedDown() const { return speed.IsHeld(); }
  void SetSlowDown(bool on) {
    if (on) speed.Hold(currentGame);
    else speed.Release(currentGame);
  }
  void SetFeatureActiveFromAbTest(bool freeSpins, bool respins, std::optional<float> chosenSpeed);
  const TurboGameMultipliersService& Multipliers() const { return multipliers; }
  int GetTextModeMaxRowCount() const;

  GameName CurrentGameName() const { return currentGame; }
  const std::string& ServerId() const { return serverId; }
  play::BetGame* Game() const { return game; }
  TurboGameBetTextGame* BetTextGame() const;
  core::VipStatus Status() const;

  TurboGameAutoShowTooltipController tooltips;
  Event<> Chosen;  // a speed, a mode

 private:
  void OnConfigReceived() { ReadConfig(true); }
  void OnConfigFailed() { ReadConfig(false); }
  void ReadConfig(bool isFresh);
  void Recalculate();
  void OnVipUpdated() { Recalculate(); }
  void OnPageChanged(shell::IPage* page);
  void OnOverlappedPage(shell::IPage* top) { SetSlowDown(top); }  // only games run faster
  void OnPlayerChanged();
  void OnSpeedChanged(float) { Chosen.Raise(); }
  void OnContestsUpdated();
  void OnReplay(bool on);
  void OnUnfinishedPlayTaken() { ResetTopWinReplayData(); }
  bool HasChosen() const { return mode == play::TurboGameMode::Text || speed.Current() != 1; }
  void Reset();  // to normal speed and to the reels
  bool IsSlot() const;
  bool HasTrialSpins() const;
  const TurboGameTextModeRemoteConfigData* TextConfig() const;

  std::vector<GameName> lockedGames = field("lockedGames");
  std::optional<TurboGameRemoteConfigData> config;  // nothing before the first
  std::optional<TurboGameAbTestRemoteConfig> abTest;
  TurboGameSpeedController speed;
  TurboGameMultipliersService multipliers;
  TurboGameAbTestController abTestController;
  TurboGameContestsObserver contests;

  play::TurboGameMode mode = play::TurboGameMode::Default;
  GameName currentGame = noGame;
  std::string serverId;
  bool isLocked = false;  // by the game itself
  bool canChoose = true;
  bool isTooltipShown = false;                 // since the last sign-in
  float chosenSpeed = 1;                       // by the player, whatever a feature makes of it
  std::pair<GameName, float> left{noGame, 1};  // the game that was left for a moment, and its speed
  Ref<play::BetGame> game;
  Ref<TurboGameBetTextGame> textGame;
  Ref<TurboGamePanel> panel;
  Ref<TurboGameReplayController> replays;
};

}  // namespace features::turbo
