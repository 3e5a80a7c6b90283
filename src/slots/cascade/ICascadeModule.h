#pragma once
#include "engine/scene/Routine.h"
#include "slots/cascade/CascadeOutput.h"

namespace slots {

// Implement this to add something to the cascades of a game. `CascadeBoardRunner` finds the component anywhere below
// the game's view, and calls it at each moment. Cells are numbered row by row.
class ICascadeModule {
 public:
  virtual ~ICascadeModule() = default;
  virtual void OnTurn() {}                       // when the next spin begins and the old symbols leave
  virtual void OnSpin(CascadeOutputPtr spin) {}  // before the symbols of the result fall
  virtual void OnSymbolLanded(int cell, bool isNew) {}
  virtual void OnReelStopped(int reel) {}          // all of its symbols have landed: of the spin, or of a refill
  virtual void OnAllReelsStopped() {}              // the same for the whole board
  virtual void OnStepSettled(CascadeStep step) {}  // its refill lies there
  virtual Routine CoShowWins(CascadeStep step) { return {}; }  // while winning symbols are animated
  virtual Routine CoBeforeRemove(CascadeStep step) { return {}; }
  virtual void OnRemoved(const CascadeStep& step) {}  // what has won is gone
  virtual void OnRefill(const CascadeStep& step) {}
  virtual Routine CoAfterCascades(CascadeOutputPtr spin) { return {}; }
  virtual void OnSpinOver(CascadeOutputPtr spin) {}  // however it has ended
  virtual void Finish(CascadeOutputPtr spin) {}      // at once: to what the spin leads to; nothing: the game closes
};

}  // namespace slots
