#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Canvas;
}

namespace lobby {

// On each tile of the lobby: what is scrolled off the screen isn't drawn. It needs a canvas on its object and a scroll
// view above, and looks only when that moves.
class LobbyTileVisibilityChecker : public Component {
 public:
  void OnStart() override;

 private:
  void Check(Vec2 = {});
  Ref<Canvas> canvas;
};

}  // namespace lobby
