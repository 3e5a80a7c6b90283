#include "slots/kit/round/FreePlace.h"

#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "slots/kit/round/Saying.h"
#include "slots/view/SlotBackgroundController.h"

namespace slots {
namespace {

constexpr float square = 8, visible = 0.15f, softRim = 16;  // shadows and glow around what is drawn

Area OnScreen(const Object* object) {
  Area area = object->LocalArea();
  Vec2 a = object->World()(area.min), b = object->World()(area.Max());
  return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::abs(a.x - b.x), std::abs(a.y - b.y)}};
}

int Squares(float length) { return static_cast<int>(std::ceil(length / square)); }

bool Shows(const Graphic& drawn, float alpha) {
  if (drawn.GetAlpha() * alpha < visible || dynamic_cast<const Particles*>(&drawn)) return false;
  auto* text = dynamic_cast<const Text*>(&drawn);
  return !text || !text->GetText().empty();
}

}  // namespace

FreePlace::FreePlace(const Object* object)
    : own(object), bounds(OnScreen(object->Parent())), columns(Squares(bounds.size.x)), rows(Squares(bounds.size.y)),
      taken(static_cast<size_t>(columns + 1) * (rows + 1)) {
  for (const Object* root : World::Current().Roots()) Add(root, 1);
  // First from the edges of each area to its layers, then from layers to their sums.
  for (int times = 0; times < 2; ++times) {
    for (int row = 0; row <= rows; ++row)
      for (int column = 1; column <= columns; ++column) At(column, row) += At(column - 1, row);
    for (int row = 1; row <= rows; ++row)
      for (int column = 0; column <= columns; ++column) At(column, row) += At(column, row - 1);
  }
}

void FreePlace::Add(const Object* object, float alpha) {
  if (object == own || !object->IsActiveInTree() || !object->IsShown()) return;
  bool shows = false, cuts = false;
  Component* part = nullptr;
  for (size_t i = 0; (part = object->ComponentAt(i)); ++i) {
    const Visual* visual = part->AsVisual();
    if (!visual) {
      if (dynamic_cast<Saying*>(part) || dynamic_cast<SlotBackgroundController*>(part)) return;
    } else if (visual->GetRole() == Visual::Role::Group) {
      alpha *= static_cast<const CanvasGroup*>(visual)->GetAlpha();
    } else {
      cuts |= visual->GetRole() == Visual::Role::Mask;
      shows |= visual->GetRole() == Visual::Role::Graphic && Shows(*static_cast<const Graphic*>(visual), alpha);
    }
  }
  if (alpha < visible) return;
  if (cuts || shows) Mark(OnScreen(object));
  for (int i = 0; !cuts && i < object->ChildCount(); ++i) Add(object->ChildAt(i), alpha);
}

void FreePlace::Mark(Area area) {
  if (area.Intersection(bounds) == bounds) return;
  Vec2 rim{std::min(area.size.x * 0.1f, softRim), std::min(area.size.y * 0.1f, softRim)};
  if (area.size.x >= bounds.size.x) rim = {};  // a bar has none
  Area inside = Area{area.min + rim, area.size - rim * 2}.Intersection(bounds);
  if (inside.size.x <= 0 || inside.size.y <= 0) return;
  Vec2 low = inside.min - bounds.min, high = inside.Max() - bounds.min;
  int left = static_cast<int>(low.x / square), right = Squares(high.x);
  int bottom = static_cast<int>(low.y / square), top = Squares(high.y);
  ++At(left, bottom), --At(right, bottom), --At(left, top), ++At(right, top);
}

int FreePlace::Covers(Vec2 middle, Vec2 size) const {
  Vec2 low = middle - size * 0.5f - bounds.min;
  int column = static_cast<int>(std::lround(low.x / square)), row = static_cast<int>(std::lround(low.y / square));
  const int wide = Squares(size.x), high = Squares(size.y);
  bool isInside = column >= 0 && row >= 0 && column + wide <= columns && row + high <= rows;
  return isInside ? Layers(column, row, wide, high) : std::numeric_limits<int>::max();
}

FreePlace::Found FreePlace::Find(Vec2 size) const {
  const int wide = Squares(size.x), high = Squares(size.y);
  Found best{bounds.Center(), std::numeric_limits<int>::max()};
  float nearest = 0;
  for (int row = 0; row + high <= rows; ++row)
    for (int column = 0; column + wide <= columns; ++column) {
      int covers = Layers(column, row, wide, high);
      if (covers > best.covers) continue;
      Vec2 middle = bounds.min + Vec2{column + wide * 0.5f, row + high * 0.5f} * square;
      float far = (middle - bounds.Center()).Length();
      if (covers < best.covers || far < nearest) best = {middle, covers}, nearest = far;
    }
  return best;
}

}  // namespace slots
