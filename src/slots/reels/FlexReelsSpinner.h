#pragma once
#include <functional>
#include <string>
#include <vector>

#include "slots/reels/BaseReelsRandomizer.h"
#include "slots/reels/ReelFlex.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {

// Spins flex reels. Some may be held, and the number of rows may differ from reel to reel.
class FlexReelsSpinner : public ReelsSpinner {
 public:
  void OnCreate() override;

  std::vector<ReelFlex*> FlexReels() const;
  void SetupReels() override;
  void ResetReelToDefault(int reelId, int countElements, bool isLast);
  // Changes the number of rows on a reel within `duration` seconds. With 0 that happens at once, and `callback` isn't
  // called.
  void SetReelSize(int index, int size, float duration, std::function<void()> callback, bool resizeFakeGrid,
                   bool isRespinReel);
  void SpinReels() override;
  void SetUseCustomSpin(bool on) { needToUseCustomSpin = on; }     // uses `customStartReelDelay`
  void SetFinalSymbols(const std::vector<int>& symbols) override;  // -1: empty; ignored under a tall symbol
  void SetSymbolMeta(const std::vector<std::string>& meta) override;

  void AddFreezeReel(int indexReel) { reelsFreeze.push_back(indexReel); }
  bool IsFreezeReel(int indexReel) const;
  void RemoveAllFreezeReels() { reelsFreeze.clear(); }

  std::vector<FlexFakeReel*> FakeReels() const;

  // ---- no game calls these yet
  void ResetReelsToDefault(int countElements);
  void SetReadyToStop() { isReadyToStop = true; }
  void RemoveFreezeReel(int indexReel);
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
  std::vector<float> customStartReelDelay = field("customStartReelDelay");  // a delay for each reel
  std::vector<float> customStopReelDelay = field("customStopReelDelay");
  float customMultStartReelDelay = field("customMultStartReelDelay", 1.0f);
  float customMultStopReelDelay = field("customMultStopReelDelay", 1.0f);
  bool isReadyToStop = false, needToUseCustomSpin = true;

 private:
  void FillReels();
  void PlaceTwins(int reel, float cellSize);  // moves the twins of a reel whose cells have another size now
  std::vector<int> reelsFreeze;
  std::vector<std::vector<size_t>> headPlaces;  // of the final symbols of each reel, in the window
};

}  // namespace slots
