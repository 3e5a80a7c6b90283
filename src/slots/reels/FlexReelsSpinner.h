#pragma once
#include <functional>
#include <string>
#include <vector>

#include "slots/reels/BaseReelsRandomizer.h"
#include "slots/reels/ReelFlex.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {

// Turns flex reels: some may be held, and each may have rows of its own.
class FlexReelsSpinner : public ReelsSpinner {
 public:
  void OnCreate() override;

  std::vector<ReelFlex*> FlexReels() const;
  void SetupReels() override;
  void ResetReelsToDefault(int countElements);
  void ResetReelToDefault(int reelId, int countElements, bool isLast);
  // `size` rows on one reel, at once or over `duration` seconds (only then `callback` is called).
  void SetReelSize(int index, int size, float duration, std::function<void()> callback, bool resizeFakeGrid,
                   bool isRespinReel);
  void SpinReels() override;
  void SetUseCustomSpin(bool on) { needToUseCustomSpin = on; }  // the delays of each reel's own, where data has them
  void SetReadyToStop() { isReadyToStop = true; }
  void SetFinalSymbols(const std::vector<int>& symbols) override;  // -1: empty; ignored under a tall symbol
  void SetSymbolMeta(const std::vector<std::string>& meta) override;

  void AddFreezeReel(int indexReel) { reelsFreeze.push_back(indexReel); }
  void RemoveFreezeReel(int indexReel);
  bool IsFreezeReel(int indexReel) const;
  void RemoveAllFreezeReels() { reelsFreeze.clear(); }

  std::vector<FlexFakeReel*> FakeReels() const;
  Object* FakeReelsRoot() const;
  void SetFakeReelAsLastSibling(int index);
  void ResetFakeReelsSiblingIndexes();

 protected:
  float StartTime(int reel) const override;
  void PlanStops() override;
  bool IsHeld(int reel) const override;
  void ReportHeldReel(int reel) override;
  void ResetReel(ReelBase& reel) override;
  ReelFlex* FlexReel(int index) const;
  virtual float CellSize(int reel, int rows) const;

  Ref<BaseReelsRandomizer> reelsRandomizer = field("reelsRandomizer");
  Ref<FlexFakeReelsGrid> reelsGrid = field("reelsGrid");
  std::vector<float> customStartReelDelay = field("customStartReelDelay");  // in place of the regular ones
  std::vector<float> customStopReelDelay = field("customStopReelDelay");
  float customMultStartReelDelay = field("customMultStartReelDelay", 1.0f);
  float customMultStopReelDelay = field("customMultStopReelDelay", 1.0f);
  bool isReadyToStop = false, needToUseCustomSpin = true;

 private:
  void FillReels();
  void PlaceTwins(int reel, float cellSize);  // over the cells of a reel whose size has changed
  std::vector<int> reelsFreeze;
  std::vector<std::vector<size_t>> headPlaces;  // of the final symbols of each reel, in the window
};

}  // namespace slots
