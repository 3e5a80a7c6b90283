#pragma once
#include "engine/scene/World.h"

namespace slots {

// A choice among closed things in the middle of a spin. Whatever is taken, the casino has drawn what is in it: code
// that plays in the player's place, as a battle does while it shows the opponent's spin, may take any.
class IPickGameImplementing {
 public:
  virtual ~IPickGameImplementing() = default;
  virtual int ItemsCount() const = 0;
  virtual void PickItem(int indexItem) = 0;
  Event<IPickGameImplementing*> OnActivate;  // a choice is awaited from now on
  // There is no player, as in films: what would wait for a tap decides by itself.
  static inline bool IsUnattended = false;

 protected:
  // How much of the player's time to choose passes with this frame: real seconds, also when the game runs faster.
  static float Thinking() { return Time().delta > 0 ? Time().realDelta : 0; }
};

}  // namespace slots
