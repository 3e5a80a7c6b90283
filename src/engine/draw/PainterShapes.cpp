#include <numeric>
#include <random>

#include "engine/draw/PainterState.h"
#include "engine/draw/PictureEffects.h"
#include "engine/draw/TextLayout.h"

namespace engine {

Brush::Brush(Batch& batch, const Matrix& matrix, Area area, const TextureRegion& region, const Corners& colors,
             Color tint, bool additive)
    : batch(batch), matrix(matrix), area(area), region(region), colors(colors), additive(additive) {
  const Corners& c = colors;
  // Compared before tinting, since one tint for all four can't make equal colours differ. Equal
  // ones are packed only once, below.
  even = c.bottomLeft == c.topLeft && c.topLeft == c.topRight && c.topRight == c.bottomRight;
  for (Color* color :
       {&this->colors.bottomLeft, &this->colors.topLeft, &this->colors.topRight, &this->colors.bottomRight})
    *color = *color * tint;
  packed = Batch::Pack(this->colors.bottomLeft, additive);
}

int Brush::Corner(Vec2 place, Vec2 on, float cover) {
  uint32_t color = packed;
  if (!even || cover != 1) {
    Vec2 t = (place - area.min) / area.size;
    // Corners of a fade or a shadow can lie outside the area; they take the colour of its nearest
    // edge.
    t = {Clamp01(t.x), Clamp01(t.y)};
    Color mixed =
        Lerp(Lerp(colors.bottomLeft, colors.bottomRight, t.x), Lerp(colors.topLeft, colors.topRight, t.x), t.y);
    color = Batch::Pack(mixed.WithAlpha(mixed.a * cover), additive);
  }
  return batch.Corner(matrix(place), on, color);
}

void Brush::Rectangle(Area part) {
  int first = Corner(part.min);
  Corner({part.Right(), part.Bottom()});
  Corner(part.Max());
  Corner({part.Left(), part.Top()});
  Quad(first, first + 1, first + 2, first + 3);
}

namespace {

// A smooth cloud, 0 to 1, evenly spread: places go one after another when a picture dissolves.
PicturePtr MakeNoise() {
  constexpr int side = 128;
  std::mt19937 random(7);
  std::vector<float> values(side * side);
  // Four grids, each finer and weaker than the last: values reach nearly 1/4 on the first and
  // nearly 1/32 on the last.
  for (int cells : {4, 8, 16, 32}) {
    std::vector<float> grid(static_cast<size_t>(cells * cells));
    for (float& value : grid) value = static_cast<float>(random() % 1000) / 1000 / static_cast<float>(cells);
    // Wraps round, so that opposite sides of the picture fit together.
    auto at = [&](int x, int y) { return grid[y % cells * cells + x % cells]; };
    for (int y = 0; y < side; y++)
      for (int x = 0; x < side; x++) {
        // With 4 cells, x = 40 gives u = 1.25: cell 1, a quarter of the way through.
        float u = static_cast<float>(x * cells) / side, v = static_cast<float>(y * cells) / side;
        int i = static_cast<int>(u), j = static_cast<int>(v);
        auto soft = [](float t) { return t * t * (3 - 2 * t); };
        float s = soft(u - static_cast<float>(i)), t = soft(v - static_cast<float>(j));
        values[y * side + x] += Lerp(Lerp(at(i, j), at(i + 1, j), s), Lerp(at(i, j + 1), at(i + 1, j + 1), s), t);
      }
  }
  // Each pixel gets its rank in place of its sum, which spreads the levels evenly: the one at
  // place 4096 of 16384 becomes 0.25, and a quarter of the picture lies below it.
  std::vector<size_t> ranks(values.size());
  std::iota(ranks.begin(), ranks.end(), 0);
  std::sort(ranks.begin(), ranks.end(), [&](size_t a, size_t b) { return values[a] < values[b]; });
  Bitmap bitmap(side, side);
  for (size_t i = 0; i < ranks.size(); i++) {
    float level = static_cast<float>(i) / static_cast<float>(ranks.size());
    bitmap.Set(static_cast<int>(ranks[i]) % side, static_cast<int>(ranks[i]) / side, {level, level, level, 1});
  }
  return Picture::FromBitmap("noise", std::move(bitmap));
}

// Around the middle from the origin: the corners passed on the way and the place where it ends.
void Slice(Brush& brush, Area area, const Filling& filling) {
  constexpr float quarter = std::numbers::pi_v<float> / 2;
  float start = filling.origin == Filling::Origin::Right  ? 0
                : filling.origin == Filling::Origin::Top  ? quarter
                : filling.origin == Filling::Origin::Left ? 2 * quarter
                                                          : 3 * quarter;
  // Angles grow against the clock because y points upwards, so clockwise counts down.
  float turn = filling.clockwise ? -1.0f : 1.0f, whole = filling.amount * 4 * quarter;
  // Dividing by the larger part puts the direction on a square, which is then stretched to the
  // area. So the diagonals end in the corners, whatever the area's proportions.
  auto onEdge = [&](float passed) {
    float angle = start + turn * passed;
    Vec2 way{std::cos(angle), std::sin(angle)};
    return brush.Corner(area.Center() + way / std::max(std::abs(way.x), std::abs(way.y)) * (area.size / 2));
  };
  int middle = brush.Corner(area.Center()), last = onEdge(0);
  // The first corner lies an eighth of a turn from the start, the others a quarter apart. Half a
  // filling clockwise from the top passes the upper and the lower right corner and ends at the
  // bottom: three triangles.
  for (float passed = quarter / 2; passed < whole; passed += quarter) {
    int next = onEdge(passed);
    brush.batch.Triangle(middle, last, next);
    last = next;
  }
  brush.batch.Triangle(middle, last, onEdge(whole));
}

}  // namespace

Shading Painter::State::ShadingOf(const Effect& effect, const TextureRegion& region) {
  switch (effect.kind) {
    case Effect::Kind::Grey:
    case Effect::Kind::Highlight:
      if (effect.amount <= 0) return {};
      return {effect.kind, effect.amount, effect.color};
    case Effect::Kind::Dissolve: {
      if (effect.amount <= 0) return {};
      // Made at the first dissolve that brings no noise of its own, then kept in the state.
      if (!effect.noise && !noise) noise = MakeNoise();
      const PicturePtr& cloud = effect.noise ? effect.noise : noise;
      return {effect.kind, effect.amount, effect.color, region, Ready(*cloud).region};
    }
    case Effect::Kind::Screen:
    case Effect::Kind::Multiply:
      return {effect.kind};
    // Additive goes into the packed colours instead; outline and blur are handled where Draw and
    // Fill look at the effect themselves.
    default:
      return {};
  }
}

Brush Painter::State::Solid(const Painter& painter, Area area, const Corners& colors) {
  // White is on every atlas page: the one in use serves, so that a plain rectangle never breaks the batch.
  Vec2 white = Atlas::Instance().White(batch.Texture());
  GLuint texture = batch.Texture();
  if (white.x < 0) {
    texture = Atlas::Instance().AnyPage();
    white = Atlas::Instance().White(texture);
  }
  // Both ends of the region are the same white spot, so the colour comes from the corners alone.
  TextureRegion region{texture, white, white};
  batch.Start(texture, ShadingOf(painter.effect, region));
  return Brush(batch, painter.matrix, area, region, colors, painter.tint,
               painter.effect.kind == Effect::Kind::Additive);
}

// What is drawn on a target is kept: it never goes without.
bool Painter::State::Arrives(const Painter& painter, const Picture& picture) {
  // TakeIn is asked last, so only a frame that reads beside gets that far. When it says no, the
  // frame counts as incomplete and the batch is muted.
  if (!painter.readsBeside || outers.size() > 1 || TakeIn(picture, room, preloads)) return true;
  complete = false;
  batch.muted = true;
  return false;
}

Picture::Data& Painter::State::Ready(const Picture& picture) {
  picture.Load();
  auto& data = picture.Inside();
  data.lastDrawn = now;
  // The picture in `whole` is marked as well, so that its rest doesn't run out while this one is
  // still being drawn.
  if (data.whole) data.whole->Inside().lastDrawn = now;
  return data;
}

std::optional<Brush> Painter::State::Use(Painter& painter, const PicturePtr& picture, Area area, const Corners& colors,
                                         bool whole) {
  // Tested before anything is loaded: a picture out of sight is neither read nor marked as drawn.
  if (!painter.IsVisible(area)) return {};
  if (!picture) return Solid(painter, area, colors);
  if (!Arrives(painter, *picture)) return {};
  auto& data = Ready(*picture);
  if (data.missing) {
    DrawStandIn(painter, *picture, area);
    return {};
  }
  TextureRegion region = data.region;
  Vec2 pixels = PixelsOf(painter.matrix, area);
  // Below 45 percent of its size in both directions, the picture is replaced by a variant for
  // these pixels: one of 256 by 256 drawn at 100 by 100, but not at 120 by 120. DrawSliced and
  // DrawTiled pass false for `whole`, because they reckon with the region in the picture's own
  // data.
  if (whole && pixels.x < data.pixels.x * 0.45f && pixels.y < data.pixels.y * 0.45f)
    region = PictureEffects::Instance().Find(data, Effect::Kind::Plain, {}, pixels, room).region;
  batch.Start(region.texture, ShadingOf(painter.effect, region));
  return Brush(batch, painter.matrix, area, region, colors, painter.tint,
               painter.effect.kind == Effect::Kind::Additive);
}

void Painter::State::DrawStandIn(Painter& painter, const Picture& picture, Area area) {
  auto& data = picture.Inside();
  // Set aside because the shapes below draw with the painter's effect; it is put back at the end.
  Effect effect = std::exchange(painter.effect, {});
  // At most a quarter of the shorter side: 2 for an area of 100 by 8.
  float edge = std::min({4.0f, area.size.x / 4, area.size.y / 4});
  painter.FillRounded(area, edge * 2, Color{0.35f, 0.2f, 0.5f, 0.8f});
  painter.FrameRounded(area, edge * 2, edge / 2, Color{1, 0.5f, 0.9f, 1});
  Vec2 room = area.size - Vec2{edge, edge} * 2;
  if (room.x > 20 && room.y > 8) {
    if (!data.label) data.label = std::make_shared<TextLayout>();
    TextSettings settings{.style = "small",
                          .minSize = 6,
                          .maxSize = 16,
                          .align = TextAlign::Center,
                          .anchor = TextAnchor::Middle,
                          .overflow = TextOverflow::Cut,
                          .rich = false};
    data.label->Set(data.name, settings, room);
    painter.Draw(*data.label, area.min + Vec2{edge, edge});
  }
  painter.effect = effect;
}

// ---- plain shapes

void Painter::Fill(Area area, const Corners& colors) {
  if (!IsVisible(area)) return;
  if (effect.kind == Effect::Kind::Blur) return state->Soften(*this, area, colors);
  Brush brush = state->Solid(*this, area, colors);
  brush.Rectangle(area);
  state->batch.Finish();
}

void Rim::Set(Area area, const Radii& radii, float pixelsPerUnit) {
  points.clear();
  float most = std::min(area.size.x, area.size.y) / 2;
  auto corner = [&](Vec2 place, Vec2 outwards, float radius, float start) {
    radius = std::clamp(radius, 0.0f, most);
    Vec2 center = place - outwards * radius;
    if (radius <= 0) {
      points.push_back({center, outwards, outwards, 0});
      return;
    }
    // A radius of 16 pixels gives 6 steps. Both ends of the quarter circle are included, so the
    // straight sides arise between the last point of one corner and the first of the next.
    int steps = std::clamp(static_cast<int>(std::sqrt(radius * pixelsPerUnit) * 1.6f), 2, 32);
    for (int i = 0; i <= steps; i++) {
      float angle =
          (start + 90.0f * static_cast<float>(i) / static_cast<float>(steps)) * std::numbers::pi_v<float> / 180;
      points.push_back({center, {std::cos(angle), std::sin(angle)}, outwards, radius});
    }
  };
  // Counterclockwise, each corner starting at the angle where the one before stopped. Band and
  // Inside join neighbours in this order, so it can't be changed for one corner alone.
  corner(area.Max(), {1, 1}, radii.topRight, 0);
  corner({area.Left(), area.Top()}, {-1, 1}, radii.topLeft, 90);
  corner(area.min, {-1, -1}, radii.bottomLeft, 180);
  corner({area.Right(), area.Bottom()}, {1, -1}, radii.bottomRight, 270);
}

namespace {

// A band between two distances from the rim, each with how much it covers.
void Band(Brush& brush, const Rim& rim, float from, float fromCover, float to, float toCover) {
  int count = static_cast<int>(rim.points.size());
  int first = 0;
  for (int i = 0; i < count; i++) {
    const auto& point = rim.points[i];
    int inner = brush.Corner(point.At(from), fromCover);
    brush.Corner(point.At(to), toCover);
    if (i == 0) first = inner;
  }
  for (int i = 0; i < count; i++) {
    // Each point of the rim has two corners: if `first` is 10, point 3 has 16 and 17. The
    // remainder joins the last point to the first.
    int here = first + 2 * i, next = first + 2 * ((i + 1) % count);
    brush.Quad(here, here + 1, next + 1, next);
  }
}

void Inside(Brush& brush, const Rim& rim, float distance, Vec2 center) {
  // A fan around the center covers the shape without overlap, since the rim bends inwards nowhere.
  int middle = brush.Corner(center), count = static_cast<int>(rim.points.size());
  for (const auto& point : rim.points) brush.Corner(point.At(distance));
  for (int i = 0; i < count; i++) brush.batch.Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % count);
}

// Half a pixel on both sides of the edge fades, which makes it smooth at any angle.
void Rounded(Brush& brush, const Rim& rim, Vec2 center, float pixel) {
  // Negative distances lie inside. The full part stops half a pixel early, and the band carries on
  // from there down to nothing.
  Inside(brush, rim, -pixel / 2, center);
  Band(brush, rim, -pixel / 2, 1, pixel / 2, 0);
}

}  // namespace

void Painter::FillRounded(Area area, const Radii& radii, const Corners& colors) {
  if (!IsVisible(area)) return;
  float scale = std::max(ScaleOf(matrix), 1e-4f);
  state->rim.Set(area, radii, scale);
  Brush brush = state->Solid(*this, area, colors);
  Rounded(brush, state->rim, area.Center(), 1 / scale);
  state->batch.Finish();
}

void Painter::FrameRounded(Area area, const Radii& radii, float width, const Corners& colors) {
  if (!IsVisible(area)) return;
  float scale = std::max(ScaleOf(matrix), 1e-4f), pixel = 1 / scale;
  state->rim.Set(area, radii, scale);
  Brush brush = state->Solid(*this, area, colors);
  // From outside inwards: with a width of 4 and a pixel of 1, the bands run from 0.5 to -0.5, on
  // to -3.5 and on to -4.5. Neighbouring bands meet with the same cover, so no seam shows.
  Band(brush, state->rim, pixel / 2, 0, -pixel / 2, 1);
  Band(brush, state->rim, -pixel / 2, 1, pixel / 2 - width, 1);
  Band(brush, state->rim, pixel / 2 - width, 1, -pixel / 2 - width, 0);
  state->batch.Finish();
}

void Painter::Shadow(Area area, float radius, float blur, Color color) {
  // The blur reaches this far outwards, so the shadow can show when the area itself doesn't.
  Area all{area.min - Vec2{blur, blur}, area.size + Vec2{blur, blur} * 2};
  if (!IsVisible(all)) return;
  state->rim.Set(area, radius + blur / 2, std::max(ScaleOf(matrix), 1e-4f));
  Brush brush = state->Solid(*this, area, color);
  constexpr int steps = 8;
  // No deeper than half the shorter side, or the rings would cross in the middle.
  float inner = -std::min(blur, std::min(area.size.x, area.size.y) / 2);
  // Falls smoothly from 1 to 0. With a blur of 16 on a large area, the eight bands are 4 wide
  // each, and at the area's edge the cover is one half.
  auto cover = [](float t) { return 1 - t * t * (3 - 2 * t); };
  Inside(brush, state->rim, inner, area.Center());
  for (int i = 0; i < steps; i++) {
    float from = static_cast<float>(i) / steps, to = static_cast<float>(i + 1) / steps;
    Band(brush, state->rim, Lerp(inner, blur, from), cover(from), Lerp(inner, blur, to), cover(to));
  }
  state->batch.Finish();
}

// ---- pictures

void Painter::Draw(const PicturePtr& picture, Area area, const Corners& colors) {
  bool outlined = effect.kind == Effect::Kind::Outline;
  if ((outlined || effect.kind == Effect::Kind::Blur) && picture && (effect.radius.x > 0 || effect.radius.y > 0)) {
    if (!IsVisible({area.min - effect.radius, area.size + effect.radius * 2}) || !state->Arrives(*this, *picture))
      return;
    if (auto& data = state->Ready(*picture); !data.missing) {
      Vec2 pixels = PixelsOf(matrix, area);
      // The radius is turned into pixels: 3 units on an area 100 wide that takes 200 pixels become
      // 6.
      const Variant& variant =
          PictureEffects::Instance().Find(data, effect.kind, effect.radius * pixels / area.size, pixels, state->room);
      Area grown = Grown(area, variant.margin);
      state->batch.Start(variant.region.texture);
      Brush brush(state->batch, matrix, grown, variant.region, outlined ? Corners(effect.color) : colors, tint, false);
      brush.Rectangle(grown);
      state->batch.Finish();
      // A blurred picture is done; an outlined one is now drawn over its outline.
      if (!outlined) return;
    }
  }
  auto brush = state->Use(*this, picture, area, colors, true);
  if (!brush) return;
  brush->Rectangle(area);
  state->batch.Finish();
}

void Painter::DrawRounded(const PicturePtr& picture, Area area, const Radii& radii, const Corners& colors) {
  auto brush = state->Use(*this, picture, area, colors, true);
  if (!brush) return;
  float scale = std::max(ScaleOf(matrix), 1e-4f);
  state->rim.Set(area, radii, scale);
  Rounded(*brush, state->rim, area.Center(), 1 / scale);
  state->batch.Finish();
}

void Painter::DrawSliced(const PicturePtr& picture, Area area, const Corners& colors, float scale, bool middle) {
  if (!picture) return Fill(area, colors);
  auto brush = state->Use(*this, picture, area, colors, false);
  if (!brush) return;
  Insets border = picture->Border();
  Vec2 size = picture->Size();
  const TextureRegion& region = picture->Inside().region;
  // Borders that don't fit shrink together, so that round corners stay round.
  Vec2 fit = area.size / Vec2{std::max(border.left + border.right, 0.01f), std::max(border.top + border.bottom, 0.01f)};
  // Borders of 20 and 20 on an area 30 wide give a fit.x of 0.75: at a scale of 1 each becomes 15,
  // and the upper and lower ones shrink at least as much.
  float shrunk = std::min({scale, fit.x, fit.y});
  std::array<float, 4> xs{area.Left(), area.Left() + border.left * shrunk, area.Right() - border.right * shrunk,
                          area.Right()};
  std::array<float, 4> ys{area.Bottom(), area.Bottom() + border.bottom * shrunk, area.Top() - border.top * shrunk,
                          area.Top()};
  // Shares of the picture's size, which `shrunk` doesn't touch: a border of 20 on a picture 100
  // wide ends at 0.2, however wide it is drawn.
  std::array<float, 4> us{0, border.left / size.x, 1 - border.right / size.x, 1};
  std::array<float, 4> vs{0, border.bottom / size.y, 1 - border.top / size.y, 1};
  for (size_t y = 0; y < 4; y++)
    for (size_t x = 0; x < 4; x++) brush->Corner({xs[x], ys[y]}, region.At({us[x], vs[y]}));
  for (int y = 0; y < 3; y++)
    for (int x = 0; x < 3; x++) {
      if (!middle && x == 1 && y == 1) continue;
      // The corners count from 0 in rows of four, so these sixteen have to be the first since the
      // batch was started. The middle field of the top row is 9, 10, 14, 13.
      int at = y * 4 + x;
      brush->Quad(at, at + 1, at + 5, at + 4);
    }
  state->batch.Finish();
}

void Painter::DrawTiled(const PicturePtr& picture, Area area, const Corners& colors, float scale) {
  if (!picture) return Fill(area, colors);
  auto brush = state->Use(*this, picture, area, colors, false);
  if (!brush) return;
  Vec2 tile = picture->Size() * scale;
  // Tiny tiles are stretched, so that about 256 at most stand side by side. This bounds the number
  // of corners and keeps a tile without size from looping for ever.
  tile = {std::max(tile.x, area.size.x / 256), std::max(tile.y, area.size.y / 256)};
  const TextureRegion& region = picture->Inside().region;
  for (float y = 0; y < area.size.y; y += tile.y)
    for (float x = 0; x < area.size.x; x += tile.x) {
      // The last tile is cut: on an area 100 wide, tiles of 30 leave one that starts at 90, is 10
      // wide and shows a third of the picture.
      Vec2 low = area.min + Vec2{x, y}, size{std::min(tile.x, area.size.x - x), std::min(tile.y, area.size.y - y)};
      Vec2 part = size / tile, high = low + size;
      brush->Quad(brush->Corner(low, region.At({})), brush->Corner({high.x, low.y}, region.At({part.x, 0})),
                  brush->Corner(high, region.At(part)), brush->Corner({low.x, high.y}, region.At({0, part.y})));
    }
  state->batch.Finish();
}

void Painter::DrawFilled(const PicturePtr& picture, Area area, const Filling& filling, const Corners& colors) {
  float amount = Clamp01(filling.amount);
  if (amount <= 0) return;
  auto brush = state->Use(*this, picture, area, colors, true);
  if (!brush) return;
  Area part = area;
  if (filling.way == Filling::Way::Horizontal) {
    // The brush keeps the whole area, so a gradient is uncovered and not squeezed. A quarter of an
    // area 200 wide is 50; from the right it starts 150 in.
    part.size.x *= amount;
    if (filling.origin == Filling::Origin::Right) part.min.x = area.Right() - part.size.x;
  } else if (filling.way == Filling::Way::Vertical) {
    part.size.y *= amount;
    if (filling.origin == Filling::Origin::Top) part.min.y = area.Top() - part.size.y;
  }
  // A full circle is simply the rectangle. Slice reads the amount as given, which between 0 and 1
  // equals the clamped one.
  if (filling.way == Filling::Way::Radial && amount < 1) Slice(*brush, area, filling);
  else brush->Rectangle(part);
  state->batch.Finish();
}

void Painter::DrawMesh(const PicturePtr& picture, std::span<const MeshPoint> points,
                       std::span<const uint16_t> triangles) {
  if (points.empty() || (picture && picture->IsMissing())) return;
  TextureRegion region;
  if (picture) {
    if (!state->Arrives(*this, *picture)) return;
    region = state->Ready(*picture).region;
    state->batch.Start(region.texture, state->ShadingOf(effect, region));
  } else {
    // Needed only to start the batch on a texture with white; the brush is dropped, as the points
    // bring their own colours.
    state->Solid(*this, {}, {});
    region.low = region.high = Atlas::Instance().White(state->batch.Texture());
  }
  for (const MeshPoint& point : points)
    state->batch.Corner(matrix(point.at), region.At(point.on),
                        Batch::Pack(point.color * tint, effect.kind == Effect::Kind::Additive));
  // Seven indices make two triangles, and the one left over is passed over. So is a triangle that
  // names a point beyond the list.
  for (size_t i = 0; i + 2 < triangles.size(); i += 3)
    if (std::max({triangles[i], triangles[i + 1], triangles[i + 2]}) < points.size())
      state->batch.Triangle(triangles[i], triangles[i + 1], triangles[i + 2]);
  state->batch.Finish();
}

}  // namespace engine
