/*
 * Brings one uniform scale in line with the parent or screen, on enabling and again each late
 * frame. Fit remembers the sizes it last used and leaves the scale alone while they stay the same.
 */
#include "engine/ui/ScaleToFit.h"

#include "engine/ui/Canvas.h"

namespace engine {
namespace {
const Component::Known<ScaleToFit> known;
}

void ScaleToFit::Cover() {
  const Object* screen = Canvas::ScreenOf(Host());
  Vec2 own = Host()->Size();
  if (!screen || own.x <= 0 || own.y <= 0) return;
  Vec2 times = screen->Size() / own;
  Host()->SetScale(std::max({times.x, times.y, 1.0f}));
}

void ScaleToFit::Fit() {
  if (cover) return Cover();
  const Object* parent = Host()->Parent();
  Vec2 wanted = size == Vec2{} ? Host()->Size() : size;
  if (!parent || (parent->Size() == fitted && wanted == needed)) return;
  fitted = parent->Size();
  needed = wanted;
  float scale = most;
  // The smaller ratio of both axes wins: 300 of 400 needed gives 0.75.
  if (needed.x > 0) scale = std::min(scale, fitted.x / needed.x);
  if (needed.y > 0) scale = std::min(scale, fitted.y / needed.y);
  Host()->SetScale(std::max(scale, 0.01f));
}

}  // namespace engine
