#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/reels/FlexFakeReel.h"

namespace slots {

// Holds the twins of all cells in the window. Winning symbols are animated by their twins, which are drawn above the
// shadow and aren't cut by the edges of the reels.
class FlexFakeReelsGrid : public Component {
 public:
  const std::vector<Ref<SymbolFlex>>& GetSymbols(int reelIndex) const;
  void SetCountElements(int reelIndex, int countElements);
  void SetReelAsLastSibling(int index);  // in front of the others
  void ResetReelsSiblingIndexes();
  std::vector<FlexFakeReel*> FlexFakeReels() const { return {flexFakeReels.begin(), flexFakeReels.end()}; }
  Object* FlexReelsRoot() const { return flexReelsRoot; }

 private:
  FlexFakeReel* At(int index) const;
  std::vector<Ref<FlexFakeReel>> flexFakeReels = field("flexFakeReels");
  Ref<Object> flexReelsRoot = field("flexReelsRoot");
};

}  // namespace slots
