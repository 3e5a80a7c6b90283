#pragma once
#include <string>

#include "engine/base/Math.h"

namespace engine {

// A named way to write, from assets/text/styles.json: a typeface with its colours and edges.
struct TextStyle {
  std::string name;
  std::string file;   // the typeface
  float size = 16;    // canvas units
  Color top, bottom;  // of the letters: a gradient when they differ
  Color outlineColor{0, 0, 0, 0};
  float outline = 0;  // width around the letters, in canvas units at the style's size; grows with the size
  Color shadowColor{0, 0, 0, 0};
  Vec2 shadow;  // offset, likewise
  float shadowBlur = 0;
  bool tabular = false;     // all figures equally wide
  float letterSpacing = 0;  // in parts of the size
  float lineSpacing = 1;    // factor on the typeface's own

  static const TextStyle& Find(std::string_view name);  // an unknown name is one log line and the style "words"
};

}  // namespace engine
