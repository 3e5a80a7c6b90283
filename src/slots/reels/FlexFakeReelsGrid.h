#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/reels/FlexFakeReel.h"

namespace slots {

// A cell over each cell of the window: no reel's edge cuts what moves there, and it shows above the slot's shadow.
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
