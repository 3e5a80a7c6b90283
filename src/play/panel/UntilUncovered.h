#pragma once
#include "engine/scene/Routine.h"
#include "engine/scene/World.h"
#include "play/panel/BetView.h"

namespace play {

// Waits until nothing lies over the panel: `co_await UntilUncovered(panel)` before each automatic spin. A player who
// has just closed a popup then has a second to stop them before the next bet. Nor does one begin under a finger that is
// about to stop them.
inline engine::Waiting UntilUncovered(Ref<BetView> panel) {
  return engine::Until([panel, freeAt = 0.0]() mutable {
    if (panel && panel->IsCovered()) freeAt = engine::Time().real + 1;
    return engine::Time().real >= freeAt && !(panel && panel->Automatic().IsStopping());
  });
}

}  // namespace play
