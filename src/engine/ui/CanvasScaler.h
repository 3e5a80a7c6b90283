#pragma once
#include "engine/scene/Component.h"

namespace engine {

// How many canvas units a screen canvas has: at least the reference resolution in both directions, so that a longer
// screen shows more at its ends. The reference turns with the screen. A canvas without a scaler uses 1280 x 720.
class CanvasScaler : public Component {
 public:
  Vec2 GetReferenceResolution() const { return reference; }
  void SetReferenceResolution(Vec2 size);

 private:
  Vec2 reference = field("reference", Vec2{1280, 720});
};

}  // namespace engine
