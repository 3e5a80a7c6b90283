#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "models/jackpot/CollectableJackpotData.h"
#include "play/records/FinishGameResponse.h"
#include "play/records/LobbyGameData.h"

namespace engine {
class Object;
}

// What the game page asks of features that stand around a game. Each may be absent.
namespace play {

class GamePage;

// Beside a game's page: whether its unfinished play is finished at once, or handed to the game to play out.
class IRecoverResolver {
 public:
  virtual ~IRecoverResolver() = default;
  virtual bool IsFinishAvailable(const Json& response) const = 0;
};

// A game that may have a sound of its own for its end: then the panel says it in silence.
class IEndSound {
 public:
  virtual ~IEndSound() = default;
  virtual bool HasEndSound() const = 0;
};

// A motion of the whole game.
class IGameAnimation {
 public:
  virtual ~IGameAnimation() = default;
  virtual void Play() = 0;
  virtual void ResetGame() = 0;
};

// On a game's root: takes the animations that are loaded apart from it.
class IAnimationReceiver {
 public:
  virtual ~IAnimationReceiver() = default;
  virtual const std::vector<std::string>& AnimationConfig() const = 0;  // their names; none: those of the root
  virtual void LoadAnimationConfig(const std::string& content, int index) = 0;
  virtual void ClearAnimConfigList() = 0;
};

// The jackpot that the open game collects.
class ICollectableJackpot {
 public:
  virtual ~ICollectableJackpot() = default;
  virtual std::optional<float> Collected() const = 0;  // 0 to 1; no value in a game without one
};

}  // namespace play
