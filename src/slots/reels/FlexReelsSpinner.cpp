#include "slots/reels/FlexReelsSpinner.h"

#include "engine/base/Lists.h"
#include "slots/reels/PortraitReels.h"

namespace slots {
namespace {
const Component::Known<FlexReelsSpinner> known;
}

void FlexReelsSpinner::OnCreate() {
  ReelsSpinner::OnCreate();
  if (!reelsRandomizer) reelsRandomizer = Get<BaseReelsRandomizer>();
  if (!reelsRandomizer) reelsRandomizer = Host()->Add<LeftToRightReelsRandomizer>();
}

ReelFlex* FlexReelsSpinner::FlexReel(int index) const { return dynamic_cast<ReelFlex*>(ReelAt(index)); }

std::vector<ReelFlex*> FlexReelsSpinner::FlexReels() const {
  std::vector<ReelFlex*> all;
  for (int i = 0; i < ReelsCount(); ++i) all.push_back(FlexReel(i));
  return all;
}

// ---- size

void FlexReelsSpinner::SetupReels() {
  StartUpdates();
  for (int i = 0; i < ReelsCount(); ++i) {
    FlexReel(i)->Init();
    if (reelsGrid) reelsGrid->SetCountElements(FlexReel(i)->ReelIndex(), FlexReel(i)->Rows());
  }
  FillReels();
}

void FlexReelsSpinner::FillReels() {
  isReadyToStop = false;
  reelsRandomizer->RandomlySetup(this);
  SetDefaultFinalSymbols();
}

// A game whose reels never change needs no table of sizes.
float FlexReelsSpinner::CellSize(int reel, int rows) const {
  auto* tall = Get<PortraitReels>();
  return config->cellSizes.empty() ? FlexReel(reel)->TemplateHeight()
                                   : config->GetCellSize(rows) * (tall ? tall->Times() : 1);
}

void FlexReelsSpinner::PlaceTwins(int reel, float cellSize) {
  Object* cells = FlexReel(reel)->GetContentTransform();
  Vec2 down = cells->World()({0, -cellSize - FlexReel(reel)->Padding()}) - cells->WorldPosition(),
       place = HangsAt(*cells);
  for (SymbolFlex* twin : FlexReel(reel)->TwinSymbols()) {
    if (twin) {
      twin->SetCellSize(cellSize);
      HangAt(*twin->Host(), place);
    }
    place = place + down;
  }
}

void FlexReelsSpinner::ResetReelsToDefault(int countElements) {
  for (int i = 0; i < ReelsCount(); ++i) ResetReelToDefault(i, countElements, i + 1 == ReelsCount());
}

void FlexReelsSpinner::ResetReelToDefault(int reelId, int countElements, bool isLast) {
  float height = CellSize(reelId, countElements);
  FlexReel(reelId)->ReInit(countElements, height, false);
  PlaceTwins(reelId, height);
  if (isLast) FillReels();
  isReadyToStop = false;
}

void FlexReelsSpinner::SetReelSize(int index, int size, float duration, std::function<void()> callback,
                                   bool resizeFakeGrid, bool isRespinReel) {
  ReelFlex* reel = FlexReel(index);
  float height = CellSize(index, size);
  reel->SetSize(height, height, size + 1, isRespinReel);
  reel->SetCountElements(size);
  if (duration > 0) reel->SetCellSize(height, duration, std::move(callback));
  else reel->SetCellSize(height);
  if (!reelsGrid || !resizeFakeGrid) return;
  reelsGrid->SetCountElements(index, size);
  PlaceTwins(index, height);
}

// ---- a spin

void FlexReelsSpinner::SpinReels() {
  isReadyToStop = false;
  ReelsSpinner::SpinReels();
}

float FlexReelsSpinner::StartTime(int reel) const {
  size_t at = static_cast<size_t>(FirstOf(reel));
  return needToUseCustomSpin && at < customStartReelDelay.size() ? customStartReelDelay[at] * customMultStartReelDelay
                                                                 : ReelsSpinner::StartTime(reel);
}

// Reels stop one after the other. Held reels are skipped, and joined ones count as a single reel.
void FlexReelsSpinner::PlanStops() {
  int turning = 0;
  for (size_t i = 0; i < reels.size(); ++i) {
    int reel = static_cast<int>(i), first = FirstOf(reel);
    if (!IsHeld(reel) && first == reel) ++turning;
    bool own = needToUseCustomSpin && i < customStopReelDelay.size();
    currentStopDelay =
        own ? customStopReelDelay[i] * customMultStopReelDelay : stopReelDelay * static_cast<float>(turning);
    stopTimeDelays[i] = first == reel ? currentStopDelay : stopTimeDelays[first];
  }
}

bool FlexReelsSpinner::IsHeld(int reel) const {
  return !reelsFreeze.empty() && IsFreezeReel(FlexReel(reel)->ReelIndex());
}

void FlexReelsSpinner::ReportHeldReel(int reel) {
  FlexReel(reel)->StopReel();
  Land(reel);
  OnReelStopping(reel);
}

bool FlexReelsSpinner::IsFreezeReel(int indexReel) const { return Contains(reelsFreeze, indexReel); }

void FlexReelsSpinner::RemoveFreezeReel(int indexReel) {
  auto at = std::find(reelsFreeze.begin(), reelsFreeze.end(), indexReel);
  if (at != reelsFreeze.end()) reelsFreeze.erase(at);
}

void FlexReelsSpinner::SetFinalSymbols(const std::vector<int>& symbols) {
  int width = config->reelsAmount, count = static_cast<int>(symbols.size());
  headPlaces.assign(reels.size(), {});
  for (int i = 0; i < std::min(width, ReelsCount()); ++i) {
    std::vector<int> heads;
    for (int row = 0; row < FlexReel(i)->Rows() && i + row * width < count; ++row) {
      size_t place = static_cast<size_t>(i + row * width);
      if (symbols[place] == -1) continue;
      heads.push_back(symbols[place]);
      headPlaces[i].push_back(place);
      row += std::max(1, static_cast<int>(config->GetSizeById(symbols[place]))) - 1;
    }
    FlexReel(i)->SetFinalSymbols(std::move(heads));
  }
  TellGiant(symbols);
}

void FlexReelsSpinner::SetSymbolMeta(const std::vector<std::string>& meta) {
  for (size_t i = 0; i < headPlaces.size(); ++i) {
    std::vector<std::string> heads;
    for (size_t place : headPlaces[i]) heads.push_back(At(meta, place));
    reels[i]->SetSymbolMeta(std::move(heads));
  }
  TellGiant(meta);
}

void FlexReelsSpinner::ResetReel(ReelBase& reel) { dynamic_cast<ReelFlex&>(reel).ResetReel(false); }

// ---- twins

std::vector<FlexFakeReel*> FlexReelsSpinner::FakeReels() const {
  return reelsGrid ? reelsGrid->FlexFakeReels() : std::vector<FlexFakeReel*>();
}
Object* FlexReelsSpinner::FakeReelsRoot() const { return reelsGrid ? reelsGrid->FlexReelsRoot() : nullptr; }
void FlexReelsSpinner::SetFakeReelAsLastSibling(int index) {
  if (reelsGrid) reelsGrid->SetReelAsLastSibling(index);
}
void FlexReelsSpinner::ResetFakeReelsSiblingIndexes() {
  if (reelsGrid) reelsGrid->ResetReelsSiblingIndexes();
}

}  // namespace slots
