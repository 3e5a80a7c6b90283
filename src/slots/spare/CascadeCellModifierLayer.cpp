/*
 * Keeps one mark per reel and cell. The setters take a copy from Of, change it and hand it to
 * Show, which builds the tile if there is none, paints it, stores the mark and places the tiles. A
 * change that doesn't go through Show is lost.
 */
#include "slots/spare/CascadeCellModifierLayer.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/cascade/CascadeSlotView.h"

namespace slots {
namespace {
const Component::Known<CascadeCellModifierLayer> known;
}

CascadeCellModifierLayer::Mark CascadeCellModifierLayer::Of(int reel, int cell) const {
  auto found = marks.find({reel, cell});
  return found == marks.end() ? Mark{} : found->second;
}

bool CascadeCellModifierLayer::IsOnBoard(int reel, int cell) const {
  ReelBase* on = NeedInParents<CascadeSlotView>()->ReelsSpinner()->ReelAt(reel);
  return on && cell >= 0 && cell < on->RowCount();
}

void CascadeCellModifierLayer::SetTier(int reel, int cell, int tier) {
  if (!IsOnBoard(reel, cell)) return;
  // Below 1 the whole mark goes, with its multiplier; other changes of tier keep the multiplier.
  if (tier < 1) return Clear(reel, cell);
  Mark mark = Of(reel, cell);
  mark.tier = std::min(tier, maxTier);
  Show(reel, cell, mark);
}

void CascadeCellModifierLayer::SetMultiplier(int reel, int cell, int value) {
  Mark mark = Of(reel, cell);
  // A value of 1 or less starts no mark; on a marked cell it hides the label but keeps the tile.
  if (!IsOnBoard(reel, cell) || (value <= 1 && mark.tier == 0)) return;
  mark.tier = std::max(1, mark.tier);
  mark.multiplier = std::max(0, value);
  Show(reel, cell, mark);
}

void CascadeCellModifierLayer::Show(int reel, int cell, Mark mark) {
  if (!mark.tile) mark.tile = tile.Build(Host());
  static const std::vector<Color> greens{
      {0.2f, 0.85f, 0.45f, 0.35f}, {0.2f, 0.85f, 0.45f, 0.55f}, {0.1f, 0.7f, 0.3f, 0.8f}};
  const std::vector<Color>& colors = tierColors.empty() ? greens : tierColors;
  // Tiers past the last colour share it: tier 5 with three colours takes index 2. The tier has to
  // be at least 1 here, as 0 would wrap the unsigned index.
  mark.tile->Need<Image>()->SetColor(colors[std::min(static_cast<size_t>(mark.tier), colors.size()) - 1]);
  if (Object* label = mark.tile->Child("Label")) {
    label->SetActive(mark.multiplier > 1);
    label->Need<Text>()->SetText("x" + std::to_string(mark.multiplier));
  }
  // Stored before the refresh, which walks the map, so that a new tile is placed, too.
  marks[{reel, cell}] = mark;
  RefreshPositions();
}

void CascadeCellModifierLayer::Clear(int reel, int cell) {
  if (Ref<Object> shown = Of(reel, cell).tile) shown->Destroy();
  marks.erase({reel, cell});
}

void CascadeCellModifierLayer::ClearAll() {
  while (!marks.empty()) Clear(marks.begin()->first.first, marks.begin()->first.second);
}

void CascadeCellModifierLayer::RefreshPositions() {
  for (const auto& [place, mark] : marks)
    if (SymbolContainer* twin =
            NeedInParents<CascadeSlotView>()->ReelsSpinner()->ReelAt(place.first)->GetTwinSymbol(place.second))
      mark.tile->SetWorldPosition(twin->Host()->WorldCenter());
}

}  // namespace slots
