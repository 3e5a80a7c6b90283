#pragma once
#include "core/names/GameName.h"
#include "engine/base/Event.h"

namespace play {

class GamePage;
class GamePageProxy;
class IBetGame;

NAMED_ENUM(TurboGameMode, Default = 0, Text = 1)

// What games ask of the turbo mode. Without one they play at their own speed and nothing is replayed.
class ITurboGameManager {
 public:
  virtual ~ITurboGameManager() = default;
  virtual void InitGame(GameName game) = 0;
  virtual void BindSlotGame(IBetGame* game) = 0;
  virtual void BindSlotView(Owner* view) = 0;
  virtual bool IsActiveForPlayer() const = 0;
  virtual bool IsLockedGame(GameName game) const = 0;
  virtual bool IsReplay() const = 0;
  virtual TurboGameMode GameMode() const = 0;
  virtual float CurrentTimeScale() const = 0;
  virtual void UpdateAbTestActiveState() = 0;  // a popup of the game has closed
  virtual bool IsUserSelectedSpeed() const = 0;
  virtual void RegisterGamePage(GamePage* page) {}
  virtual void BindGamePageProxy(GamePageProxy* proxy) {}
  virtual bool IsTextGamePlaying() const { return false; }  // a play of the text mode is under way
  virtual bool IsTopWinReplay() const { return false; }
  virtual void ResetTopWinReplayData() {}

  Event<bool> ReplayGameStateChanged;
};

}  // namespace play
