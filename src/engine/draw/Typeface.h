#pragma once
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "engine/draw/Atlas.h"

typedef struct FT_FaceRec_* FT_Face;
struct hb_font_t;

namespace engine {

// A letter as it was drawn for one size on the screen.
struct Letter {
  Atlas::SpotPtr spot;  // none for a blank
  Vec2 low, size;       // pixels: its lower left corner from the place on the baseline
};

// One file of letters. Measures are in parts of the size, so a layout is the same at every scale.
class Typeface {
 public:
  static Typeface& Open(const std::string& file);              // a missing one is a log line and another typeface
  static Typeface& For(char32_t character, Typeface& wanted);  // the wanted one, or the first that has the character

  struct Glyph {
    uint32_t id;
    int character;  // its number in the shaped text
    Vec2 offset;
    float advance;
  };
  void Shape(std::u32string_view text, int firstCharacter, std::vector<Glyph>& out);
  bool Has(char32_t character) const;

  float ascent = 0.9f, descent = 0.25f, gap = 0, capitals = 0.7f;
  float underline = -0.1f, line = 0.06f;  // middle of the line under a text, and its thickness
  float figure = 0.6f;                    // the widest of 0 to 9

  struct Cut {  // what a letter looks like
    uint32_t glyph = 0;
    float size = 0;     // pixels
    float shift = 0;    // a part of a pixel to the right
    float outline = 0;  // grown by so many pixels on each side
    float blur = 0;     // pixels
    bool bold = false, italic = false;
  };
  Letter Draw(const Cut& cut);

 private:
  explicit Typeface(const std::string& file);
  bool Load(const std::string& file);
  Bitmap Render(const Cut& cut, Vec2& low);
  FT_Face face = nullptr;
  hb_font_t* font = nullptr;
  float units = 1000;
  using Key = std::tuple<uint32_t, int, int, int, int, int>;
  std::map<Key, Letter> letters;
};

}  // namespace engine
