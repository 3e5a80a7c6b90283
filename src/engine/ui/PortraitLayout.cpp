/*
 * Moves objects between their landscape and portrait rectangles whenever the display changes.
 * Arrange does the switch: it first puts back what was placed before, then places everything anew
 * for the current shape of the screen. Place records the landscape rectangle before it overwrites
 * it, and LayDown later restores from that record. Layouts that share an object find each other's
 * records through RecordOf.
 */
#include "engine/ui/PortraitLayout.h"

#include "engine/device/Display.h"
#include "engine/motion/Swing.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {
const Component::Known<PortraitLayout> known;
}

void PortraitLayout::OnCreate() {
  Display::Shared().Changed.Subscribe(this, [this] {
    KillTweens(swing, true);
    Arrange();
  });
  // Needed for a start in landscape: Arrange then sees no change and returns before it would hide
  // these.
  for (const auto& path : show)
    if (Object* object = Host()->Child(path)) object->SetActive(false);
  Arrange();
}

bool PortraitLayout::IsShort() {
  Vec2 size = Display::Shared().Size();
  // At a width of 1000, heights from 1000 up to just under 2100 can count as short, if the display
  // calls them portrait.
  return Display::Shared().IsPortrait() && size.y < 2.1f * size.x;
}

// Several PortraitLayouts may arrange the same object. The last one decides where it is in portrait, and each has a
// record of its rectangle in landscape.
const PortraitLayout::Placed* PortraitLayout::RecordOf(const Object* object, bool isOver) {
  for (const Object* above = object; above; above = above->Parent())
    for (const PortraitLayout* one : above->GetAll<PortraitLayout>())
      for (const Placed& record : one->placed)
        if (record.object.Get() == object && (isOver || one->isPortrait)) return &record;
  return nullptr;
}

void PortraitLayout::Arrange() {
  bool wasPortrait = std::exchange(isPortrait, Display::Shared().IsPortrait()),
       wasShort = std::exchange(isShort, IsShort());
  if (isPortrait == wasPortrait && isShort == wasShort) return;
  for (const auto& path : hide)
    if (Object* object = Host()->Child(path)) object->SetActive(!isPortrait);
  for (const auto& path : show)
    if (Object* object = Host()->Child(path)) object->SetActive(isPortrait);
  // This also runs when only the shortness changed, so that the new rectangles build on landscape
  // values. Records left from an earlier portrait are skipped in landscape, or they would undo
  // later changes.
  for (const Placed& one : placed)
    if (one.object && wasPortrait) LayDown(one);
  if (!isPortrait) return;
  placed.clear();
  PlaceAll(rects);
  // Comes second because PlaceAll starts from the current rectangle: what a short one leaves out
  // keeps its usual portrait value.
  if (isShort) PlaceAll(shortRects);
  for (const Added& one : added)
    if (one.object) Place(one.object, isShort ? one.onShort : one.usual);
}

void PortraitLayout::Add(Object* object, const RectTransform& usual, const RectTransform& onShort) {
  // One entry for each object: a repeated call replaces the earlier rectangles. In landscape they
  // are only remembered until Arrange needs them.
  std::erase_if(added, [&](const Added& one) { return one.object == object; });
  added.push_back({object, usual, onShort});
  if (isPortrait) Place(object, isShort ? onShort : usual);
}

void PortraitLayout::PlaceAll(const std::vector<std::pair<std::string, Json>>& all) {
  for (const auto& [path, json] : all) {
    Object* object = path.empty() || path == "." ? Host() : Host()->Child(path);
    if (!object) {
      MQLogger::LogError(Host()->Path() + " has no " + path + " to arrange");
      continue;
    }
    RectTransform rect = object->Rect();
    ReadRect(rect, json, path);
    Place(object, rect);
  }
}

void PortraitLayout::Place(Object* object, const RectTransform& rect) {
  auto known = std::ranges::find(placed, object, [](const Placed& one) { return one.object.Get(); });
  const Placed* others = RecordOf(object);
  // If another layout has already moved the object, its current rectangle is a portrait one, so
  // the landscape is copied from that record. Placing it again here changes only the portrait
  // half.
  if (known == placed.end()) placed.push_back({object, others ? others->landscape : object->Rect(), rect});
  else known->portrait = rect;
  object->SetRect(rect);
}

// Puts an object back as it is in landscape. Only values that portrait had changed are restored, since others may have
// changed meanwhile: a popup may have moved in, for example.
void PortraitLayout::LayDown(const Placed& placed) {
  // Starts from the current values. If portrait changed the size but not the position, the size
  // goes back and a position set meanwhile stays.
  RectTransform rect = placed.object->Rect();
  auto restore = [&](auto... members) {
    ((placed.landscape.*members == placed.portrait.*members ? void() : void(rect.*members = placed.landscape.*members)),
     ...);
  };
  restore(&RectTransform::anchorMin, &RectTransform::anchorMax, &RectTransform::pivot, &RectTransform::position,
          &RectTransform::size, &RectTransform::scale, &RectTransform::rotation);
  placed.object->SetRect(rect);
}

}  // namespace engine
