#include "lobby/favorites/LikeDislikeAnimHandler.h"

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Text.h"

namespace lobby {
namespace {
const Component::Known<LikeDislikeAnimHandler> known;
}

void LikeDislikeAnimHandler::OnPointerHold(PointerEvent&) {
  if (!favoriteItem || !favoriteItem->IsAllowed()) return;
  wasHeld = true;
  favoriteItem->Toggle();
  if (!favoriteItem) return;  // it was among his favourites, and has left the list with its tile
  bool isFavorite = favoriteItem->IsAddedToFav();
  if (shown) shown->Destroy();
  shown = flash.Build(Host()->Parent());
  if (!shown) return;
  if (auto* words = shown->GetBelow<Text>())
    words->SetTerm(isFavorite ? "favorites_menu_top_button_add" : "favorites_menu_top_button_remove");
  auto end = [flash = shown] {
    if (flash) flash->Destroy();
  };
  if (auto* motion = shown->Get<TweenAnimation>()) motion->Play(isFavorite ? "add" : "remove", end);
  else end();
}

}  // namespace lobby
