#pragma once
#include "core/Names.h"
#include "engine/base/Event.h"
#include "engine/data/Field.h"

namespace play {

class GamePage;
class BetGame;

NAMED_ENUM(TurboGameMode, Default = 0, Text = 1)

// The turbo mode, as games use it. If there is none, games play at their own speed, and there are no replays.
class ITurboGameManager {
 public:
  virtual ~ITurboGameManager() = default;
  virtual void RegisterGamePage(GamePage* page) = 0;
  virtual void InitGame(GameName game) = 0;      // call it when a game begins to open
  virtual void BindSlotGame(BetGame* game) = 0;  // call it when the game is open
  virtual bool IsActiveForPlayer() const = 0;
  virtual bool IsLockedGame(GameName game) const = 0;
  virtual void SetLockedState(bool locked) = 0;  // true: the turbo mode isn't available for now
  // A game calls this with false to close the panel of speeds and keep it closed, for as long as a finger moves
  // something on the board. The chosen speed stays. Opening a game allows the panel again.
  virtual void LetChooseSpeed(bool on) {}
  virtual TurboGameMode GameMode() const = 0;
  virtual bool HasUnseenText() const { return false; }  // whether a play in text mode has begun and not ended
  virtual float CurrentTimeScale() const = 0;
  virtual bool IsUserSelectedSpeed() const = 0;

  // Whether a recorded win is shown or being loaded. No round can be played meanwhile.
  virtual bool IsReplay() const = 0;
  virtual bool IsTopWinReplay() const = 0;
  virtual bool IsOthersReplay() const = 0;
  virtual bool IsLoadingSharedReplay() const = 0;
  virtual void ResetTopWinReplayData() = 0;
  virtual bool ReplayPossible(GameName game) const = 0;

  Event<bool> ReplayGameStateChanged;
};

}  // namespace play
