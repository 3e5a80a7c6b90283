/*
 * Turns laid-out text into coloured quads and draws them through the batch. Painter::Draw takes
 * the scale from its matrix, CutFor keeps the quads at hand or has Cut make them anew, Pack mixes
 * in the tint, and DrawLetters sends them out. Cut throws away the packed colours, so Pack has to
 * follow it. Between frames the quads stay in the layout, in screen pixels at the scale they were
 * cut for.
 */
#include "engine/draw/PainterState.h"
#include "engine/draw/TextData.h"

namespace engine {
namespace {

enum { ShadowLayer, OutlineLayer, FillLayer };

}  // namespace

// Letters are drawn for their exact size on the screen and stand on whole pixels up and quarters across.
void TextLayout::Data::AddLetter(Vec2 at, const Piece& piece, const RichText::Mark& mark, int layer) {
  float grown = piece.size / style->size * scale;  // outline and shadow grow with the letters
  Typeface::Cut cut{piece.glyph, piece.size * scale};
  cut.bold = settings.bold || mark.bold;
  cut.italic = settings.italic || mark.italic;
  // The opacity of settings.color goes in here for all three layers, which is why the fill below
  // takes that colour with an opacity of 1.
  float alpha = mark.alpha * (settings.color ? settings.color->a : 1);
  if (layer != FillLayer) cut.outline = style->outline * grown;
  if (layer == ShadowLayer) {
    cut.blur = style->shadowBlur * grown;
    at += style->shadow * grown;
  }
  // Together with the next line this rounds to the nearest quarter and keeps shift at 0, 0.25, 0.5
  // or 0.75. An x of 10.8 gives whole 10 and shift 0.75; 10.9 gives whole 11 and shift 0, since
  // 10.9 + 0.125 passes 11.
  float whole = std::floor(at.x + 0.125f);
  cut.shift = std::floor((at.x - whole) * 4 + 0.5f) / 4;
  Letter letter = piece.face->Draw(cut);
  if (!letter.spot) return;

  float baseline = std::round(at.y);
  Quad quad{
      {Vec2{whole, baseline} + letter.low, letter.size}, letter.spot, RegionOf(*letter.spot), {}, {}, piece.character};
  if (layer == ShadowLayer) quad.top = quad.bottom = style->shadowColor;
  else if (layer == OutlineLayer) quad.top = quad.bottom = style->outlineColor;
  else if (mark.color) quad.top = quad.bottom = *mark.color;
  else if (settings.color) quad.top = quad.bottom = settings.color->WithAlpha(1);
  else {
    // The gradient runs from the top of the capitals to the baseline.
    float height = std::max(1.0f, piece.face->capitals * piece.size * scale);
    // With capitals 20 pixels high, a quad whose top is 10 above the baseline gets the colour
    // halfway there; what hangs below the baseline is clamped to style->bottom.
    quad.top = Lerp(style->bottom, style->top, Clamp01((quad.area.Top() - baseline) / height));
    quad.bottom = Lerp(style->bottom, style->top, Clamp01((quad.area.Bottom() - baseline) / height));
  }
  quad.top.a *= alpha;
  quad.bottom.a *= alpha;
  quads.push_back(std::move(quad));
}

void TextLayout::Data::Cut(float toScale) {
  scale = toScale;
  quads.clear();
  packedFor.reset();
  changed = false;
  bool outlined = style->outline > 0 && style->outlineColor.a > 0;
  // Layers are the outer loop so that all shadows lie below all outlines, and those below all
  // fills; otherwise a letter's outline could cover the letter before it.
  for (int layer : {ShadowLayer, OutlineLayer, FillLayer}) {
    if (layer == ShadowLayer && style->shadowColor.a <= 0) continue;
    if (layer == OutlineLayer && !outlined) continue;
    for (const Piece& piece : pieces)
      if (piece.face) AddLetter(piece.at * scale, piece, rich.marks[piece.mark], layer);
  }
  for (const Bar& bar : bars) {
    const auto& mark = rich.marks[bar.mark];
    Color color = mark.color.value_or(settings.color.value_or(style->bottom));
    color.a *= mark.alpha;
    float low = std::round(bar.area.Bottom() * scale), thick = std::max(1.0f, std::round(bar.area.size.y * scale));
    quads.push_back(
        {{{bar.area.Left() * scale, low}, {bar.area.size.x * scale, thick}}, nullptr, {}, color, color, bar.character});
  }
}

// While the scale moves, the letters at hand are stretched, and a text that changes meanwhile keeps to their size; once
// the scale rests they are drawn anew for it.
bool TextLayout::Data::CutFor(float wanted) {
  // Cut for 1 and now asked for 1.2, the quads stay and the result is false; asked for 1.2 once
  // more, nothing moves, so they are cut for it. A jump from 1 to 2 is too far to stretch and cuts
  // at once.
  bool moves = lastScale > 0 && wanted != lastScale, near = scale > 0 && wanted / scale < 1.6f && wanted / scale > 0.6f;
  float best = moves && near ? scale : wanted;
  auto same = [this](float other) { return std::abs(other / std::max(scale, 1e-6f) - 1) <= 1e-3f; };
  if (changed || !same(best)) Cut(best);
  lastScale = wanted;
  return same(wanted);
}

void TextLayout::Data::Pack(Color tint, bool additive) {
  if (packedFor == std::pair(tint, additive)) return;
  packedFor = {tint, additive};
  for (Quad& quad : quads) {
    quad.packedTop = Batch::Pack(quad.top * tint, additive);
    quad.packedBottom = quad.top == quad.bottom ? quad.packedTop : Batch::Pack(quad.bottom * tint, additive);
  }
}

void Painter::Draw(const TextLayout& text, Vec2 at, int characters) {
  auto& data = text.Inside();
  if ((data.pieces.empty() && data.bars.empty()) || !IsVisible({at + data.reach.min, data.reach.size})) return;
  float wanted = ScaleOf(matrix);
  if (!(wanted > 1e-3f)) return;
  bool fits = data.CutFor(wanted);
  state->settled &= fits;
  // Quads that fit are already in screen pixels, so without turn or uneven stretch they are only
  // moved, by whole pixels to stay sharp. Otherwise 1 / data.scale brings them back to units
  // first: cut for 2 and drawn at 2.4, they grow by 1.2.
  bool upright = matrix.b == 0 && matrix.c == 0 && matrix.a > 0 && std::abs(matrix.a - matrix.d) < 1e-4f * matrix.a;
  Vec2 origin = matrix(at);
  Matrix place = fits && upright ? Matrix::Move({std::round(origin.x), std::round(origin.y)})
                                 : matrix * Matrix::Move(at) * Matrix::Scale({1 / data.scale, 1 / data.scale});
  data.Pack(tint, effect.kind == Effect::Kind::Additive);
  state->DrawLetters(text, place, effect, characters);

  for (const auto& piece : data.pieces)
    if (piece.picture && piece.character < characters) {
      Vec2 size = piece.picture->Size();
      Draw(piece.picture, {at + piece.at, Vec2{size.x / std::max(size.y, 1.0f), 1} * piece.size});
    }
}

void Painter::State::DrawLetters(const TextLayout& text, const Matrix& place, const Effect& effect, int characters) {
  GLuint texture = 0;
  for (const auto& quad : text.Inside().quads) {
    if (quad.character >= characters) continue;
    // A bar has no spot and takes the texture in use, so that it doesn't split the batch; only a
    // bar that comes first needs any page.
    GLuint own = quad.spot ? quad.region.texture : texture ? texture : Atlas::Instance().AnyPage();
    if (own != texture) {
      if (texture) batch.Finish();
      texture = own;
      batch.Start(texture, ShadingOf(effect, quad.region));
    }
    TextureRegion region = quad.region;
    if (!quad.spot) region.low = region.high = Atlas::Instance().White(texture);
    Area a = quad.area;
    int first = batch.Corner(place(a.min), region.low, quad.packedBottom);
    batch.Corner(place({a.Right(), a.Bottom()}), {region.high.x, region.low.y}, quad.packedBottom);
    batch.Corner(place(a.Max()), region.high, quad.packedTop);
    batch.Corner(place({a.Left(), a.Top()}), {region.low.x, region.high.y}, quad.packedTop);
    batch.Triangle(first, first + 1, first + 2);
    batch.Triangle(first, first + 2, first + 3);
  }
  if (texture) batch.Finish();
}

}  // namespace engine
