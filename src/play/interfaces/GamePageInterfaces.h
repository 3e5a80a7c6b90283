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

// Interfaces through which the game page uses features. Each of them may be absent.
namespace play {

class GamePage;

// Decides whether an unfinished play is finished at once, or played to its end by the game.
// Add it to the game's page. No game has one yet.
class IRecoverResolver {
 public:
  virtual ~IRecoverResolver() = default;
  virtual bool IsFinishAvailable(const Json& response) const = 0;
};

// For games with a sound of their own at the end of a play: the panel is silent then.
class IEndSound {
 public:
  virtual ~IEndSound() = default;
  virtual bool HasEndSound() const = 0;
};

// An animation of the whole game. None has one yet.
class IGameAnimation {
 public:
  virtual ~IGameAnimation() = default;
  virtual void Play() = 0;
  virtual void ResetGame() = 0;
};

// Receives the animations that are loaded separately. Add it to the root of the game.
class IAnimationReceiver {
 public:
  virtual ~IAnimationReceiver() = default;
  virtual const std::vector<std::string>& AnimationConfig() const = 0;  // their names; if empty, those of the root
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
