#include "slots/kit/places/FreeRoom.h"

#include "engine/draw/OpaquePart.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIExtensions.h"
#include "slots/kit/places/MakesWay.h"
#include "slots/kit/places/StepsAside.h"
#include "slots/kit/round/Toast.h"
#include "slots/view/SlotBackgroundController.h"

namespace slots {
namespace {

constexpr float square = 8, visible = 0.15f;

int Squares(float length) { return static_cast<int>(std::ceil(length / square)); }

bool Shows(const Graphic& drawn, float alpha) {
  if (drawn.GetAlpha() * alpha < visible || dynamic_cast<const Particles*>(&drawn)) return false;
  auto* text = dynamic_cast<const Text*>(&drawn);
  return !text || !text->GetText().empty();
}

// He reads or taps it: rather a picture is covered.
bool IsUsed(const Graphic& drawn) { return dynamic_cast<const Text*>(&drawn) || drawn.TakesTouch(); }

}  // namespace

Area Drawn(const Graphic& graphic) {
  const Area whole = graphic.Host()->LocalArea();
  auto* image = dynamic_cast<const Image*>(&graphic);
  if (!image) return {whole.min + whole.size * 0.1f, whole.size * 0.8f};
  if (!image->GetPicture()) return whole;
  const Picture& picture = *image->GetPicture();
  const Area area = image->PictureArea(whole), part = OpaquePart(picture);
  Vec2 size = area.size;  // of what is stretched
  if (image->GetKind() == Image::Kind::Sliced)
    size = {std::min(size.x, picture.Size().x), std::min(size.y, picture.Size().y)};
  const Vec2 low = part.min * size, high = (Vec2{1, 1} - part.Max()) * size;
  return Area{area.min + low, area.size - low - high}.Intersection(whole);
}

FreeRoom::FreeRoom(const Object* object, const std::vector<Ref<Object>>& soon, For time)
    : own(object),
      isForLong(time == For::Long),
      bounds(ScreenArea(*object->Parent())),
      columns(Squares(bounds.size.x)),
      rows(Squares(bounds.size.y)),
      taken(static_cast<size_t>(columns + 2) * (rows + 2)) {
  for (const Object* root : World::Current().Roots()) Add(root, 1);
  for (const Object* one : soon)
    if (one) Mark(ScreenArea(*one));
  // First from the edges of each area to its layers, then from layers to their sums.
  for (int times = 0; times < 2; ++times) {
    for (int row = 0; row <= rows; ++row)
      for (int column = 1; column <= columns; ++column) At(column, row) += At(column - 1, row);
    for (int row = 1; row <= rows; ++row)
      for (int column = 0; column <= columns; ++column) At(column, row) += At(column, row - 1);
  }
}

void FreeRoom::Add(const Object* object, float alpha) {
  if (object == own) weight = 10;
  if (object == own || !object->IsActiveInTree()) return;
  if (!object->IsShown()) {
    auto* aside = object->Get<StepsAside>();
    return aside && aside->ComesBack() ? Mark(ScreenArea(*object)) : void();
  }
  bool cuts = false;
  const Graphic* shown = nullptr;
  Component* part = nullptr;
  for (size_t i = 0; (part = object->ComponentAt(i)); ++i) {
    const Visual* visual = part->AsVisual();
    if (!visual) {
      if (dynamic_cast<Toast*>(part) || dynamic_cast<SlotBackgroundController*>(part)) return;
      const auto* way = isForLong ? nullptr : dynamic_cast<const MakesWay*>(part);
      if (way && way->IsWilling()) return;
    } else if (visual->GetRole() == Visual::Role::Group) {
      alpha *= static_cast<const CanvasGroup*>(visual)->GetAlpha();
    } else {
      cuts |= visual->GetRole() == Visual::Role::Mask;
      auto* drawn = visual->GetRole() == Visual::Role::Graphic ? static_cast<const Graphic*>(visual) : nullptr;
      if (drawn && Shows(*drawn, alpha)) shown = drawn;
    }
  }
  if (alpha < visible) return;
  const bool fillsAll = ScreenArea(*object).Intersection(bounds) == bounds;
  if (cuts && !fillsAll) Mark(ScreenArea(*object));
  else if (shown && !fillsAll) Mark(ScreenArea(*object, Drawn(*shown)), IsUsed(*shown) ? 8 : 1);
  for (int i = 0; !cuts && i < object->ChildCount(); ++i) Add(object->ChildAt(i), alpha);
}

void FreeRoom::Mark(Area area, int worth) {
  worth *= weight;
  const Area inside = area.Intersection(bounds);
  if (inside.size.x <= 0 || inside.size.y <= 0) return;
  Vec2 low = inside.min - bounds.min, high = inside.Max() - bounds.min;
  int left = static_cast<int>(low.x / square), right = Squares(high.x);
  int bottom = static_cast<int>(low.y / square), top = Squares(high.y);
  At(left, bottom) += worth;
  At(right, bottom) -= worth;
  At(left, top) -= worth;
  At(right, top) += worth;
}

int FreeRoom::Covers(Vec2 middle, Vec2 size) const {
  Vec2 low = middle - size * 0.5f - bounds.min;
  int column = static_cast<int>(std::lround(low.x / square)), row = static_cast<int>(std::lround(low.y / square));
  const int wide = Squares(size.x), high = Squares(size.y);
  bool isInside = column >= 0 && row >= 0 && column + wide <= columns && row + high <= rows;
  return isInside ? Layers(column, row, wide, high) : std::numeric_limits<int>::max();
}

FreeRoom::Found FreeRoom::Find(Vec2 size, std::optional<Vec2> near) const {
  const int wide = Squares(size.x), high = Squares(size.y);
  Found best{bounds.Center(), std::numeric_limits<int>::max()};
  float nearest = 0;
  for (int row = 0; row + high <= rows; ++row)
    for (int column = 0; column + wide <= columns; ++column) {
      int covers = Layers(column, row, wide, high);
      if (covers > best.covers) continue;
      Vec2 middle = bounds.min + Vec2{column + wide * 0.5f, row + high * 0.5f} * square;
      float far = (middle - near.value_or(bounds.Center())).Length();
      if (covers < best.covers || far < nearest) {
        best = {middle, covers};
        nearest = far;
      }
    }
  return best;
}

}  // namespace slots
