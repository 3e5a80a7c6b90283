/*
 * Shows and hides controls through their opacity, and measures objects as upright rectangles for
 * visibility checks. The area functions all go through one helper that boxes transformed corners,
 * and the visibility checks compare its result with a screen area that starts at zero.
 */
#include "engine/ui/UIExtensions.h"

#include "engine/device/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {

// All four corners are transformed, because after a turn any of them may be the outermost: an area
// of 100 by 20 turned by 90 degrees gives a box of 20 by 100.
Area Around(const Matrix& matrix, Area area) {
  Vec2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
  for (Vec2 corner : {area.min, area.Max(), Vec2{area.Left(), area.Top()}, Vec2{area.Right(), area.Bottom()}}) {
    const Vec2 place = matrix(corner);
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

Area ScreenArea(const Object& object) { return ScreenArea(object, object.LocalArea()); }
Area ScreenArea(const Object& object, Area part) { return Around(object.World(), part); }
// The object's matrix applies first, then the inverse brings the world place into the coordinates
// of `place`.
Area AreaIn(const Object& place, const Object& object) {
  return Around(place.World().Inverse() * object.World(), object.LocalArea());
}

bool IsPartlyVisible(const Object* object) {
  return object && object->IsActiveInTree() && ScreenArea(*object).Overlaps(WholeScreen());
}

// Touching an edge of the screen still counts as inside.
bool IsFullyVisible(const Object* object) {
  if (!object || !object->IsActiveInTree()) return false;
  Area area = ScreenArea(*object), screen = WholeScreen();
  return area.Left() >= 0 && area.Bottom() >= 0 && area.Right() <= screen.Right() && area.Top() <= screen.Top();
}

}  // namespace engine
