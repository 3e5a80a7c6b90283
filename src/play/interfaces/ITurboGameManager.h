#pragma once
#include "core/Names.h"
#include "engine/base/Event.h"
#include "engine/data/Field.h"

namespace play {

class GamePage;
class BetGame;

NAMED_ENUM(TurboGameMode, Default = 0, Text = 1)

// What games ask of the turbo mode. Without one they play at their own speed, and there are no replays.
class ITurboGameManager {
 public:
  virtual ~ITurboGameManager() = default;
  virtual void RegisterGamePage(GamePage* page) = 0;
  virtual void InitGame(GameName game) = 0;      // it begins to open
  virtual void BindSlotGame(BetGame* game) = 0;  // it is open
  virtual bool IsActiveForPlayer() const = 0;
  virtual bool IsLockedGame(GameName game) const = 0;
  virtual void SetLockedState(bool locked) = 0;  // the open game holds it back while something of its own runs
  virtual TurboGameMode GameMode() const = 0;
  virtual bool HasUnseenText() const { return false; }  // a play as text that he hasn't seen to its end
  virtual float CurrentTimeScale() const = 0;
  virtual bool IsUserSelectedSpeed() const = 0;

  // A recorded win is shown, or on its way: no round can be played meanwhile.
  virtual bool IsReplay() const = 0;
  virtual bool IsTopWinReplay() const = 0;
  virtual bool IsAnothersReplay() const = 0;
  virtual bool IsLoadingSharedReplay() const = 0;
  virtual void ResetTopWinReplayData() = 0;
  virtual bool ReplayPossible(GameName game) const = 0;

  Event<bool> ReplayGameStateChanged;
};

}  // namespace play
