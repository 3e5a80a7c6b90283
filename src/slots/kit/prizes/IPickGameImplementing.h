#pragma once
#include "engine/scene/World.h"
#include "shell/pages/IPageNavigator.h"

namespace slots {

// A game in which the player picks closed items during a spin. The casino has already decided what the picks bring, so
// the choice changes nothing. Code that plays in the player's place, such as a battle that shows the opponent's spin,
// may pick any item.
class IPickGameImplementing {
 public:
  virtual ~IPickGameImplementing() = default;
  virtual int ItemsCount() const = 0;
  virtual void PickItem(int indexItem) = 0;
  Event<IPickGameImplementing*> Activated;  // the player may pick from now on
  // True where nobody plays, as when `./look` draws a game. Whatever would wait for a tap then goes on by itself.
  static inline bool IsUnattended = false;

 protected:
  // By how much this frame shortens the time in which the player may choose. These are real seconds, also when the game
  // runs faster; none pass while he can't see it.
  static float Thinking() { return Time().delta > 0 && !shell::IsUnseen() ? Time().realDelta : 0; }
};

}  // namespace slots
