#pragma once
#include "engine/scene/World.h"

namespace slots {

// A choice among closed things in the middle of a spin. Whatever is taken, the casino has drawn what is in it: who
// plays in the player's place, as a battle does while it shows the opponent's spin, may take any.
class IPickGameImplementing {
 public:
  virtual ~IPickGameImplementing() = default;
  virtual int ItemsCount() const = 0;
  virtual void PickItem(int indexItem) = 0;
  Event<IPickGameImplementing*> OnActivate;  // a choice is awaited from now on
  // Nobody is there to tap, as in films: what waits for the player, however long, decides by itself.
  static inline bool IsUnattended = false;

 protected:
  // So long has he thought in this frame: no faster because the game is fast.
  static float Thinking() { return Time().delta > 0 ? Time().realDelta : 0; }
};

}  // namespace slots
