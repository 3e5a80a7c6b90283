#include "engine/ui/UIExtensions.h"

#include "engine/device/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {

// Around it, in canvas units of the screen.
Area ScreenArea(const Object& object) {
  Area own = object.LocalArea();
  Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
  for (Vec2 corner : {own.min, own.Max(), Vec2{own.Left(), own.Top()}, Vec2{own.Right(), own.Bottom()}}) {
    Vec2 place = object.World()(corner);
    min = {std::min(min.x, place.x), std::min(min.y, place.y)};
    max = {std::max(max.x, place.x), std::max(max.y, place.y)};
  }
  return {min, max - min};
}

Area WholeScreen() { return {{}, Stage::Current().ToPlace(Display::Shared().Size())}; }

}  // namespace

void SetActive(CanvasGroup* group, bool on) {
  if (!group) return;
  group->SetAlpha(on ? 1 : 0);
  group->SetBlocksRaycasts(on);
}

void SetActiveWithInteractable(CanvasGroup* group, bool on) {
  SetActive(group, on);
  if (group) group->SetInteractable(on);
}

void SetActive(Selectable* button, bool on) {
  if (!button) return;
  SetActive(button->Get<CanvasGroup>(), on);
  button->SetInteractable(on);
}

void SetActive(Graphic* graphic, bool on) {
  if (graphic) graphic->SetAlpha(on ? 1 : 0);
}

bool IsPartlyVisible(const Object* object) {
  return object && object->IsActiveInTree() && ScreenArea(*object).Overlaps(WholeScreen());
}

bool IsFullyVisible(const Object* object) {
  if (!object || !object->IsActiveInTree()) return false;
  Area area = ScreenArea(*object), screen = WholeScreen();
  return area.Left() >= 0 && area.Bottom() >= 0 && area.Right() <= screen.Right() && area.Top() <= screen.Top();
}

}  // namespace engine
