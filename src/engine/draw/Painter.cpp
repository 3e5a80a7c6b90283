#include "engine/draw/Painter.h"

#include "engine/base/Log.h"
#include "engine/draw/PainterState.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Target.h"

namespace engine {

Area BoundsOf(const Matrix& matrix, Area area) {
  Vec2 a = matrix(area.min), b = matrix({area.Right(), area.Bottom()}), c = matrix(area.Max()), d = matrix({area.Left(), area.Top()});
  Vec2 low{std::min({a.x, b.x, c.x, d.x}), std::min({a.y, b.y, c.y, d.y})};
  Vec2 high{std::max({a.x, b.x, c.x, d.x}), std::max({a.y, b.y, c.y, d.y})};
  return {low, high - low};
}

Painter::Painter() : state(std::make_unique<State>()) {}
Painter::~Painter() = default;

void Painter::Begin(Screen& screen, std::optional<Color> clear) {
  state->Begin(*this, {Device::Get().screenBuffer, {}, screen.Size()}, clear);
}

void Painter::Begin(Target& target, std::optional<Color> clear) {
  state->Begin(*this, {target.Buffer(), {}, target.Size()}, clear);
}

void Painter::State::Begin(Painter& painter, Surface surface, std::optional<Color> clear) {
  if (outers.empty()) batch.calls = 0;
  outers.push_back({painter.matrix, painter.tint, painter.effect, clips.size(), surfaces.size()});
  surfaces.push_back(surface);
  clips.push_back({{}, surface.size});
  painter.matrix = {}, painter.tint = {}, painter.effect = {};
  Aim();
  if (!clear) return;
  glBindFramebuffer(GL_FRAMEBUFFER, surface.buffer);
  glClearColor(clear->r * clear->a, clear->g * clear->a, clear->b * clear->a, clear->a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Painter::End() {
  if (state->outers.empty()) return;
  auto outer = state->outers.back();
  state->outers.pop_back();
  if (state->surfaces.size() != outer.surfaces + 1 || state->clips.size() != outer.clips + 1)
    LogError("A clip, mask or layer was pushed and not popped");
  while (!state->layers.empty() && state->surfaces.size() > outer.surfaces + 1) PopLayer();
  matrix = outer.matrix, tint = outer.tint, effect = outer.effect;
  state->clips.resize(outer.clips);
  state->batch.Flush();
  state->surfaces.resize(outer.surfaces);
  if (!state->surfaces.empty()) state->Aim();
}

void Painter::State::Aim() {
  const Surface& surface = surfaces.back();
  batch.Aim(surface.buffer, surface.origin, surface.size);
  batch.clip = clips.back();
}

int Painter::Calls() const { return state->batch.calls; }

// ---- clips

void Painter::State::Clip(Area area) {
  clips.push_back(area);
  batch.clip = area;
}

void Painter::PushClip(Area area) { state->Clip(state->clips.back().Intersection(BoundsOf(matrix, area))); }

void Painter::PushClip() {
  const auto& surface = state->surfaces.back();
  state->Clip({surface.origin, surface.size});
}

void Painter::PopClip() {
  if (state->clips.size() <= state->outers.back().clips + 1) return LogError("A clip was popped that nobody pushed");
  state->clips.pop_back();
  state->batch.clip = state->clips.back();
}

bool Painter::IsVisible(Area area) const {
  return !state->clips.empty() && BoundsOf(matrix, area).Overlaps(state->clips.back());
}

// ---- layers and masks

int Painter::State::TakeScratch(Vec2 size) {
  int best = -1;
  for (size_t i = 0; i < pool.size(); i++) {
    const auto& scratch = pool[i];
    bool fits = !scratch.used && scratch.texture->width >= size.x && scratch.texture->height >= size.y;
    if (fits && (best < 0 || scratch.texture->width * scratch.texture->height <
                                 pool[static_cast<size_t>(best)].texture->width * pool[static_cast<size_t>(best)].texture->height))
      best = static_cast<int>(i);
  }
  if (best < 0) {
    auto rounded = [](float length) { return (static_cast<int>(length) + 127) / 128 * 128; };
    auto& scratch = pool.emplace_back();
    scratch.texture = std::make_unique<Texture>(rounded(size.x), rounded(size.y));
    scratch.buffer = MakeBuffer(*scratch.texture);
    best = static_cast<int>(pool.size()) - 1;
  }
  pool[static_cast<size_t>(best)].used = true;
  return best;
}

void Painter::State::PushLayer(Layer layer, Area area) {
  Area box = clips.back().Intersection(area);
  Vec2 low{std::floor(box.Left()), std::floor(box.Bottom())};
  Vec2 high{std::ceil(box.Right()), std::ceil(box.Top())};
  if (box.size.x <= 0 || box.size.y <= 0) high = low;
  layer.area = {low, high - low};
  clips.push_back(box);
  if (high == low) {
    surfaces.push_back(surfaces.back());
    layers.push_back(layer);
    batch.clip = {low, {}};
    clips.back() = batch.clip;
    return;
  }
  layer.scratch = TakeScratch(layer.area.size);
  const Scratch& scratch = pool[static_cast<size_t>(layer.scratch)];
  surfaces.push_back({scratch.buffer, low, {static_cast<float>(scratch.texture->width), static_cast<float>(scratch.texture->height)}});
  layers.push_back(layer);
  Aim();
  glBindFramebuffer(GL_FRAMEBUFFER, scratch.buffer);
  glEnable(GL_SCISSOR_TEST);
  glScissor(0, 0, static_cast<int>(layer.area.size.x), static_cast<int>(layer.area.size.y));
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
}

void Painter::PushLayer(Area area) { state->PushLayer({}, BoundsOf(matrix, area)); }

void Painter::PopLayer(Color color, const Effect& how) {
  if (state->layers.empty() || state->surfaces.size() <= state->outers.back().surfaces + 1)
    return LogError("A layer was popped that nobody pushed");
  auto layer = state->layers.back();
  state->layers.pop_back();
  if (layer.mask) state->Mask(layer);
  state->batch.Flush();
  state->surfaces.pop_back();
  state->clips.pop_back();
  state->Aim();
  if (layer.scratch < 0) return;
  auto& scratch = state->pool[static_cast<size_t>(layer.scratch)];
  Vec2 used = layer.area.size / Vec2{static_cast<float>(scratch.texture->width), static_cast<float>(scratch.texture->height)};
  Skin skin{scratch.texture->id, {}, used};
  state->batch.Start(skin.texture, state->ShadingOf(how, skin));
  Brush brush(state->batch, {}, layer.area, skin, color, {}, how.kind == Effect::Kind::Additive);
  Area a = layer.area;
  brush.Quad(brush.Corner(a.min), brush.Corner({a.Right(), a.Bottom()}), brush.Corner(a.Max()), brush.Corner({a.Left(), a.Top()}));
  state->batch.Finish();
  state->batch.Flush();
  scratch.used = false;
}

void Painter::PushMask(const PicturePtr& picture, Area area, bool inverted) {
  State::Layer layer{-1, {}, picture, area, matrix, inverted};
  state->PushLayer(layer, inverted ? state->clips.back() : BoundsOf(matrix, area));
}

void Painter::PopMask() { PopLayer(); }

void Painter::State::Mask(const Layer& layer) {
  layer.mask->Load();
  const auto& data = layer.mask->Inside();
  if (data.missing) return;
  batch.Start(data.skin.texture, {}, layer.inverted ? Batch::Blend::Remove : Batch::Blend::Keep);
  Brush brush(batch, layer.maskMatrix, layer.maskArea, data.skin, {}, {}, false);
  Area a = layer.maskArea;
  std::array<Vec2, 4> places{a.min, {a.Right(), a.Bottom()}, a.Max(), {a.Left(), a.Top()}};
  std::array<int, 4> inner, outer;
  for (size_t i = 0; i < 4; i++) inner[i] = brush.Corner(places[i]);
  brush.Quad(inner[0], inner[1], inner[2], inner[3]);
  if (!layer.inverted) {  // a turned mask leaves corners of its layer uncovered: nothing shows there
    for (size_t i = 0; i < 4; i++) inner[i] = brush.Corner(places[i], 0.0f);
    for (size_t i = 0; i < 4; i++) outer[i] = brush.Corner(a.Center() + (places[i] - a.Center()) * 8, 0.0f);
    for (size_t i = 0; i < 4; i++) brush.Quad(inner[i], outer[i], outer[(i + 1) % 4], inner[(i + 1) % 4]);
  }
  batch.Finish();
}

}  // namespace engine
