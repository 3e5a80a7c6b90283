#include "engine/ui/ScaleToFit.h"

namespace engine {
namespace {
const Component::Known<ScaleToFit> known("ScaleToFit");
}

void ScaleToFit::Fit() {
  const Object* parent = Host()->Parent();
  if (!parent || parent->Size() == fitted) return;
  fitted = parent->Size();
  float scale = most;
  if (size.x > 0) scale = std::min(scale, fitted.x / size.x);
  if (size.y > 0) scale = std::min(scale, fitted.y / size.y);
  Host()->SetScale(std::max(scale, 0.01f));
}

}  // namespace engine
