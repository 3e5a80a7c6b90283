#include "slots/reels/PortraitReels.h"

#include "engine/device/Display.h"
#include "engine/motion/Swing.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PortraitLayout.h"
#include "slots/reels/Reel.h"
#include "slots/reels/ReelFlex.h"
#include "slots/view/SlotWinLines.h"

namespace slots {
namespace {

const Component::Known<PortraitReels> known;

constexpr Vec2 asInLandscape{1, 1};

void Scale(Object* object, Vec2 by) {
  RectTransform rect = object->Rect();
  rect.position = rect.position * by;
  rect.size = rect.size * by;
  object->SetRect(rect);
}

}  // namespace

void PortraitReels::OnLateFrame() {
  Vec2 wanted = asInLandscape;
  if (Display::Shared().IsPortrait()) wanted = {wide, PortraitLayout::IsShort() ? onShort : times};
  if (wanted == stretched || !MayStretch()) return;
  if (stretched != asInLandscape) Stretch(asInLandscape / std::exchange(stretched, asInLandscape));
  if (wanted != asInLandscape) Stretch(stretched = wanted);
}

bool PortraitReels::MayStretch() const {
  return std::ranges::all_of(Host()->Children(), [](const Object* one) {
    auto* reel = one->Get<ReelBase>();
    return !reel || (reel->State() == ReelState::Stop && reel->CellCount() > 0);
  });
}

void PortraitReels::Stretch(Vec2 by) {
  KillTweens(swing, true);
  Object* window = Host()->Child("Shadow");
  cellHeight = CellHeight();
  for (Object* one : Host()->Children()) {
    std::string_view name = one->Name();
    if (auto* reel = one->Get<ReelBase>()) {
      Scale(one, by);
      StretchReel(*reel, by);
    } else if (name == "Plates" || name == "Frames" || name == "Outlines")
      for (Object* cell : one->Children()) Scale(cell, by);
    else if (one != window && !PortraitLayout::IsArranged(one)) Carry(one, by.y);
  }
  Scale(window, by);
  if (by.y < 1) grown.clear();
  StretchLines(by);
  Stretched.Raise(by.y);
}

// Stretches the cells of a reel. They keep their order, counted from the top of the window; a spare cell above the
// window moves below it.
void PortraitReels::StretchReel(ReelBase& reel, Vec2 by) const {
  auto stretch = [by](SymbolContainer* cell) {
    Vec2 size = cell->Host()->Size() * by;
    cell->Host()->SetSize(size);
    cell->SetCellSize(size.y);
  };
  for (SymbolContainer* twin : reel.GetAllTwinSymbols()) {
    twin->Host()->SetPosition(twin->Host()->Rect().position * by);
    stretch(twin);
  }
  if (auto* flex = dynamic_cast<ReelFlex*>(&reel)) {
    for (int i = 0; i < reel.CellCount(); ++i) reel.CellAt(i)->Host()->SetSize(reel.CellAt(i)->Host()->Size() * by);
    return flex->ReInit(flex->Rows(), flex->TemplateHeight() * by.y, false);
  }
  if (auto* classic = dynamic_cast<Reel*>(&reel)) {
    const Object* first = reel.CellAt(0)->Host();
    if (first->Parent()->Rect().position.y + first->Rect().position.y > first->Size().y / 2) classic->MoveFirstToLast();
  }
  for (int i = 0; i < reel.CellCount(); ++i) stretch(reel.CellAt(i));
  if (auto* classic = dynamic_cast<Reel*>(&reel)) classic->ResetPositions();
  else reel.SetStopState();
}

void PortraitReels::StretchLines(Vec2 by) const {
  Object* shown = Host()->Child("WinLines");
  auto* lines = shown ? shown->Get<SlotWinLines>() : nullptr;
  for (int i = 0; SlotLine* line = lines ? lines->GetLine(i) : nullptr; ++i) {
    std::vector<Vec2> points = line->GetPoints();
    for (Vec2& point : points) point = point * by;
    line->SetPoints(std::move(points));
  }
}

// Moves an object along with the reels that have grown. An object beyond their upper or lower edge keeps its distance
// from it. An object without a size of its own passes this on to its children.
void PortraitReels::Carry(Object* object, float by) {
  float before = Host()->NeedChild("Shadow")->Size().y / 2, growth = before * (by - 1);
  RectTransform rect = object->Rect();
  if (std::abs(rect.position.y) <= before) rect.position.y *= by;
  else rect.position.y += rect.position.y > 0 ? growth : -growth;
  if (rect.anchorMin.y != rect.anchorMax.y || object->Get<PortraitReels>()) return object->SetRect(rect);
  rect.size.y = HeightOf(object, by);
  object->SetRect(rect);
  if (rect.size == Vec2{} && rect.position == Vec2{})
    for (Object* held : object->Children())
      if (!PortraitLayout::IsArranged(held)) Carry(held, by);
}

// The new height of an object. One that is as high as the reels grows with them, and one that is as high as a cell
// grows with the cells. When the reels shrink again, only these shrink.
float PortraitReels::HeightOf(Object* object, float by) {
  float height = object->Rect().size.y;
  if (by < 1) {
    auto known = std::ranges::find(grown, object, [](const Grown& one) { return one.object.Get(); });
    return known != grown.end() && known->portrait == height ? known->landscape : height;
  }
  float window = Host()->NeedChild("Shadow")->Size().y, cells = std::round(height / cellHeight), tall = height;
  if (height > 0.95f * window) tall += window * (by - 1);
  else if (cells > 0 && std::abs(height - cells * cellHeight) < 0.06f * cellHeight) tall *= by;
  if (tall != height) grown.push_back({object, height, tall});
  return tall;
}

float PortraitReels::CellHeight() const {  // while the phone lies
  for (const Object* one : Host()->Children())
    if (auto* reel = one->Get<ReelBase>())
      return reel->GetTwinSymbol(0) ? reel->GetTwinSymbol(0)->Host()->Size().y : one->Size().y;
  return Host()->NeedChild("Shadow")->Size().y;
}

}  // namespace slots
