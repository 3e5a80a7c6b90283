/*
 * Fills, turns and stops a reel whose symbols can cover several cells. Both the offset moves of a
 * spin and the stopping routine go through OnScrolled. A cell that changes its end of the reel
 * comes to OnElementIndexChanged, which gives it a symbol from the strip, at random or from the
 * final ones. UpdateData may add cells for a tall symbol, so code that fills a resting reel lays
 * it out again. The final symbols must be set before the stop begins, as pickedSymbol counts down
 * through them.
 */
#include "slots/reels/ReelFlex.h"

#include "engine/base/Lists.h"

namespace slots {
namespace {
const Component::Known<ReelFlex> known;
}

void ReelFlex::OnCreate() {
  ScrollFlexExtension::OnCreate();
  Prepare();
}

const std::vector<Ref<SymbolFlex>>& ReelFlex::TwinSymbols() const {
  static const std::vector<Ref<SymbolFlex>> none;
  return reelsGrid ? reelsGrid->GetSymbols(reelIndex) : none;
}

SymbolContainer* ReelFlex::GetTwinSymbol(int index) const { return At(TwinSymbols(), index).Get(); }

// ---- symbols

// A symbol of three cells is a head that shows it and two placeholders that keep its room. They stay when a smaller one
// takes its place, or all that stands below would move up.
void ReelFlex::UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) {
  auto* head = static_cast<SymbolFlex*>(symbol);
  int size = std::max(1, static_cast<int>(data.SlotSize)), place = symbols.IndexOf(head);
  SlotIconWithMeta shown = data;  // may be the cell's own
  shown.SlotSize = static_cast<SlotSymbolSizeFlexType>(size);
  head->UpdateData(&shown);
  shown.SlotIcon = nullptr;
  // Runs size - 1 times: a head of size 3 without placeholders gets two, each linked to the cell
  // before it. They carry the full size but no icon.
  for (SymbolFlex* cell = head; --size > 0;) {
    SymbolFlex* next = cell->RightSymbol();
    cell = next ? next : AddElement(++place, cell);
    cell->UpdateData(&shown);
  }
}

bool ReelFlex::IsOnTop(SymbolFlex* symbol) const {
  return !config->topOverlaySymbols.empty() && Contains(config->topOverlaySymbols, symbol->SymbolId());
}

void ReelFlex::OnElementIndexChanged(SymbolFlex* movedElement) {
  bool fromAbove = movedElement == symbols[0];
  if (!fromAbove && LandFromBelow(movedElement)) return;
  if (!Lands() && !reelSequence.empty()) return UpdateData(movedElement, NextOfSequence());
  // While landing, the strip is no longer used: once the final symbols are all placed, what
  // follows is random.
  if (!Lands() || pickedSymbol < 0 || !fromAbove) return UpdateSymbolRandomly(movedElement, exceptedSymbols);
  newlyAddedSymbolId = finalSymbols[pickedSymbol];
  UpdateData(movedElement, FinalSymbol(pickedSymbol));
  // Final symbols come in from the bottom row up: with three of them, rows 2, 1 and 0, after which
  // pickedSymbol is -1.
  movedElement->SetSymbolIndex(pickedSymbol--);
}

std::vector<int> ReelFlex::RandomlySetupReel(const std::vector<int>& additionalExceptionSymbols) {
  std::vector<int> exceptions = config->startWindowExceptionSymbols, engaged;
  AddRangeUnique(exceptions, additionalExceptionSymbols);
  // Placeholders go first, so that each remaining cell can take a symbol of its own. The length is
  // read anew because it may shrink.
  for (int i = 0; i < symbols.Length(); ++i) RemoveTail(symbols[i]);
  // Goes upwards because a tall symbol inserts its placeholders below its head, which leaves the
  // indexes still to be visited unchanged.
  for (int i = symbols.Length() - 1; i >= 0; --i) {
    const SlotIcon* icon = config->GetRandomIcon(exceptions);
    if (!icon) break;
    UpdateData(symbols[i], {icon, {}, SlotSymbolSizeType::Single, icon->Size});
    AddUnique(engaged, icon->Id);
  }
  LayOut();
  AddIdenticalSymbols(engaged);
  return engaged;
}

void ReelFlex::SetupReel(int startIndex) {
  for (int i = 0; i < symbols.Length(); ++i) RemoveTail(symbols[i]);
  ReelBase::SetupReel(startIndex);
  LayOut();
}

SlotIconWithMeta ReelFlex::UpdateSymbolData(int index, int symbolId, const std::string& meta, bool updateTwinSymbol) {
  int before = symbols.Length();
  SlotIconWithMeta data = ReelBase::UpdateSymbolData(index, symbolId, meta, updateTwinSymbol);
  // A taller symbol has added placeholders. Only a resting reel is arranged and numbered again
  // here.
  if (symbols.Length() != before && reelState == ReelState::Stop) {
    LayOut();
    SetIndexesByPosition();
  }
  return data;
}

void ReelFlex::UpdateAllSymbols(int symbolId, const std::string& meta) {
  SlotIconWithMeta data = GenerateSlotIconDataWithMeta(symbolId, meta);
  for (SymbolFlex* cell : symbols) {
    // Each cell keeps its own size, and the cell is updated directly, so no placeholders are
    // added.
    data.SlotSize = cell->Type();
    cell->UpdateData(&data);
  }
}

// ---- movement

void ReelFlex::StartMoveReel() {
  reelState = ReelState::Spin;
  nextBelow = -1;
  isNudging = false;
  // Listeners run while the cells still have their row numbers, which the next line clears.
  MovementStarted.Raise(this);
  for (SymbolFlex* cell : symbols) cell->SetSymbolIndex(-1);
}

void ReelFlex::OnScrolled(Vec2 direction) {
  ScrollFlexExtension::OnScrolled(direction);
  Travel(direction.y);
  // Only downward movement counts: where a stop curve overshoots and swings back, the way back is
  // not subtracted.
  if (direction.y > 0 && (reelState == ReelState::Spin || reelState == ReelState::Stopping))
    Travelled.Raise(this, direction.y / std::max(1.0f, Pitch()));
}

float ReelFlex::StopDistance() const {
  // The cells before the last symbol, which is left out as a whole: 7 cells ending in a symbol of
  // size 3 give 4.
  int heads = symbols.Length() - Last()->GetSize();
  return contentHeight - TemplateHeight() + PlaceOf(heads) + Pitch() * static_cast<float>(heads);
}

void ReelFlex::MoveWinSymbols(float stopDuration, const Curve& stopCurve, ReelCallback callback) {
  MoveWinSymbolsWithOffset(stopDuration, stopCurve, std::move(callback), StopDistance());
}

void ReelFlex::MoveWinSymbolsWithOffset(float stopDuration, const Curve& stopCurve, ReelCallback callback,
                                        float distance) {
  CoMoveWinSymbols(stopDuration, stopCurve, std::move(callback), distance);
}

Routine ReelFlex::CoMoveWinSymbols(float stopDuration, Curve stopCurve, ReelCallback callback, float distance) {
  float moved = 0;
  for (float time = 0; stopDuration > 0 && time <= stopDuration;) {
    time += Time().delta;
    float way = stopCurve(Clamp01(time / stopDuration)) * distance;
    // Scrolls by the difference to the last frame. With a distance of 600, curve values of 0.5 and
    // then 0.6 scroll 300 and then 60; a falling curve scrolls back up.
    OnScrolled({0, way - std::exchange(moved, way)});
    co_await NextFrame();
  }
  // Makes up the remainder, so the total is exact even if the curve doesn't end at 1. With a
  // duration of 0 this is the whole movement.
  OnScrolled({0, distance - moved});
  FinishStop(callback);
}

void ReelFlex::MoveReel(float stopDuration, const Curve& stopCurve, ReelCallback callback, float offset) {
  moveTween = MoveYTo(scrollRect, scrollRect->Rect().position.y - offset, stopDuration)
                  .SetEase(stopCurve)
                  .OnComplete([this, callback = std::move(callback)] { FinishStop(callback); });
}

void ReelFlex::SetStopState() {
  reelState = ReelState::Stop;
  StopRoutines();
}

void ReelFlex::ResetReel(bool disableChangeCountElements) {
  SetStopState();
  // The callback is removed before the tween is completed, or completing it would report a stop to
  // whoever started the movement.
  moveTween.OnComplete({});
  moveTween.Complete();
  if (!disableChangeCountElements) {
    SetCountElements(0);  // the next player gets new cells
    SetCountElements(config->symbolsPerReel);
    SetFinalSymbols({});
  }
  FinishStop({});
  RandomlySetupReel();
  ResetPositions();
  FinishCellSize();
}

}  // namespace slots
