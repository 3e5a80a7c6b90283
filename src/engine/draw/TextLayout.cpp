#include "engine/draw/TextLayout.h"

#include <limits>

#include "engine/draw/TextData.h"

namespace engine {

TextLayout::TextLayout() : data(std::make_unique<Data>()) {}
TextLayout::TextLayout(std::string_view text, const TextSettings& settings, Vec2 box) : TextLayout() {
  Set(text, settings, box);
}
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;
TextLayout::~TextLayout() = default;

void TextLayout::Set(std::string_view text, const TextSettings& settings, Vec2 box) {
  if (data->known && box == data->box && text == data->text && settings == data->settings) return;
  bool sameText = data->known && text == data->text && settings == data->settings;
  data->box = box;
  if (!sameText) {
    data->text = text;
    data->settings = settings;
    data->Shape();
  }
  data->known = true;
  data->Fit();
  data->Balance();
  data->Trim();
  data->Place();
  data->changed = true;
}

Vec2 TextLayout::Measure(std::string_view text, const TextSettings& settings, float width) {
  static auto& scratch = *new TextLayout();
  TextSettings open = settings;
  open.overflow = TextOverflow::Show;
  open.maxSize = 0;
  open.wrap = width > 0;
  scratch.Set(text, open, {width, 0});
  return scratch.Size();
}

Vec2 TextLayout::Size() const { return data->taken; }
float TextLayout::FontSize() const { return data->size; }
int TextLayout::Characters() const { return static_cast<int>(data->rich.characters.size()); }
int TextLayout::Lines() const { return static_cast<int>(data->lines.size()); }
bool TextLayout::IsCut() const { return data->shown < Characters(); }

std::string_view TextLayout::LinkAt(Vec2 place) const {
  for (const auto& line : data->lines) {
    if (place.y > line.baseline + line.ascent || place.y < line.baseline - line.descent) continue;
    for (int i = line.first; i < std::min(line.end, data->shown); i++) {
      float left = data->lefts[i];
      int link = data->MarkOf(i).link;
      if (link >= 0 && place.x >= left && place.x < left + data->WidthOf(i)) return data->rich.links[link];
    }
  }
  return {};
}

Area TextLayout::CaretAt(int character) const {
  if (data->lines.empty()) return {};
  character = std::clamp(character, 0, Characters());
  const auto& line = data->lines[data->LineOf(character)];
  float left = line.left;
  if (character > line.first) left = data->lefts[static_cast<size_t>(character) - 1] + data->WidthOf(character - 1);
  return {{left, line.baseline - line.descent}, {0, line.ascent + line.descent}};
}

int TextLayout::CharacterAt(Vec2 place) const {
  if (data->lines.empty()) return 0;
  size_t at = 0;
  while (at + 1 < data->lines.size() && place.y < data->lines[at].baseline - data->lines[at].descent) at++;
  const auto& line = data->lines[at];
  int end = line.end;
  if (at + 1 < data->lines.size() && end > line.first) end--;  // before the blank or break that ends the line
  for (int i = line.first; i < end; i++)
    if (place.x < data->lefts[i] + data->WidthOf(i) / 2) return i;
  return end;
}

// ---- letters and their widths

void TextLayout::Data::Shape() {
  style = &TextStyle::Find(settings.style);
  face = &Typeface::Open(style->file);
  rich = RichText::Read(text, settings.rich, settings.sprites);
  auto& characters = rich.characters;
  glyphs.clear();
  glyphFaces.clear();
  widths.assign(characters.size(), 0);

  auto isLetter = [&](size_t i) {
    return !characters[i].picture && characters[i].space < 0 && characters[i].code != '\n';
  };
  auto sizeAt = [&](size_t i) {
    return std::pair(MarkOf(static_cast<int>(i)).size, MarkOf(static_cast<int>(i)).scale);
  };
  for (size_t start = 0, end; start < characters.size(); start = end) {
    end = start + 1;
    const auto& one = characters[start];
    if (!isLetter(start)) {
      if (one.picture) widths[start] = one.picture->Size().x / std::max(one.picture->Size().y, 1.0f) * 1.1f;
      else if (one.space >= 0) widths[start] = one.space;
      continue;
    }
    // Letters of one typeface and size are shaped together, whatever their colours, so that they keep their kerning.
    Typeface& own = Typeface::For(one.code, *face);
    while (end < characters.size() && isLetter(end) && sizeAt(end) == sizeAt(start) &&
           &Typeface::For(characters[end].code, *face) == &own)
      end++;
    ShapeRun(own, start, end);
  }
}

void TextLayout::Data::ShapeRun(Typeface& own, size_t start, size_t end) {
  std::u32string run;
  for (size_t i = start; i < end; i++) run.push_back(rich.characters[i].code == '\t' ? U' ' : rich.characters[i].code);
  size_t firstGlyph = glyphs.size();
  own.Shape(run, static_cast<int>(start), glyphs);
  glyphFaces.resize(glyphs.size(), &own);

  float spacing = style->letterSpacing + settings.letterSpacing;
  for (size_t i = firstGlyph; i < glyphs.size(); i++) {
    auto& glyph = glyphs[i];
    char32_t code = rich.characters[glyph.character].code;
    float fixed = MarkOf(glyph.character).mono;
    if (fixed <= 0 && style->tabular && code >= '0' && code <= '9') fixed = own.figure;
    if (fixed > 0) {
      glyph.offset.x += (fixed - glyph.advance) / 2;
      glyph.advance = fixed;
    }
    glyph.advance += spacing;
    widths[glyph.character] += glyph.advance;
  }
}

// ---- lines

int TextLayout::Data::LineOf(int character) const {
  size_t at = 0;
  while (at + 1 < lines.size() && character >= lines[at + 1].first) at++;
  return static_cast<int>(at);
}

void TextLayout::Data::Measure(Line& line) {
  line.width = line.ascent = line.descent = line.height = line.capitals = 0;
  int last = line.end;
  while (last > line.first && (rich.characters[static_cast<size_t>(last) - 1].code == ' ' ||
                               rich.characters[static_cast<size_t>(last) - 1].code == '\n'))
    last--;
  for (int i = line.first; i < last; i++) line.width += WidthOf(i);
  auto take = [&](float letters) {
    line.ascent = std::max(line.ascent, face->ascent * letters);
    line.descent = std::max(line.descent, face->descent * letters);
    line.capitals = std::max(line.capitals, face->capitals * letters);
  };
  for (int i = line.first; i < std::max(last, std::min(line.end, line.first + 1)); i++) take(SizeOf(MarkOf(i)));
  if (line.first == line.end) take(size);
  line.height = (line.ascent + line.descent + face->gap * size) * style->lineSpacing * settings.lineSpacing;
}

void TextLayout::Data::Break(float atSize, float most) {
  size = atSize;
  lines.clear();
  broken = false;
  int count = static_cast<int>(rich.characters.size());
  float limit = settings.wrap && box.x > 0 ? most + 0.01f : std::numeric_limits<float>::infinity();
  Line line;
  float width = 0;
  int chance = -1;  // the last place where the line may end
  auto finish = [&](int end) {
    line.end = end;
    Measure(line);
    lines.push_back(line);
    line.first = end;
    width = 0;
    chance = -1;
  };
  for (int i = 0; i < count; i++) {
    char32_t code = rich.characters[i].code;
    if (code == '\n') {
      finish(i + 1);
      continue;
    }
    width += WidthOf(i);
    if (width > limit && code != ' ' && i > line.first) {
      broken |= chance <= line.first;
      finish(chance > line.first ? chance : i);
      for (int j = line.first; j <= i; j++) width += WidthOf(j);
    }
    auto isDash = [](char32_t one) { return one == U'\u2013' || one == U'\u2014'; };
    if (code == ' ' && i + 1 < count && isDash(rich.characters[i + 1].code)) continue;  // no line begins with a dash
    if (code == ' ' || code == '-' || isDash(code) || code == U'\u200B') chance = i + 1;
  }
  finish(count);
}

void TextLayout::Data::Fit() {
  float own = settings.size > 0 ? settings.size : style->size;
  if (settings.maxSize <= 0) return Break(own);
  // The largest size that fits, in steps of half a unit.
  auto fits = [&] {
    float height = 0, width = 0;
    for (const Line& line : lines) height += line.height, width = std::max(width, line.width);
    return !broken && (box.x <= 0 || width <= box.x + 0.01f) && (box.y <= 0 || height <= box.y + 0.01f);
  };
  float least = settings.minSize > 0 ? std::min(settings.minSize, settings.maxSize) : std::min(6.0f, settings.maxSize);
  int low = 0, high = static_cast<int>((settings.maxSize - least) * 2);
  Break(settings.maxSize);
  if (fits()) return;
  while (low < high) {
    int middle = (low + high + 1) / 2;
    Break(least + static_cast<float>(middle) / 2);
    if (fits()) low = middle;
    else high = middle - 1;
  }
  Break(least + static_cast<float>(low) / 2);
}

// A word alone in the last of some centred lines looks lost: then they get as alike as they can without being more.
void TextLayout::Data::Balance() {
  constexpr size_t most = 5;  // more of them are a column to read
  if (settings.align != TextAlign::Center || lines.size() < 2 || lines.size() > most || broken) return;
  float widest = 0;
  for (const Line& line : lines) widest = std::max(widest, line.width);
  auto isBreak = [](const RichText::Character& one) { return one.code == '\n'; };
  if (lines.back().width > widest / 2 || std::ranges::any_of(rich.characters, isBreak)) return;
  const size_t count = lines.size();
  for (float least = widest / 2; widest - least > 1;) {
    const float middle = (least + widest) / 2;
    if (middle <= least || middle >= widest) break;  // so wide that the next number is further off
    Break(size, middle);
    (lines.size() > count || broken ? least : widest) = middle;
  }
  Break(size, widest);
}

// Leaves out what doesn't fit, with dots in its place if they are wanted.
void TextLayout::Data::Trim() {
  shown = static_cast<int>(rich.characters.size());
  dots = false;
  if (settings.overflow == TextOverflow::Show || lines.empty()) return;
  size_t kept = 1;
  for (float height = lines[0].height; kept < lines.size(); kept++)
    if ((height += lines[kept].height) > box.y + 0.01f && box.y > 0) break;
  bool less = kept < lines.size();
  lines.resize(kept);
  Line& last = lines.back();
  bool wide = box.x > 0 && last.width > box.x + 0.01f;
  if (!less && !wide) return;
  dots = settings.overflow == TextOverflow::Ellipsis;
  float room = box.x > 0 ? box.x : std::numeric_limits<float>::infinity();
  if (dots) {
    std::vector<Typeface::Glyph> glyph;
    Typeface::For(U'…', *face).Shape(U"…", 0, glyph);
    room -= (glyph.empty() ? 0 : glyph[0].advance) * size;
  }
  float width = 0;
  int end = last.first;
  while (end < last.end && width + WidthOf(end) <= room && rich.characters[end].code != '\n') width += WidthOf(end++);
  while (dots && end > last.first && rich.characters[static_cast<size_t>(end) - 1].code == ' ') end--;
  shown = last.end = end;
  Measure(last);
  if (dots) last.width += box.x > 0 ? box.x - room : 0;
}

void TextLayout::Data::Place() {
  taken = {};
  for (const Line& line : lines) taken = {std::max(taken.x, line.width), taken.y + line.height};
  pieces.clear();
  bars.clear();
  lefts.assign(rich.characters.size(), 0);
  if (lines.empty()) return;
  PlaceLines();
  PlaceLetters();
  if (dots) PlaceDots();
  PlaceExtras();
}

void TextLayout::Data::PlaceLines() {
  float y = settings.anchor == TextAnchor::Bottom ? taken.y : box.y;
  for (Line& line : lines) {
    line.baseline = y - line.ascent - (line.height - line.ascent - line.descent) / 2;
    y -= line.height;
  }
  if (settings.anchor == TextAnchor::Middle) {  // by the capitals: that is what the eye takes for the middle
    float middle = (lines.front().baseline + lines.front().capitals + lines.back().baseline) / 2;
    for (Line& line : lines) line.baseline += box.y / 2 - middle;
  }
  for (Line& line : lines) {
    float spare = box.x - line.width;
    line.left = settings.align == TextAlign::Left ? 0 : settings.align == TextAlign::Center ? spare / 2 : spare;
    float x = line.left;
    for (int i = line.first; i < line.end; i++) {
      lefts[i] = x;
      x += WidthOf(i);
    }
  }

  float largest = size, left = lines.front().left;
  for (const Line& line : lines) {
    largest = std::max(largest, line.ascent + line.descent);
    left = std::min(left, line.left);
  }
  Vec2 low{left, lines.back().baseline - lines.back().descent},
      high{left + taken.x, lines.front().baseline + lines.front().ascent};
  reach = {low - Vec2{largest, largest} / 2, high - low + Vec2{largest, largest}};
}

void TextLayout::Data::PlaceLetters() {
  // Glyphs come in the order of their characters.
  size_t line = 0;
  int character = -1;
  float pen = 0;
  for (size_t i = 0; i < glyphs.size(); i++) {
    const auto& glyph = glyphs[i];
    if (glyph.character >= shown) break;
    while (line + 1 < lines.size() && glyph.character >= lines[line].end) line++;
    if (glyph.character != character) {
      character = glyph.character;
      pen = lefts[character];
    }
    const auto& mark = MarkOf(character);
    float letters = SizeOf(mark);
    Vec2 at{pen + glyph.offset.x * letters, lines[line].baseline + (glyph.offset.y + mark.rise) * letters};
    pieces.push_back({glyphFaces[i], glyph.id, {}, character, rich.characters[character].mark, at, letters});
    pen += glyph.advance * letters;
  }
}

void TextLayout::Data::PlaceDots() {
  std::vector<Typeface::Glyph> glyph;
  Typeface& own = Typeface::For(U'…', *face);
  own.Shape(U"…", 0, glyph);
  if (glyph.empty()) return;
  const Line& last = lines.back();
  float x = shown > last.first ? lefts[static_cast<size_t>(shown) - 1] + WidthOf(shown - 1) : last.left;
  int before = std::max(0, shown - 1);
  pieces.push_back({&own, glyph[0].id, {}, before, rich.characters[before].mark, {x, last.baseline}, size});
}

void TextLayout::Data::PlaceExtras() {
  for (const Line& line : lines)
    for (int i = line.first; i < std::min(line.end, shown); i++) {
      const auto& one = rich.characters[i];
      const auto& mark = MarkOf(i);
      float letters = SizeOf(mark), left = lefts[i];
      if (one.picture)
        pieces.push_back({nullptr,
                          0,
                          one.picture,
                          i,
                          one.mark,
                          {left + letters * 0.05f, line.baseline + (mark.rise - 0.14f) * letters},
                          letters});
      auto bar = [&](float middle) {
        bars.push_back({{{left, line.baseline + (mark.rise + middle - face->line / 2) * letters},
                         {WidthOf(i), face->line * letters}},
                        i,
                        one.mark});
      };
      if (one.code == '\n' || (one.code == ' ' && i + 1 == line.end)) continue;  // no line below nothing
      if (mark.underline) bar(face->underline);
      if (mark.strike) bar(face->capitals * 0.42f);
    }
}

}  // namespace engine
