#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Pointer.h"
#include "lobby/favorites/FavoriteItem.h"

namespace lobby {

// A finger that rests on a tile makes its game a favourite, or takes that back; a heart says so. Beside the button of
// the tile, which hears nothing of that touch. "flash": a template with the texts "Heart" and "Words", and the tweens
// "add" and "remove".
class LikeDislikeAnimHandler : public Component, public IPointerDown, public IPointerHold {
 public:
  void OnPointerDown(PointerEvent&) override { wasHeld = false; }
  void OnPointerHold(PointerEvent&) override;
  bool WasHeld() const { return wasHeld; }  // since the last press: its end is no tap

 private:
  Ref<FavoriteItem> favoriteItem = field("favoriteItem");
  Template flash = field("flash");
  Ref<Object> shown;
  bool wasHeld = false;
};

}  // namespace lobby
