#pragma once
#include "engine/scene/Component.h"

namespace slots {

class LineSlotView;

// The music of an open slot. It is that of the game or of its free spins, unless a feature asks for another.
class SlotMusic : public Component {
 public:
  void Play(const std::string& name);  // replaces the music that plays
  void PlayUsual() { Play(Usual()); }  // call it when a feature is over
  void Stop() const;                   // stops the usual music
  std::string Usual() const;           // the name of the usual music among the game's sounds
  void Hold() { isHeld = true; }       // from now on `Play` only remembers the name, until `GoOn` is called
  void GoOn();                         // plays the music that was asked for last
  void Forget();                       // call it when the game closes

 private:
  LineSlotView* View() const;

  std::string last = "Background";
  bool isHeld = false;
};

}  // namespace slots
