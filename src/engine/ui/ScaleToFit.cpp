#include "engine/ui/ScaleToFit.h"

namespace engine {
namespace {
const Component::Known<ScaleToFit> known("ScaleToFit");
}

void ScaleToFit::Fit() {
  const Object* parent = Host()->Parent();
  Vec2 wanted = size == Vec2{} ? Host()->Size() : size;
  if (!parent || (parent->Size() == fitted && wanted == needed)) return;
  fitted = parent->Size(), needed = wanted;
  float scale = most;
  if (needed.x > 0) scale = std::min(scale, fitted.x / needed.x);
  if (needed.y > 0) scale = std::min(scale, fitted.y / needed.y);
  Host()->SetScale(std::max(scale, 0.01f));
}

}  // namespace engine
