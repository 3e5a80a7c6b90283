#pragma once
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
  virtual bool IsFinishAvailable(const std::string& response) const = 0;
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

// The count of trial spins in a game that the player's status doesn't open yet.
class ITrialSpinsController {
 public:
  virtual ~ITrialSpinsController() = default;
  virtual void TryInstantiateWidget(const LobbyGameData& data, Object* parent, float xPosition) = 0;
  virtual void SetWidget(const FinishGameResponse& response) = 0;
  virtual void SetWidget(int count) = 0;
  virtual void DeactivateWidget() = 0;
};

class IPromoCampaignsController {
 public:
  virtual ~IPromoCampaignsController() = default;
  virtual void TryInstantiateProgressBar(const std::string& serverId, Object* parent) = 0;
};

class ICollectableJackpotController {
 public:
  virtual ~ICollectableJackpotController() = default;
  virtual void TryInstantiateView(Object* game) = 0;  // into a game that brings none of its own
  virtual void SetProgress(const CollectableJackpotProgress& progress) = 0;
  virtual void CheckPopup(const CollectableJackpotData& data, GameName game) = 0;
  virtual void GetCurrentActiveJackpot(const std::string& serverId) = 0;
};

class ICollectableJackpotView {
 public:
  virtual ~ICollectableJackpotView() = default;
  virtual void Init(const CollectableJackpotData& data, GameName game) = 0;
  virtual void DisableView() = 0;
  virtual void OnDeactivate() = 0;
  virtual void IncreaseChances(int count) = 0;
  virtual float CollectedProgress() const = 0;  // 0 to 1
};

// Hears of finished plays and of the way to the next code of the jackpot that they tell ("jackpotProgress", or null), and shows its
// popup when there is something to see.
class IJackpotGamePopup {
 public:
  virtual ~IJackpotGamePopup() = default;
  virtual void CheckForShowJackPot(GameName game, const Json& progress, double winAmount) = 0;
};

}  // namespace play
