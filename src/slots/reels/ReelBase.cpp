/*
 * Keeps what reels of different forms share: the place in the strip, the final symbols of a spin,
 * and the twins and frames of the rows. A derived reel supplies cells and movement and takes the
 * symbols that come in from here. A row is found through the SymbolIndex of a cell, not its place,
 * so it has no cell until one has been given its number. A twin is a second view of a row, usually
 * filled from the cell before it takes the cell's place. FinishStop puts the reel to rest and then
 * calls back.
 */
#include "slots/reels/ReelBase.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Mask.h"

namespace slots {

Vec2 HangsAt(const Object& object) {
  Area area = object.LocalArea();
  return object.World()({area.Center().x, area.Max().y});
}

// Moves the object by the distance between its present upper edge and the wanted one: with the
// edge at 100, 130 wanted and a position of 40, it goes to 70. Its size must be final before.
void HangAt(Object& object, Vec2 place) { object.SetWorldPosition(object.WorldPosition() + place - HangsAt(object)); }

void ReelBase::Prepare() {
  anticipationAnimation = self->Get<core::IActivatable>();
  if (anticipationAnimation) anticipationAnimation->Deactivate();
  reelMask = self->GetBelow<Mask>(Inactive::Include);
  if (!config) return;
  // Tall symbols are excepted as well, since a symbol put in at random fills one cell and would
  // show a part without the rest.
  exceptedSymbols = config->spinRandomExceptionSymbols;
  for (const auto* tall : {&config->doubleSymbols, &config->tripleSymbols})
    exceptedSymbols.insert(exceptedSymbols.end(), tall->begin(), tall->end());
}

// ---- cells

SymbolContainer* ReelBase::GetSymbolOnReel(int index) const {
  // Cells marked -1 belong to no row, so the result is null while no cell stands for this one.
  for (int i = 0; i < CellCount(); ++i)
    if (SymbolContainer* cell = CellAt(i); cell && cell->SymbolIndex() == index) return cell;
  return nullptr;
}

std::vector<SymbolContainer*> ReelBase::GetAllSymbols() const {
  std::vector<SymbolContainer*> all;
  for (int i = 0; i < CellCount(); ++i) all.push_back(CellAt(i));
  return all;
}

std::vector<SymbolContainer*> ReelBase::GetAllTwinSymbols() const {
  std::vector<SymbolContainer*> all;
  for (int i = 0; i < TwinCount(); ++i) all.push_back(GetTwinSymbol(i));
  return all;
}

const SlotIcon* ReelBase::GetSymbolInfo(int index) const {
  SymbolContainer* cell = GetSymbolOnReel(index);
  return cell ? cell->Symbol() : nullptr;
}

// The first twin marks the top row. Cells 10 or more above it are skipped and keep their number;
// the others are numbered downwards, which needs them in order from the top. With four cells and
// the spare one above, places 1 to 3 become rows 0 to 2.
void ReelBase::SetIndexesByPosition() {
  SymbolContainer* first = GetTwinSymbol(0);
  if (!first) return;
  float top = first->Host()->WorldPosition().y + 10;
  for (int i = 0, row = 0; i < CellCount(); ++i)
    if (CellAt(i)->Host()->WorldPosition().y < top) CellAt(i)->SetSymbolIndex(row++);
}

// ---- what it shows next

void ReelBase::SetReelSequence(std::vector<int> sequence, int startSymbolIndex) {
  reelSequence = std::move(sequence);
  nextSymbolIndex = std::clamp(startSymbolIndex, 0, std::max(0, static_cast<int>(reelSequence.size()) - 1));
}

void ReelBase::MoveInSequence(int index) {
  int length = static_cast<int>(reelSequence.size());
  // Wraps both ways: in a strip of 20, index 20 becomes 0 and -1 becomes 19. The second remainder
  // is needed because that of a negative number is not positive in C++.
  nextSymbolIndex = length ? (index % length + length) % length : index;
}

void ReelBase::SetupReel(int startIndex) {
  int length = static_cast<int>(reelSequence.size());
  if (!length) return;
  // randomStart is tested before the index is taken for a place in the strip. An index past the
  // end starts at 0.
  if (startIndex == randomStart) nextSymbolIndex = Random::Shared().Next(length);
  else MoveInSequence(startIndex < length ? startIndex : 0);
  // The strip is read from the bottom cell up, the order in which symbols enter a reel that moves
  // down.
  for (int i = CellCount() - 1; i >= 0; --i) {
    SlotIconWithMeta data = NextOfSequence();
    data.SlotSize = SlotSymbolSizeFlexType::Single;
    UpdateData(CellAt(i), data);
  }
}

void ReelBase::SetFinalSymbols(std::vector<int> symbols) {
  finalSymbols = std::move(symbols);
  LandAgain();
}

// The picture and type of a symbol. If the client doesn't know the symbol, it gets those of an ordinary one, which
// promises no win. An id below 0 stands for no symbol.
static const SlotIcon* IconOf(const SlotGameConfig& config, int symbolId) {
  const SlotIcon* icon = config.GetIcon(symbolId);
  if (icon || symbolId < 0) return icon;
  MQLogger::LogError("Data is null. nextId = " + std::to_string(symbolId));
  std::vector<int> ordinary = config.GetSymbolsIdByType(SlotSymbolType::Low);
  // The id picks the ordinary symbol, so an unknown id gets the same one each time: 47 with five
  // of them gives index 2. Without ordinary symbols there is no icon.
  return ordinary.empty() ? nullptr : config.GetIcon(ordinary[static_cast<size_t>(symbolId) % ordinary.size()]);
}

SlotIconWithMeta ReelBase::Record(int symbolId, const std::string& meta) const {
  const SlotIcon* icon = IconOf(*config, symbolId);
  return {icon, meta, SlotSymbolSizeType::Single, icon ? icon->Size : SlotSymbolSizeFlexType::Single};
}

SlotIconWithMeta ReelBase::GenerateSlotIconDataWithMeta(int symbolId, const std::string& meta) const {
  return {IconOf(*config, symbolId), meta};
}

// Gives the symbol at nextSymbolIndex and then moves on, wrapping at the end. The strip must not
// be empty, which callers check before.
SlotIconWithMeta ReelBase::NextOfSequence() {
  newlyAddedSymbolId = reelSequence[nextSymbolIndex];
  MoveInSequence(nextSymbolIndex + 1);
  return Record(newlyAddedSymbolId);
}

SlotIconWithMeta ReelBase::FinalSymbol(int place) const {
  return Record(finalSymbols[place], At(finalSymbolsMeta, place));
}

void ReelBase::UpdateSymbolRandomly(SymbolContainer* movedElement, std::span<const int> excepted) {
  auto fits = [&](int id) { return std::find(excepted.begin(), excepted.end(), id) == excepted.end(); };
  const SlotIcon* icon = nullptr;
  if (reelSequence.empty()) {
    icon = config->GetRandomIcon(excepted);
  } else {
    // Each symbol of the strip has the same chance, however often it stands there.
    std::array<int, 64> ids;
    size_t count = 0;
    // Gathers each wanted id once, so the strip 1, 1, 1, 4 gives two ids. Once 64 are held, others
    // are passed over and the array can't overflow.
    auto collect = [&](auto wanted) {
      for (int id : reelSequence)
        if (wanted(id) && count < ids.size() && std::find(ids.begin(), ids.begin() + count, id) == ids.begin() + count)
          ids[count++] = id;
    };
    collect(fits);
    if (!count) {
      MQLogger::LogError(
          "Config file with an excepted symbols consist of all reel sequences ids. Reel sequence ids will be used");
      collect([](int) { return true; });
    }
    icon = config->GetIcon(Random::Shared().Pick(std::span(ids).first(count)));
  }
  // Without an icon the cell keeps its picture and newlyAddedSymbolId its value.
  if (!icon) return;
  newlyAddedSymbolId = icon->Id;
  UpdateData(movedElement, {icon, {}, SlotSymbolSizeType::Single, icon->Size});
}

// The count is fixed before the loop, as the list grows in it; added ids are not looked up in
// turn. With 3 shown and a group of 3 and 7, the list becomes 3, 7.
void ReelBase::AddIdenticalSymbols(std::vector<int>& ids) const {
  for (size_t i = 0, shown = ids.size(); i < shown; ++i)
    for (const auto& group : config->identicalSymbolsGroups)
      if (Contains(group, ids[i])) AddRangeUnique(ids, group);
}

SlotIconWithMeta ReelBase::UpdateSymbolData(int index, int symbolId, const std::string& meta, bool updateTwinSymbol) {
  SlotIconWithMeta data = Record(symbolId, meta);
  if (SymbolContainer* cell = GetSymbolOnReel(index)) UpdateData(cell, data);
  if (SymbolContainer* twin = updateTwinSymbol ? GetTwinSymbol(index) : nullptr) twin->UpdateData(&data);
  return data;
}

SlotIconWithMeta ReelBase::UpdateTwinSymbolData(int index, int symbolId, const std::string& meta) {
  SlotIconWithMeta data = Record(symbolId, meta);
  UpdateTwinMeta(index, data);
  return data;
}

// ---- movement

void ReelBase::Travel(float distance) {
  float seconds = Time().delta;
  if (blur <= 0 || seconds <= 0) return;
  // With a blurSpeed of 2000, 15 units in 1/60 second make 900 and stay sharp, 25 make 1500 and
  // get half the blur, 40 make 2400 and get all of it.
  float speed = std::abs(distance) / seconds;
  // There are only two degrees of blur, as a blurred picture has to be worked out for each.
  ShowBlur(speed < blurSpeed / 2 ? 0 : speed < blurSpeed ? blur / 2 : blur);
}

void ReelBase::ShowBlur(float radius) {
  if (radius == shownBlur) return;
  shownBlur = radius;
  for (int i = 0; i < CellCount(); ++i)
    if (SymbolContainer* cell = CellAt(i)) cell->ShowBlur(radius);
}

// State and pictures are settled before the callback, so whoever is called finds the reel at rest.
// The callback may be empty.
void ReelBase::FinishStop(const ReelCallback& callback) {
  reelState = ReelState::Stop;
  ShowBlur(0);
  HideReelAnticipationAnimation();
  if (callback) callback(reelIndex);
}

// nextBelow is the next row to come in from below and counts up, while pickedSymbol counts down
// for those from above. If no row is due, this returns false and the caller has to fill the cell.
bool ReelBase::LandFromBelow(SymbolContainer* moved) {
  if (!Lands() || nextBelow < 0 || nextBelow >= static_cast<int>(finalSymbols.size())) return false;
  UpdateData(moved, FinalSymbol(nextBelow));
  moved->SetSymbolIndex(nextBelow++);
  return true;
}

// Moves the reel by some rows to a new window, down if the number is positive, up if it is
// negative. In a window of three, 1 lets row 0 come in from above (pickedSymbol 0), and -1 lets
// row 2 come in from below (nextBelow 2). The rows that stay in the window get no new symbols,
// just new numbers at the end.
void ReelBase::NudgeReel(int down, std::vector<int> window, std::vector<std::string> texts, float seconds,
                         const Curve& curve, ReelCallback callback) {
  int most = static_cast<int>(window.size());
  down = std::clamp(down, -most, most);
  PrepareNudge();
  for (SymbolContainer* cell : GetAllSymbols()) cell->SetSymbolIndex(-1);
  SetFinalSymbols(std::move(window));
  SetSymbolMeta(std::move(texts));
  isNudging = true;
  pickedSymbol = std::max(down, 0) - 1;
  nextBelow = down < 0 ? std::max(0, RowCount() + down) : -1;
  // Going up, this cell appears without being recycled first, so it gets its symbol now. Going
  // down, nextBelow is -1 and nothing happens.
  LandFromBelow(CellAt(CellCount() - 1));  // the last cell is below the window already
  MoveRows(down, seconds, curve, [this, callback = std::move(callback)](int reel) {
    nextBelow = -1;
    isNudging = false;
    SetIndexesByPosition();
    callback(reel);
  });
}

void ReelBase::ShowReelAnticipationAnimation() {
  if (anticipationAnimation) anticipationAnimation->Activate({});
}
void ReelBase::HideReelAnticipationAnimation() {
  if (anticipationAnimation) anticipationAnimation->Deactivate();
}
void ReelBase::ChangeReelMaskVisibility(bool isShown) {
  if (reelMask) reelMask->SetEnabled(isShown);
}

// ---- symbols

namespace {
// Calls the function if this row has such a cell.
template <class F> void On(SymbolContainer* cell, F run) {
  if (cell) run(*cell);
}
}  // namespace

void ReelBase::ShowSymbol(int index) {
  On(GetSymbolOnReel(index), [](auto& cell) { cell.SetVisible(true); });
}
void ReelBase::HideSymbol(int index) {
  On(GetSymbolOnReel(index), [](auto& cell) { cell.SetVisible(false); });
}
void ReelBase::ShowSymbols() {
  for (int i = 0; i < CellCount(); ++i) On(CellAt(i), [](auto& cell) { cell.SetVisible(true); });
}
void ReelBase::HideAllSymbols() {
  for (int i = 0; i < CellCount(); ++i) On(CellAt(i), [](auto& cell) { FadeTo(cell.Group(), 0, 0.1f); });
}
void ReelBase::ShowSymbolAnticipationAnimation(int index) {
  On(GetSymbolOnReel(index), [](auto& cell) { cell.ShowAnticipationAnimation(); });
}
void ReelBase::ShowWinAnimation(int index, SlotWinLineAnimationType type) {
  On(GetSymbolOnReel(index), [&](auto& cell) { cell.ShowWinAnimation(type); });
}
void ReelBase::ShowWinAnimation(int index, SlotWinLineAnimationType type, Color color, Decimal score) {
  ShowWinAnimation(index, type);
  ShowMaskAndFrame(index, color, score);
}
void ReelBase::StopWinAnimation(int index, bool) {
  On(GetSymbolOnReel(index), [](auto& cell) { cell.StopAnimation(); });
}
void ReelBase::StopWinAnimations() {
  for (int i = 0; i < CellCount(); ++i) On(CellAt(i), [](auto& cell) { cell.StopAnimation(); });
}
void ReelBase::ApplyVisualEffectOnSymbol(int index, bool isOn) {
  On(GetSymbolOnReel(index), [&](auto& cell) { cell.ApplyVisualEffect(isOn); });
}

// ---- twins

void ReelBase::UpdateTwinMeta(int index, const SlotIconWithMeta& data) {
  On(GetTwinSymbol(index), [&](auto& twin) { twin.UpdateData(&data); });
}

void ReelBase::PlayBurst(int index) {
  On(GetTwinSymbol(index), [](auto& twin) { twin.PlayBurst(); });
}

void ReelBase::PlayLandAnimation(int index) {
  ShowWinAnimationWithTwin(index, SlotWinLineAnimationType::Short, true);
  PlayBurst(index);
}

void ReelBase::ShowTwin(int index, bool hideBaseSymbol) {
  On(GetSymbolOnReel(index), [&](auto& cell) {
    if (hideBaseSymbol) cell.SetVisible(false);
    if (cell.SymbolIconWithMeta()) UpdateTwinMeta(index, *cell.SymbolIconWithMeta());
  });
  On(GetTwinSymbol(index), [](auto& twin) { twin.SetVisible(true); });
}

void ReelBase::ShowTwinSmoothly(int index, float duration, bool hideBaseSymbol) {
  SymbolContainer *cell = GetSymbolOnReel(index), *twin = GetTwinSymbol(index);
  if (!twin) return;
  if (cell && cell->SymbolIconWithMeta()) UpdateTwinMeta(index, *cell->SymbolIconWithMeta());
  // The base symbol stays until the fade has ended, so the row doesn't look empty in between. The
  // Ref is tested because the cell may be gone by then, or is not to be hidden.
  FadeAnew(twin->Group(), 1, duration).OnComplete([base = Ref(hideBaseSymbol ? cell : nullptr)] {
    if (base) base->SetVisible(false);
  });
}

void ReelBase::HideTwin(int index, bool showSymbol) {
  if (showSymbol) ShowSymbol(index);
  On(GetTwinSymbol(index), [](auto& twin) { twin.SetVisible(false); });
}

void ReelBase::HideAllTwins() {
  for (int i = 0; i < TwinCount(); ++i)
    On(GetTwinSymbol(i), [](auto& twin) {
      twin.StopAnimation();
      twin.SetVisible(false);
    });
  ShowSymbols();
  HideMaskAndFrames();
}

void ReelBase::FadeThroughShadow(int index) {
  On(GetTwinSymbol(index), [&](auto& twin) { twin.FadeInThroughShadow(GetSymbolOnReel(index)); });
}

void ReelBase::ShowTwinAnimation(int index, SlotWinLineAnimationType type) {
  On(GetTwinSymbol(index), [&](auto& twin) {
    twin.SetVisible(true);
    twin.ShowWinAnimation(type);
  });
}

void ReelBase::ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType type, bool hideBaseSymbol) {
  SymbolContainer* cell = GetSymbolOnReel(index);
  if (!cell) return MQLogger::LogError("ShowWinAnimationWithTwin: Symbol is null");
  // Without a twin nothing would take the cell's place, so it stays visible.
  if (hideBaseSymbol && GetTwinSymbol(index)) cell->SetVisible(false);
  if (cell->SymbolIconWithMeta()) ShowWinAnimationWithTwin(index, type, *cell->SymbolIconWithMeta());
}

void ReelBase::ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType type, const SlotIconWithMeta& data) {
  UpdateTwinMeta(index, data);
  ShowTwinAnimation(index, type);
}

void ReelBase::ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType type, const SlotIconWithMeta& data,
                                        bool changeSiblingIndex, bool hideBaseSymbol) {
  if (hideBaseSymbol) HideSymbol(index);
  if (changeSiblingIndex) On(GetTwinSymbol(index), [](auto& twin) { twin.Host()->SetAsLast(); });
  ShowWinAnimationWithTwin(index, type, data);
}

void ReelBase::ShowWinAnimationWithTwin(int index, SlotWinLineAnimationType type, Color color, Decimal score,
                                        bool hideBaseSymbol, bool showFrame, Decimal multiplier) {
  ShowWinAnimationWithTwin(index, type, hideBaseSymbol);
  if (showFrame) ShowMaskAndFrame(index, color, score, false, multiplier);
}

void ReelBase::ShowWinAnimationWithTwinAndCounter(int index, SlotWinLineAnimationType type, Color color, Decimal score,
                                                  bool hideBaseSymbol) {
  ShowWinAnimationWithTwin(index, type, hideBaseSymbol);
  OnFrames(index, [&](MaskAndFrame& frame) {
    Surround(frame, index);
    frame.ShowCounter(color, score);
  });
}

void ReelBase::StopWinAnimationWithTwin(int index) {
  On(GetTwinSymbol(index), [](auto& twin) { twin.StopAnimation(); });
}
void ReelBase::StopWinAnimationsWithTwin() {
  for (int i = 0; i < TwinCount(); ++i) StopWinAnimationWithTwin(i);
}
// Each twin becomes the last in turn, which leaves them in the order of their rows whatever
// changeSiblingIndex did before.
void ReelBase::ResetTwinSymbolsSiblingIndexes() {
  for (int i = 0; i < TwinCount(); ++i) On(GetTwinSymbol(i), [](auto& twin) { twin.Host()->SetAsLast(); });
}

// ---- frames

template <class F> void ReelBase::OnFrames(int index, F run) {
  // Both lists go by row. Either can be shorter or have gaps, so a row has two frames, one or
  // none.
  for (auto* frames : {&masks, &twinMasks})
    if (index >= 0 && index < static_cast<int>(frames->size()))
      if (MaskAndFrame* frame = (*frames)[index]) run(*frame);
}

// Which part of a tall symbol one cell shows, and how many there are.
static std::pair<int, int> PartOf(SlotSymbolSizeType type) {
  int value = static_cast<int>(type);
  // The highest range comes first, as each is tested by its lower end alone. Value 4 is below 6
  // but not below 3, so it is part 1 of 3, counted from 0.
  for (auto [first, count] : {std::pair(6, 4), {3, 3}, {1, 2}})
    if (value >= first) return {value - first, count};
  return {0, 1};
}

void ReelBase::Surround(MaskAndFrame& frame, int index) const {
  SymbolContainer* cell = GetSymbolOnReel(index);
  if (!cell || !cell->Symbol()) return;
  float cells = std::max(1.0f, static_cast<float>(cell->SymbolIconWithMeta()->SlotSize));
  if (auto [part, count] = PartOf(cell->SymbolIconWithMeta()->SizeType); count > 1) {
    // Rows outside the window are cut off. With three rows, the middle of a triple in row 0 gives
    // first 0 and last 1, so the frame spans two cells.
    int first = std::max(0, index - part), last = std::min(RowCount() - 1, index - part + count - 1);
    cells = static_cast<float>(last - first + 1);
    cell = GetSymbolOnReel(first);
  }
  // The cells of a giant symbol are larger than those of the frame.
  auto unit = [](const Object& object) { return (object.World()({0, 1}) - object.WorldPosition()).Length(); };
  // unit is the length in the world of one step along the object's height. If the cell is scaled
  // twice as much as the frame, the frame needs twice the height.
  float larger = unit(*cell->Host()) / unit(*frame.Host());
  frame.Host()->SetSize({frame.Host()->Size().x, cell->Host()->Size().y * cells * larger});
  // Comes after the size, since HangAt measures the frame's upper edge as it is now.
  HangAt(*frame.Host(), HangsAt(*cell->Host()));
}

void ReelBase::ShowMaskAndFrame(int index, Color color, Decimal score, bool isFast, Decimal multiplier) {
  OnFrames(index, [&](MaskAndFrame& frame) {
    Surround(frame, index);
    frame.Show(color, score, isFast, multiplier);
  });
}
void ReelBase::ChangeSum(int index, Decimal to) {
  OnFrames(index, [&](MaskAndFrame& frame) { frame.Change(to); });
}
void ReelBase::HideMaskAndFrame(int index, bool isFast) {
  OnFrames(index, [&](MaskAndFrame& frame) { frame.Hide(isFast); });
}
void ReelBase::HideMaskAndFrameImmediately(int index) {
  OnFrames(index, [](MaskAndFrame& frame) { frame.HideImmediately(); });
}
void ReelBase::HideMaskAndFrames() {
  // Runs to the end of the longer list; OnFrames skips a list that has no such row.
  for (size_t i = 0; i < std::max(masks.size(), twinMasks.size()); ++i) HideMaskAndFrame(static_cast<int>(i));
}

// ---- animations of a game's own

void ReelBase::ShowSpecialAnimation(int index, const Param& param) {
  On(GetSymbolOnReel(index), [&](auto& cell) { cell.ShowSpecialAnimation(param); });
}
void ReelBase::StopSpecialAnimation(int index, const Param& param) {
  On(GetSymbolOnReel(index), [&](auto& cell) { cell.StopSpecialAnimation(param); });
}
void ReelBase::ShowTwinSymbolSpecialAnimation(int index, const Param& param) {
  On(GetTwinSymbol(index), [&](auto& twin) { twin.ShowSpecialAnimation(param); });
}
void ReelBase::StopTwinSymbolSpecialAnimation(int index, const Param& param) {
  On(GetTwinSymbol(index), [&](auto& twin) { twin.StopSpecialAnimation(param); });
}
// Reaches cells that stand for no row, too, but leaves the twins alone.
void ReelBase::StopAllSpecialAnimations(const Param& param) {
  for (int i = 0; i < CellCount(); ++i) On(CellAt(i), [&](auto& cell) { cell.StopSpecialAnimation(param); });
}

}  // namespace slots
