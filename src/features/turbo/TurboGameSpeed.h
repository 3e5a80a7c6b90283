#pragma once
#include <limits>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/base/Event.h"
#include "features/turbo/TurboGameConfig.h"

namespace features::turbo {

// How fast the game's clock runs: everything in a game keeps its time by that one. Sounds, requests and the casino's
// deadlines have clocks of their own.
class TurboGameSpeedController : public Owner {
 public:
  float Current() const { return current; }
  void SetScale(GameName game, float timeScale);  // also ends a hold
  void Hold(GameName game);                       // at 1 for a while
  void Release(GameName game);
  bool IsHeld() const { return held.has_value(); }

  Event<float> Changed;  // after each choice, the same one too

 private:
  float current = 1;
  std::optional<float> held;
};

// The speeds there are, and those that a player's VIP status opens.
class TurboGameMultipliersService {
 public:
  void Recalculate(VipStatus status, const TurboGameRemoteConfigData& data);
  void RefreshSpeedLimit(const std::string& serverId, const TurboGameRemoteConfigData* data);  // of the open game

  std::vector<float> GetMultipliers() const { return Allowed(current); }
  std::vector<float> GetAllMultipliers() const;
  VipStatus GetVipStatus(float multiplier) const;  // the lowest that opens it

  float MaxSpeedLimit = std::numeric_limits<float>::max();

 private:
  std::vector<float> Allowed(std::vector<float> speeds) const;
  std::map<VipStatus, std::vector<float>> byStatus;
  std::vector<float> current;
};

// While free spins or respins run the casino may want another speed, and brings the player's own back after them.
class TurboGameAbTestController {
 public:
  struct Situation {
    TurboGameSpeedController& speed;
    GameName game;
    const TurboGameAbTestRemoteConfig* test;  // nothing: the speed stays
  };
  void SetFeatureActive(Situation now, bool freeSpins, bool respins, std::optional<float> chosenSpeed);
  // By the player. If he chooses during free spins or respins, that speed also comes back after them.
  void Choose(float speed) {
    if (speedBefore) speedBefore = speed;
  }
  void Reset() { *this = {}; }

 private:
  void UpdateGameSpeed(Situation now, bool runs, std::optional<float> chosenSpeed);
  bool isFeature = false, isFeatureFs = false, isFeatureRs = false;
  std::optional<float> speedBefore;
};

// After how many spins at normal speed the hint comes back: 10, then 25 more, then 50 more.
class TurboGameAutoShowTooltipController {
 public:
  void SetSkipCounts(const std::vector<double>& counts);
  bool UpdateCounter();  // one more spin: does the hint show?
  void Reset();
  void Freeze();  // the player knows it now

 private:
  std::vector<int> skipCounts{10, 25, 50};
  size_t skipLevel = 0;
  int counter = 0;
  bool freeze = false;
};

}  // namespace features::turbo
