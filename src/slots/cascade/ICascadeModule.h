#pragma once
#include "engine/scene/Routine.h"
#include "slots/cascade/CascadeOutput.h"

namespace slots {

// What a game adds to its cascades. It stands anywhere below the game's view and hears of each moment in turn; what it
// shows always ends. Places are those of the window.
class ICascadeModule {
 public:
  virtual ~ICascadeModule() = default;
  virtual void OnTurn() {}  // the next spin begins: what the one before has won goes with its symbols
  virtual void OnSpin(CascadeOutputPtr spin) {}  // its symbols are about to fall
  virtual void OnSymbolLanded(int cell, bool isNew) {}
  virtual Routine CoShowWins(CascadeStep step) { return {}; }  // while what has won moves
  virtual Routine CoBeforeRemove(CascadeStep step) { return {}; }
  virtual void OnRefill(const CascadeStep& step) {}
  virtual Routine CoAfterCascades(CascadeOutputPtr spin) { return {}; }
  virtual void Finish(CascadeOutputPtr spin) {}  // at once: to what the spin leads to; nothing: the game closes
};

}  // namespace slots
