#include "engine/draw/Painter.h"

#include "engine/base/Log.h"
#include "engine/draw/FrameStart.h"
#include "engine/draw/PainterState.h"
#include "engine/draw/PictureEffects.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Target.h"

namespace engine {
namespace {
constexpr size_t textureBudget = 16 << 20;  // pixels: 64 megabytes

std::optional<double> workAtStart;

// A slow phone always does much: after a few frames that counts no more.
size_t RoomOfThisFrame() {
  constexpr double much = 0.006;
  constexpr int few = 3;
  static int busy = 0;
  busy = workAtStart && WorkOfThread() - *workAtStart > much ? busy + 1 : 0;
  return busy % (few + 1) ? roomOfFrame / 8 : roomOfFrame;
}

}  // namespace

double WorkOfThread() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

void TellFrameStart() {
  workAtStart = WorkOfThread();
  DropPreloaded();
}

Area BoundsOf(const Matrix& matrix, Area area) {
  Vec2 a = matrix(area.min), b = matrix({area.Right(), area.Bottom()}), c = matrix(area.Max()),
       d = matrix({area.Left(), area.Top()});
  Vec2 low{std::min({a.x, b.x, c.x, d.x}), std::min({a.y, b.y, c.y, d.y})};
  Vec2 high{std::max({a.x, b.x, c.x, d.x}), std::max({a.y, b.y, c.y, d.y})};
  return {low, high - low};
}

Painter::Painter() : state(std::make_unique<State>()) {}
Painter::~Painter() = default;

void Painter::Begin(Screen& screen, std::optional<Color> clear) {
  Vec2 size = screen.Size();
  Device::Instance().FitScreenBuffer(static_cast<int>(size.x), static_cast<int>(size.y));
  state->Begin(*this, {Device::Instance().screenBuffer, {}, size}, clear);
}

void Painter::Begin(Target& target, std::optional<Color> clear) {
  Texture::TellWritten(target.AsPicture()->Inside().region.texture);
  state->Begin(*this, {target.Buffer(), {}, target.Size()}, clear);
}

void Painter::State::Begin(Painter& painter, Surface surface, std::optional<Color> clear) {
  if (outers.empty()) {
    ++Texture::drawings;
    batch.calls = 0;
    // The last drawing lacked a picture, so it wasn't shown: he waits for this one, however much else there is to do.
    const bool isAwaited = !std::exchange(complete, true) && !preloads;
    const size_t usual = RoomOfThisFrame();
    room = isAwaited ? roomOfFrame : usual;
    now = static_cast<int>(
        std::chrono::duration_cast<std::chrono::seconds>(std::chrono::steady_clock::now().time_since_epoch()).count());
    // Where a picture moved from stays as it is until the whole screen was drawn anew.
    settled = !std::exchange(moved, false);
    if (settled) Atlas::Instance().Sweep();
  }
  outers.push_back(
      {painter.matrix, painter.tint, painter.effect, clips.size(), surfaces.size(), batch.GetStencil(), batch.muted});
  surfaces.push_back(surface);
  clips.push_back({{}, surface.size});
  painter.matrix = {};
  painter.tint = {};
  painter.effect = {};
  batch.SetStencil({});
  Aim();
  batch.muted = false;
  if (!clear) return;
  if (outers.size() == 1 && surface.buffer == Device::Instance().screenBuffer) return batch.BeginScreen(*clear);
  glBindFramebuffer(GL_FRAMEBUFFER, surface.buffer);
  glClearColor(clear->r * clear->a, clear->g * clear->a, clear->b * clear->a, clear->a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Painter::Preload(Vec2 size) {
  state->Begin(*this, {0, {}, size}, {});
  state->preloads = true;
  state->batch.muted = true;
}

void Painter::End() {
  if (state->outers.empty()) return;
  auto outer = state->outers.back();
  const bool isScreen = state->surfaces.front().buffer == Device::Instance().screenBuffer;
  if (state->surfaces.size() != outer.surfaces + 1 || state->clips.size() != outer.clips + 1)
    MQLogger::LogError("A clip or mask was pushed and not popped");
  while (!state->layers.empty() && state->surfaces.size() > outer.surfaces + 1) state->PopLayer();
  state->outers.pop_back();
  matrix = outer.matrix;
  tint = outer.tint;
  effect = outer.effect;
  state->clips.resize(outer.clips);
  if (state->outers.empty()) state->batch.EndScreen();
  else state->batch.Flush();
  state->batch.muted = outer.muted;
  state->surfaces.resize(outer.surfaces);
  state->batch.SetStencil(outer.stencil);
  if (!state->surfaces.empty()) return state->Aim();
  Texture::EndDrawing();
  if (!isScreen || state->now - state->tidied < 2) return;
  state->tidied = state->now;
  // On a dense screen the whole lobby, racing past, would take three times the budget before its first pictures leave.
  constexpr int usual = 2 * longestRest.count(), inHaste = 3;
  if (Texture::pixels > textureBudget)
    UnloadIdlePictures(state->now, Texture::pixels > 2 * textureBudget ? inHaste : usual);
  state->moved = GatherPictures();
}

void Painter::State::Aim() {
  const Surface& surface = surfaces.back();
  batch.Aim(surface.buffer, surface.origin, surface.size);
  batch.clip = clips.back();
}

bool Painter::IsSettled() const { return state->settled; }
bool Painter::IsComplete() const { return state->complete; }
int Painter::Calls() const { return state->batch.calls; }

// ---- clips

void Painter::State::Clip(Area area) {
  clips.push_back(area);
  batch.clip = area;
}

void Painter::PushClip(Area area) { state->Clip(state->clips.back().Intersection(BoundsOf(matrix, area))); }

void Painter::PushClip() {
  if (state->surfaces.empty()) return state->Clip({});
  const auto& surface = state->surfaces.back();
  state->Clip({surface.origin, surface.size});
}

void Painter::PopClip() {
  if (state->outers.empty() || state->clips.size() <= state->outers.back().clips + 1)
    return MQLogger::LogError("A clip was popped that nobody pushed");
  state->clips.pop_back();
  state->batch.clip = state->clips.back();
}

bool Painter::IsVisible(Area area) const {
  return !state->clips.empty() && BoundsOf(matrix, area).Overlaps(state->clips.back());
}

// ---- what lies behind

void Painter::State::Soften(const Painter& painter, Area area, const Corners& colors) {
  const Device& device = Device::Instance();
  if (surfaces.size() != 1 || surfaces.front().buffer != device.screenBuffer || batch.muted) return;
  const Area screen{{}, surfaces.front().size}, there = BoundsOf(painter.matrix, area).Intersection(clips.back());
  const Vec2 pixels = painter.effect.radius * ScaleOf(painter.matrix);
  const bool hidesAll = painter.tint.a >= 1 && there.size.x > screen.size.x - 1 && there.size.y > screen.size.y - 1;
  const auto now = std::chrono::steady_clock::now();
  const bool isDue = now - softSince >= painter.softFor;
  if (!hidesAll) batch.Flush();
  if (hidesAll ? batch.PutBehind(isDue) : isDue) {
    soft = PictureEffects::Instance().BlurredScreen({device.screenTexture, {0, 0}, {1, 1}}, screen.size, pixels);
    if (complete) softSince = now;
  }
  batch.Start(soft.region.texture);
  Brush(batch, {}, screen, soft.region, colors, painter.tint, false).Rectangle(there);
  batch.Finish();
}

// ---- layers and masks

int Painter::State::TakeScratch(Vec2 size) {
  int best = -1;
  for (size_t i = 0; i < pool.size(); i++) {
    const auto& scratch = pool[i];
    bool fits = !scratch.used && scratch.texture->width >= size.x && scratch.texture->height >= size.y;
    if (fits && (best < 0 || scratch.texture->width * scratch.texture->height <
                                 pool[best].texture->width * pool[best].texture->height))
      best = static_cast<int>(i);
  }
  if (best < 0) {
    auto rounded = [](float length) { return (static_cast<int>(length) + 127) / 128 * 128; };
    auto& scratch = pool.emplace_back();
    scratch.texture = std::make_unique<Texture>(rounded(size.x), rounded(size.y));
    scratch.buffer = MakeBuffer(*scratch.texture);
    best = static_cast<int>(pool.size()) - 1;
  }
  pool[best].used = true;
  return best;
}

void Painter::State::PushLayer(Area area) {
  Layer layer;
  layer.outer = batch.GetStencil();
  batch.SetStencil({});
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
  const Scratch& scratch = pool[layer.scratch];
  surfaces.push_back(
      {scratch.buffer, low, {static_cast<float>(scratch.texture->width), static_cast<float>(scratch.texture->height)}});
  layers.push_back(layer);
  Aim();
  glBindFramebuffer(GL_FRAMEBUFFER, scratch.buffer);
  glEnable(GL_SCISSOR_TEST);
  glScissor(0, 0, static_cast<int>(layer.area.size.x), static_cast<int>(layer.area.size.y));
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
}

void Painter::State::PopLayer() {
  Layer layer = layers.back();
  layers.pop_back();
  batch.SetStencil(layer.outer);
  batch.Flush();
  surfaces.pop_back();
  clips.pop_back();
  Aim();
  if (layer.scratch < 0) return;
  Scratch& scratch = pool[layer.scratch];
  TextureRegion region{
      scratch.texture->id, {}, layer.area.size / Vec2(scratch.texture->width, scratch.texture->height)};
  batch.Start(region.texture);
  Brush brush(batch, {}, layer.area, region, {}, {}, false);
  brush.Rectangle(layer.area);
  batch.Finish();
  batch.Flush();
  scratch.used = false;
}

void Painter::PushMask(const PicturePtr& picture, Area area, bool inverted) {
  State::Mask mask;
  if (picture && state->Arrives(*this, *picture) && !state->Ready(*picture).missing && area.size.x != 0 &&
      area.size.y != 0) {
    Matrix place = matrix * Matrix::Move(area.min) * Matrix::Scale(area.size);
    mask.stencil = {picture->Inside().region, place.Inverse(), inverted};
  }
  if (inverted) state->Clip(state->clips.back());
  else PushClip(area);
  if (mask.stencil) {
    mask.layered = state->batch.GetStencil().has_value();
    if (mask.layered) state->PushLayer(state->clips.back());
    state->batch.SetStencil(mask.stencil);
  }
  state->masks.push_back(mask);
}

void Painter::PopMask() {
  if (state->masks.empty()) return MQLogger::LogError("A mask was popped that nobody pushed");
  auto mask = state->masks.back();
  state->masks.pop_back();
  if (mask.layered) state->PopLayer();
  else if (mask.stencil) state->batch.SetStencil({});
  PopClip();
}

}  // namespace engine
