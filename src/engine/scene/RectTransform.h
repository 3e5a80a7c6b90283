#pragma once
#include "engine/base/Math.h"

namespace engine {

// Where an object stands in its parent. One set of data; every other view is derived from it, so all of them agree.
// The anchors are a part of the parent's area (0 to 1); `size` is added to the anchored span; `position` is the place
// of the pivot, measured from the same point of the anchored span.
struct RectTransform {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vec2 pivot{0.5f, 0.5f};
  Vec2 position;
  Vec2 size{100, 100};
  Vec2 scale{1, 1};
  float rotation = 0;  // degrees, against the clock

  friend bool operator==(const RectTransform&, const RectTransform&) = default;
};

}  // namespace engine
