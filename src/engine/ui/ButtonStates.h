#pragma once
#include <string>

#include "engine/data/Field.h"

namespace engine {

// What the states of a control multiply its graphic with.
struct ColorBlock {
  Color normal = field("normal", Color{});
  Color highlighted = field("highlighted", Color{});
  Color pressed = field("pressed", Color{0.78f, 0.78f, 0.78f, 1});
  Color selected = field("selected", Color{});
  Color disabled = field("disabled", Color{0.6f, 0.6f, 0.6f, 0.6f});
  float fadeDuration = field("fadeDuration", 0.1f);
  friend bool operator==(const ColorBlock&, const ColorBlock&) = default;
};

// Names of pictures; an empty one keeps the graphic's own.
struct PictureStates {
  std::string highlighted = field("highlighted"), pressed = field("pressed"), selected = field("selected"),
              disabled = field("disabled");
};

}  // namespace engine
