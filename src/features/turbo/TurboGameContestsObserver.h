#pragma once
#include <string>

#include "features/turbo/Turbo.h"
#include "play/interfaces/IContests.h"

namespace features::turbo {

// Knows which games belong to a contest of the player: these can't be speeded up.
class TurboGameContestsObserver : public Owner {
 public:
  void Start();  // once the controllers are there
  bool IsActive(const std::string& serverId) const;
  void OnPlayerChanged();

  Event<> Updated;

 private:
  DateTime awaitedUntil;  // another player's contests aren't known at once
};

}  // namespace features::turbo
