#pragma once
#include "engine/scene/Component.h"

namespace slots {

class LineSlotView;

// The music of an open slot: that of the game or its free spins, or what a feature has asked for.
class SlotMusic : public Component {
 public:
  void Play(const std::string& name);  // in place of the one that runs
  void PlayUsual() { Play(Usual()); }  // once a feature is over
  void Stop() const;                   // the usual one
  std::string Usual() const;           // by its name among the game's sounds
  void Hold() { isHeld = true; }       // something else is to be heard; `GoOn` ends that
  void GoOn();                         // with what was asked for last
  void Forget();                       // the game closes

 private:
  LineSlotView* View() const;

  std::string last = "Background";
  bool isHeld = false;
};

}  // namespace slots
