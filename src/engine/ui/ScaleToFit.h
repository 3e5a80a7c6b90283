#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Shrinks its object as a whole where the parent is narrower or lower than it needs. Data: "size" [width, height] (left
// out: its own), "most" (the largest scale: 1); or "cover": it is enlarged until it covers the screen.
class ScaleToFit : public Component {
 public:
  void SetSize(Vec2 value) { size = value; }
  void OnEnable() override { Fit(); }
  void OnLateFrame() override { Fit(); }

 private:
  void Fit();
  void Cover();
  bool cover = field("cover", false);
  Vec2 size = field("size");
  float most = field("most", 1.0f);
  Vec2 fitted, needed;
};

}  // namespace engine
