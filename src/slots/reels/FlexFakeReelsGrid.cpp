#include "slots/reels/FlexFakeReelsGrid.h"

#include "engine/base/Lists.h"

namespace slots {
namespace {
const Component::Known<FlexFakeReelsGrid> known;
}

FlexFakeReel* FlexFakeReelsGrid::At(int index) const { return engine::At(flexFakeReels, index).Get(); }

const std::vector<Ref<SymbolFlex>>& FlexFakeReelsGrid::GetSymbols(int reelIndex) const {
  static const std::vector<Ref<SymbolFlex>> none;
  FlexFakeReel* reel = At(reelIndex);
  return reel ? reel->GetSymbols() : none;
}

void FlexFakeReelsGrid::SetCountElements(int reelIndex, int countElements) {
  if (FlexFakeReel* reel = At(reelIndex)) reel->SetCountElements(countElements);
}

void FlexFakeReelsGrid::SetReelAsLastSibling(int index) {
  if (FlexFakeReel* reel = At(index)) reel->Host()->SetAsLast();
}

void FlexFakeReelsGrid::ResetReelsSiblingIndexes() {
  for (FlexFakeReel* reel : flexFakeReels)
    if (reel) reel->Host()->SetAsLast();
}

}  // namespace slots
