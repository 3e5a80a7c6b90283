/*
 * Moves a column of cells past a window and decides what a cell shows when it is recycled to the
 * other end. Place 0 is the topmost cell and a positive offset moves the reel down, so in a spin
 * new symbols enter at the top. OnElementIndexChanged picks a final symbol, the next part of a
 * tall one, the strip's next symbol or a random one. After StartMoveReel a tweened movement brings
 * the reel to its end, and CoFinish then corrects the window if needed and lets FinishStop report
 * the stop.
 */
#include "slots/reels/Reel.h"

#include "engine/base/Lists.h"

namespace slots {
namespace {
const Component::Known<Reel> known;
}

void Reel::OnCreate() {
  ScrollExtension::OnCreate();
  Prepare();
  ResetPositions();
}

SymbolContainer* Reel::CellAt(int place) const { return dynamic_cast<SymbolContainer*>(elements[place].Get()); }

SymbolContainer* Reel::GetTwinSymbol(int index) const {
  return index >= 0 && index < TwinCount() ? twinSymbols[index].Get() : nullptr;
}

// ---- symbols of several cells: each shows its part of the picture

namespace {
using enum SlotSymbolSizeType;

// Counted from the top. The part above another has the number before it.
SlotSymbolSizeType PartOf(int height, int row) {
  // Heights are 1, 2 or 3, as HeightOf gives them. The parts of a picture have consecutive values,
  // so PartOf(3, 1) is one after TripleTop, the middle part.
  if (height < 2) return Single;
  return static_cast<SlotSymbolSizeType>(static_cast<int>(height == 2 ? DoubleTop : TripleTop) + row);
}
SlotSymbolSizeType Next(SlotSymbolSizeType part, bool above) {
  return static_cast<SlotSymbolSizeType>(static_cast<int>(part) + (above ? -1 : 1));
}
}  // namespace

int Reel::HeightOf(int symbolId) const {
  return Contains(config->doubleSymbols, symbolId) ? 2 : Contains(config->tripleSymbols, symbolId) ? 3 : 1;
}

// Looking up, a top part ends the picture; looking down, a bottom part does. The middle of a
// triple goes on both ways, a single cell neither way.
bool Reel::GoesOn(int place, bool above) const {
  SymbolContainer* cell = place >= 0 && place < CellCount() ? CellAt(place) : nullptr;
  if (!cell || !cell->Symbol()) return false;
  SlotSymbolSizeType part = cell->SymbolIconWithMeta()->SizeType;
  return part != Single && part != (above ? DoubleTop : DoubleBottom) && part != (above ? TripleTop : TripleBottom);
}

// Tall symbols grow from the cell below; only one that comes in from below hangs from the cell above.
void Reel::UpdateData(SymbolContainer* symbol, const SlotIconWithMeta& data) {
  if (!symbol) return;
  SlotIconWithMeta shown = data;
  int height = data.SlotIcon ? HeightOf(data.SlotIcon->Id) : 1, place = 0;
  while (place < CellCount() && CellAt(place) != symbol) ++place;
  auto follows = [&](int other, bool above) {
    return height > 1 && GoesOn(other, above) && CellAt(other)->SymbolId() == data.SlotIcon->Id;
  };
  // Starts with the lowest part and changes it if a neighbour holds the same symbol unfinished:
  // above a TripleBottom this cell becomes the middle. Cells therefore have to be filled from the
  // bottom up.
  shown.SizeType = PartOf(height, height - 1);
  if (follows(place + 1, true)) shown.SizeType = Next(CellAt(place + 1)->SymbolIconWithMeta()->SizeType, true);
  else if (place == CellCount() - 1 && follows(place - 1, false))
    shown.SizeType = Next(CellAt(place - 1)->SymbolIconWithMeta()->SizeType, false);
  symbol->UpdateData(&shown);
}

// ---- what comes in

void Reel::OnElementIndexChanged(SymbolContainer* moved) {
  if (!moved) return;
  bool fromAbove = moved == CellAt(0);
  if (fromAbove && Lands() && pickedSymbol >= 0) return LandFinalSymbol(moved);
  if (!fromAbove && LandFromBelow(moved)) return;
  // If the neighbouring cell shows a part of a tall symbol, the next part of that comes first.
  int neighbour = fromAbove ? 1 : CellCount() - 2;
  bool isNextPart = GoesOn(neighbour, fromAbove);
  // The strip moves on by one symbol even if the cell shows the next part of a tall symbol
  // instead, so it keeps pace with the cells.
  if (!Lands() && !reelSequence.empty()) {
    SlotIconWithMeta next = NextOfSequence();
    UpdateData(moved, isNextPart ? *CellAt(neighbour)->SymbolIconWithMeta() : next);
  } else if (isNextPart) {
    UpdateData(moved, *CellAt(neighbour)->SymbolIconWithMeta());
  } else {
    UpdateSymbolRandomly(moved, exceptedSymbols);
  }
  newlyAddedSymbolId = moved->SymbolId();
}

// The cell that enters first ends up lowest, so the rows are taken from the bottom up. With three
// rows pickedSymbol goes 2, 1, 0 and ends at -1.
void Reel::LandFinalSymbol(SymbolContainer* moved) {
  int row = pickedSymbol--;
  SlotIconWithMeta data = FinalSymbol(row);
  // The bottom row enters first, and the cell below it is at place 1 now. That cell must be ready
  // before UpdateData looks at it to choose the part for this one.
  if (row == static_cast<int>(finalSymbols.size()) - 1) MakeRoomForBottom(data, 1);
  newlyAddedSymbolId = finalSymbols[row];
  UpdateData(moved, data);
  moved->SetSymbolIndex(row);
  auto isOnTop = [&](SymbolContainer* cell) { return cell && Contains(config->topOverlaySymbols, cell->SymbolId()); };
  if (isOnTop(moved) && !isOnTop(CellAt(1))) moved->Host()->SetAsLast();
}

// The cell below the window shows the next part of a symbol that the bottom row cuts, and no part without its symbol.
void Reel::MakeRoomForBottom(const SlotIconWithMeta& bottom, int below) {
  if (below >= CellCount()) return;
  int id = finalSymbols.back(), height = HeightOf(id), inWindow = 0;
  // Counts the visible rows of the bottom symbol. A triple with just its top in the last row has
  // inWindow 1 and missing 2, so the cell below gets PartOf(3, 1), the middle.
  for (size_t row = finalSymbols.size(); row > 0 && inWindow < height && finalSymbols[row - 1] == id; --row) ++inWindow;
  int missing = height - inWindow;
  // This cell may still show the rest of an older tall symbol. The replacement is one cell high,
  // as exceptedSymbols includes the tall ones.
  if (int last = below + (missing > 0); GoesOn(last, true)) UpdateSymbolRandomly(CellAt(last), exceptedSymbols);
  if (!missing) return;
  SlotIconWithMeta part = bottom;
  part.SizeType = PartOf(height, height - missing);
  // Bypasses the reel's own UpdateData, which would work out the part anew.
  CellAt(below)->UpdateData(&part);
}

// ---- the window between spins

void Reel::RandomlySetupReel(const std::optional<std::vector<int>>& additiveExceptionSymbols) {
  std::vector<int> exceptions = config->startWindowExceptionSymbols;
  if (additiveExceptionSymbols) {
    AddRangeUnique(exceptions, *additiveExceptionSymbols);
    AddRangeUnique(exceptions, config->wildSymbolsIds);
  }
  randomlyEngagedSymbols.clear();
  for (int i = CellCount() - 1; i >= 0; --i) {
    const SlotIcon* icon = config->GetRandomIcon(exceptions);
    if (!icon) return;
    AddUnique(randomlyEngagedSymbols, icon->Id);
    UpdateData(CellAt(i), {icon});
  }
  AddIdenticalSymbols(randomlyEngagedSymbols);
  for (int i = 0; i < CellCount(); ++i)
    if (Contains(config->topOverlaySymbols, CellAt(i)->SymbolId())) CellAt(i)->Host()->SetAsLast();
}

void Reel::FirstSetupReel(std::vector<int>& usedExceptionSymbols) {
  if (reelSequence.empty()) return;
  std::vector<int> exceptions = usedExceptionSymbols;
  AddRangeUnique(exceptions, config->startWindowExceptionSymbols);
  nextSymbolIndex = Random::Shared().Next(static_cast<int>(reelSequence.size()));
  for (int i = CellCount() - 1; i >= 0; --i) {
    SlotIconWithMeta data = NextOfSequence();
    // This place is checked against the reels before: if one shows 5 here, 5 joins the shared list
    // and the next reel replaces a 5 of its own. Id 0 stays even when listed.
    if (i == 2) {
      if (data.SlotIcon && data.SlotIcon->Id != 0 && Contains(exceptions, data.SlotIcon->Id))
        data.SlotIcon = config->GetRandomIcon(exceptions);
      if (data.SlotIcon) usedExceptionSymbols.push_back(data.SlotIcon->Id);
    }
    UpdateData(CellAt(i), data);
  }
}

// ---- movement

void Reel::StartMoveReel() {
  reelState = ReelState::Spin;
  nextBelow = -1;
  isNudging = false;
  for (int i = 0; i < CellCount(); ++i) CellAt(i)->SetSymbolIndex(-1);
  ResetPositionsQuietly();
  lastPlace = contentTransform->Rect().position.y;
}

void Reel::MoveReel(float offset) {
  contentTransform->SetPosition(contentTransform->Rect().position - Vec2{0, offset});
}

void Reel::ResetPositions() {
  ScrollExtension::ResetPositions();
  winSymbolsOffset = (padding + TemplateHeight()) * static_cast<float>(RowCount());
  lastPlace = contentTransform->Rect().position.y;  // moving the content back doesn't count as movement of the reel
}

void Reel::OnScrolled(Vec2 position) {
  ScrollExtension::OnScrolled(position);
  float place = contentTransform->Rect().position.y;
  Travel(std::exchange(lastPlace, place) - place);
}

void Reel::MoveContent(float target, float duration, const Curve& curve, std::function<void()> done) {
  moveTween = MoveYTo(contentTransform, target, duration).SetEase(curve).OnComplete(std::move(done));
}

void Reel::MoveWinSymbols(float stopDuration, const Curve& stopCurve, ReelCallback callback) {
  // At the target, the cell that is first now lies one window height below the content's zero.
  // With a window of 630 and that cell at 420 the target is -1050.
  float target = -winSymbolsOffset - elementsRectTransforms[0]->Rect().position.y;
  MoveContent(target, stopDuration, stopCurve, [this, target, callback = std::move(callback)] {
    contentTransform->SetPosition({contentTransform->Rect().position.x, target});
    CoFinish(callback);
  });
}

void Reel::MoveWinSymbolsWithOffset(float stopDuration, const Curve& stopCurve, ReelCallback callback, float offset) {
  MoveReel(stopDuration, stopCurve, std::move(callback), winSymbolsOffset + offset);
}

void Reel::PrepareNudge() {
  // The first cell is then the spare one above the window; a nudge needs it below.
  if (contentTransform->Rect().position.y + elementsRectTransforms[0]->Rect().position.y > TemplateHeight() / 2)
    MoveFirstToLast();
}

void Reel::MoveRows(int down, float seconds, const Curve& curve, ReelCallback callback) {
  MoveReel(seconds, curve, std::move(callback), (TemplateHeight() + padding) * static_cast<float>(down));
}

void Reel::MoveReel(float stopDuration, const Curve& stopCurve, ReelCallback callback, float offset) {
  MoveContent(contentTransform->Rect().position.y - offset, stopDuration, stopCurve,
              [this, callback = std::move(callback)] { CoFinish(callback); });
}

// The last cells are recycled only after the last movement.
Routine Reel::CoFinish(ReelCallback callback) {
  // The callback is a parameter by value, so it stays alive in the routine while this waits.
  co_await NextFrame();
  if (reelState == ReelState::Spin) co_return;  // the next spin has begun
  // A pickedSymbol other than -1 means that final rows have not come in; HasMisplacedSymbols finds
  // those that show the wrong symbol.
  if (IsFastSpinsSafeguardEnabled() && (pickedSymbol != -1 || HasMisplacedSymbols())) EnsureProperSymbols();
  FinishStop(callback);
}

bool Reel::HasMisplacedSymbols() const {
  for (int i = 0; i < CellCount(); ++i) {
    int row = CellAt(i)->SymbolIndex();
    if (row >= 0 && row < static_cast<int>(finalSymbols.size()) && CellAt(i)->SymbolId() != finalSymbols[row])
      return true;
  }
  return false;
}

void Reel::EnsureProperSymbols() {
  ResetPositions();
  int rows = static_cast<int>(finalSymbols.size());
  for (int i = CellCount() - 1; i >= 0; --i) {
    bool inWindow = i < rows;
    // After ResetPositions place and row are the same, so the cell below the window is at place
    // `rows`. It is prepared before the bottom row is filled.
    if (i == rows - 1) MakeRoomForBottom(FinalSymbol(i), rows);
    if (inWindow) UpdateData(CellAt(i), FinalSymbol(i));
    else UpdateSymbolRandomly(CellAt(i), exceptedSymbols);
    CellAt(i)->SetSymbolIndex(inWindow ? i : -1);
  }
  pickedSymbol = -1;
}

void Reel::SetStopState() {
  reelState = ReelState::Stop;
  if (moveTween.IsAlive()) moveTween.Complete();
}

void Reel::ResetReel() {
  StopRoutines();
  moveTween.Kill();
  // The empty callback puts the reel to rest without reporting a stop.
  FinishStop({});
  RandomlySetupReel();
  ResetPositions();
}

}  // namespace slots
