#pragma once
#include <functional>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"
#include "features/albums/Albums.h"

namespace features::albums {

// A piece that was just found: it shows, and flies into the album. "popup": what it stands on.
class GetPuzzlePopup : public Component {
 public:
  void OnCreate() override;
  void Show(const Object* album, std::function<void()> done);
  void Hide();

 private:
  Ref<Object> popup = field("popup"), piece = field("piece");
  Ref<Particles> particles = field("particles");
  float appearanceTime = field("appearanceTime", 0.4f), disappearanceDelay = field("disappearanceDelay", 1.4f),
        moveDuration = field("moveDuration", 0.7f);
  Ref<CanvasGroup> group;
  Vec2 home;  // of the piece
  Sequence motion;
};

}  // namespace features::albums
