/*
 * Rearranges objects when the display turns between landscape and portrait, with separate rects
 * for short portrait screens. Each change of the display leads to Arrange, which first puts back
 * what an earlier upright arrangement changed and then places everything anew. The records in
 * `placed` carry both rects of an object, lying and upright, and other Uprights consult them so
 * that none takes an upright rect for the lying one.
 */
#include "engine/ui/Upright.h"

#include "engine/device/Display.h"
#include "engine/motion/Swing.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {
const Component::Known<Upright> known;
}

// The objects in `show` are switched off before the first Arrange, which returns early when
// neither the orientation nor the shortness differs from what is recorded and so might not touch
// them.
void Upright::OnCreate() {
  Display::Shared().Changed.Subscribe(this, [this] {
    KillTweens(swing, true);
    Arrange();
  });
  for (const auto& path : show)
    if (Object* object = Host()->Child(path)) object->SetActive(false);
  Arrange();
}

// Portrait with a height below 2.1 times the width: 1080 by 1920 is short, as 1920 is less than
// 2268, while 1080 by 2400 isn't.
bool Upright::IsShort() {
  Vec2 size = Display::Shared().Size();
  return Display::Shared().IsPortrait() && size.y < 2.1f * size.x;
}

// Several may arrange the same object, and the last of them wins: all know how it lies.
const Upright::Placed* Upright::RecordOf(const Object* object, bool isOver) {
  // The search climbs from the object itself, since an Upright may arrange its own host. Records
  // outlive the turn to landscape until the next upright arrangement, so without `isOver` those of
  // an Upright that isn't upright are passed over.
  for (const Object* above = object; above; above = above->Parent())
    for (const Upright* one : above->GetAll<Upright>())
      for (const Placed& record : one->placed)
        if (record.object.Get() == object && (isOver || one->isUpright)) return &record;
  return nullptr;
}

void Upright::Arrange() {
  bool wasUpright = std::exchange(isUpright, Display::Shared().IsPortrait()),
       wasShort = std::exchange(isShort, IsShort());
  if (isUpright == wasUpright && isShort == wasShort) return;
  for (const auto& path : hide)
    if (Object* object = Host()->Child(path)) object->SetActive(!isUpright);
  for (const auto& path : show)
    if (Object* object = Host()->Child(path)) object->SetActive(isUpright);
  // Also needed between short and tall portrait: the lying rects must be back before `placed` is
  // cleared, or Place would record upright ones as lying.
  for (const Placed& one : placed)
    if (one.object && wasUpright) LayDown(one);
  if (!isUpright) return;
  placed.clear();
  PlaceAll(rects);
  // These come second and start from what the usual rects have set.
  if (isShort) PlaceAll(shortRects);
  for (const Added& one : added)
    if (one.object) Place(one.object, isShort ? one.onShort : one.usual);
}

void Upright::Add(Object* object, const RectTransform& usual, const RectTransform& onShort) {
  // A second Add for the same object replaces its rects instead of competing with the first.
  std::erase_if(added, [&](const Added& one) { return one.object == object; });
  added.push_back({object, usual, onShort});
  if (isUpright) Place(object, isShort ? onShort : usual);
}

void Upright::PlaceAll(const std::vector<std::pair<std::string, Json>>& all) {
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

void Upright::Place(Object* object, const RectTransform& rect) {
  auto known = std::ranges::find(placed, object, [](const Placed& one) { return one.object.Get(); });
  // If another Upright has already placed this object, its present rect is an upright one, so the
  // lying rect comes from that record. A repeated placement here changes only `upright`.
  const Placed* others = RecordOf(object);
  if (known == placed.end()) placed.push_back({object, others ? others->lying : object->Rect(), rect});
  else known->upright = rect;
  object->SetRect(rect);
}

// Only what the arrangement changed goes back: a popup may have moved in meanwhile.
void Upright::LayDown(const Placed& placed) {
  RectTransform rect = placed.object->Rect();
  // Compares the two recorded rects, member by member. With a lying size of 400 and an upright one
  // of 300 the size returns to 400; a pivot equal in both keeps whatever value it has now.
  auto restore = [&](auto... members) {
    ((placed.lying.*members == placed.upright.*members ? void() : void(rect.*members = placed.lying.*members)), ...);
  };
  restore(&RectTransform::anchorMin, &RectTransform::anchorMax, &RectTransform::pivot, &RectTransform::position,
          &RectTransform::size, &RectTransform::scale, &RectTransform::rotation);
  placed.object->SetRect(rect);
}

}  // namespace engine
