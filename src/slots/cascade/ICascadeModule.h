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
  virtual Routine CoShowWins(CascadeStep step) { return {}; }  // while winning symbols are animated
  virtual Routine CoBeforeRemove(CascadeStep step) { return {}; }
  virtual void OnRefill(const CascadeStep& step) {}
  virtual Routine CoAfterCascades(CascadeOutputPtr spin) { return {}; }
  // Shows the end of the spin without an animation. `spin` is nullptr when the game closes.
  virtual void Finish(CascadeOutputPtr spin) {}
};

}  // namespace slots
