#pragma once
#include <vector>

#include "slots/reels/Reel.h"
#include "slots/reels/ReelsSpinner.h"

namespace slots {

struct ReelsVerticalGroup {
  std::vector<Ref<Reel>> Group = field("group");
};

// Spins classic reels. With `singleSymbolReels` each cell has a reel of its own, and the groups are the columns.
class ClassicReelsSpinner : public ReelsSpinner {
 public:
  std::vector<Reel*> Reels() const override;
  void SetupReels() override;

 protected:
  void ResetReel(ReelBase& reel) override;

 private:
  Routine CoFillReels();
  void FillColumns(const std::vector<std::vector<Reel*>>& columns);

  bool singleSymbolReels = field("singleSymbolReels", false);
  std::vector<ReelsVerticalGroup> reelsVerticalGroups = field("reelsVerticalGroups");
};

}  // namespace slots
