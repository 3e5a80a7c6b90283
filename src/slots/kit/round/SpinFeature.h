#pragma once
#include "engine/scene/Component.h"
#include "slots/kit/round/LineOutput.h"

namespace slots {

class LineSlotView;

// What a game does between its last reel and the win: wilds that spread, symbols that become others. It stands anywhere
// below the game's view, which finds it by itself. `CoPlay` always ends, and leaves the window that the result counts.
class SpinFeature : public Component {
 public:
  virtual void OnReelStop(int reel) {}  // this reel stands, and shows what it landed on
  virtual Routine CoPlay(LineOutputPtr result) = 0;
  virtual void Stop() { StopRoutines(); }  // the game closes

 protected:
  LineSlotView* View() const;
};

}  // namespace slots
