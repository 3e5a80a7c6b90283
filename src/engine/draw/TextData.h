#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/PictureData.h"
#include "engine/draw/RichText.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/Typeface.h"

namespace engine {

// What a layout knows. Shape: letters and widths in parts of their size, once a text. Break and place: lines for a size
// and a box. Cut: what is handed to the painter, once a scale of the screen.
struct TextLayout::Data {
  struct Line {
    int first = 0, end = 0;  // characters
    float left = 0, width = 0, baseline = 0;
    float ascent = 0, descent = 0, height = 0, capitals = 0;
  };
  struct Piece {  // a letter or a picture at its place
    Typeface* face = nullptr;
    uint32_t glyph = 0;
    PicturePtr picture;
    int character = 0, mark = 0;
    Vec2 at;
    float size = 0;
    float capitals = 0;
  };
  struct Bar {  // under or through the text
    Area area;
    int character = 0, mark = 0;
  };
  struct Quad {  // pixels from the box's corner at the scale it was cut for
    Area area;
    Atlas::SpotPtr spot;  // none: plain colour
    TextureRegion region;
    Color top, bottom;
    int character = 0;
    uint32_t packedTop = 0, packedBottom = 0;  // with the tint it was last drawn in
  };

  std::string text;
  TextSettings settings;
  Vec2 box;
  bool known = false;

  const TextStyle* style = nullptr;
  Typeface* face = nullptr;
  RichText rich;
  std::vector<Typeface::Glyph> glyphs;
  std::vector<Typeface*> glyphFaces;
  std::vector<float> widths;  // of each character, in parts of its size

  float size = 16;
  std::vector<Line> lines;
  std::vector<float> lefts;  // of each character, canvas units
  std::vector<Piece> pieces;
  std::vector<Bar> bars;
  int shown = 0;  // characters that found a place
  bool dots = false, broken = false;
  Vec2 taken;
  Area reach;  // all that could be drawn, shadows too

  float scale = 0, lastScale = 0;  // of the letters, and wanted last
  bool changed = true;             // since the letters were drawn
  std::vector<Quad> quads;
  std::optional<std::pair<Color, bool>> packedFor;

  void Shape();
  void Break(float atSize) { Break(atSize, box.x); }
  void Break(float atSize, float width);  // into lines no wider than this
  void Fit();
  void Balance();
  void Trim();
  void Place();
  bool CutFor(float wanted);  // false: for a scale near it
  void Pack(Color tint, bool additive);

  const RichText::Mark& MarkOf(int character) const { return rich.marks[rich.characters[character].mark]; }
  float SizeOf(const RichText::Mark& mark) const { return (mark.size > 0 ? mark.size : size) * mark.scale; }
  float WidthOf(int character) const { return widths[character] * SizeOf(MarkOf(character)); }
  int LineOf(int character) const;

 private:
  void Cut(float toScale);
  void ShapeRun(Typeface& own, size_t start, size_t end);
  void Measure(Line& line);
  void PlaceLines();
  void PlaceLetters();
  void PlaceDots();
  void PlaceExtras();  // pictures, and what stands under or through the text
  void AddLetter(Vec2 at, const Piece& piece, const RichText::Mark& mark, int layer);
};

}  // namespace engine
