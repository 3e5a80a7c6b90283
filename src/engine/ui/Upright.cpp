#include "engine/ui/Upright.h"

#include "engine/device/Display.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {
const Component::Known<Upright> known("Upright");
}

void Upright::OnCreate() {
  Display::Shared().Changed.Subscribe(this, &Upright::Arrange);
  Arrange();
}

void Upright::Arrange() {
  if (isUpright == Display::Shared().IsPortrait()) return;
  isUpright = !isUpright;
  for (const auto& path : hide)
    if (Object* object = Host()->Child(path)) object->SetActive(!isUpright);
  for (const auto& [object, rect] : std::exchange(lying, {}))
    if (object) object->SetRect(rect);
  if (!isUpright) return;
  for (const auto& [path, json] : rects) {
    Object* object = path.empty() ? Host() : Host()->Child(path);
    if (!object) {
      LogError(Host()->Path() + " has no " + path + " to arrange");
      continue;
    }
    lying.emplace_back(object, object->Rect());
    Rectangle rect = object->Rect();
    ReadRect(rect, json, path);
    object->SetRect(rect);
  }
}

}  // namespace engine
