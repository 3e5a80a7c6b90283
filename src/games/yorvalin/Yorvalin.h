#pragma once
#include <memory>
#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "slots/kit/cells/ReelOverlay.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/kit/round/Toast.h"

// Yorvalin, a meadow above the clouds: a star that lands makes its whole reel wild, and the others turn again. Nessarin
// is the same game on New Year's Eve.
namespace games::yorvalin {
using namespace slots;

// One turn of the reels. Lines from the right follow those from the left.
struct Turn : LineOutput {
  Decimal Win = field("respin_line_win");
  Turn();
  bool PaysFromTheRight() const;
};

struct PlayYorvalinOutputParam : Turn {
  std::vector<Turn> Respins = field("respins");
  PlayYorvalinOutputParam();
};

// A star fills its reel as soon as it has landed. The rainbow that stands there shines until the round is over.
class FallingStars : public ReelOverlay {
 public:
  void OnReelStop(int reel) override;
  Routine CoPlay(LineOutputPtr result) override;  // until all have done so
  void Stop() override;
  bool Fills(int reel) const;
  void Fade();  // the rainbows

 private:
  Routine CoFill(int reel, int from);

  int wild = field("wild");
  Ref<Toast> fromRight = field("fromRight");  // why symbols at the right edge win
  Ref<CanvasGroup> arch = field("arch");      // above all of them: brighter with each
  float pause = field("pause", 0.22f);        // from one star to the next
  float shine = field("shine", 1.2f);         // of a full reel, before the round goes on
  int filling = 0;
};

// Stars larger than their cells: they lie over the reels' edge from their landing until the reels turn again.
class GreatStars : public SpinFeature {
 public:
  GreatStars() : SpinFeature(When::Called) {}
  void OnFrame() override;

 private:
  int wild = field("wild");
  float scale = field("scale", 1.2f);
};

// The reels that are full of stars stay, the others turn again, until no new star has come.
class StarRespins : public SpinFeature {
 public:
  StarRespins() : SpinFeature(When::WithBonus, BigWinGroup::Lines) {}  // one big-win popup, when all of them have shown
  Decimal WinAmount(const LineOutput& result) const override;
  bool IsDue(const LineOutput& result) const override;
  Routine CoPlay(LineOutputPtr result) override;
  void OnRest() override;  // its last lines come round again: those of the spin no longer lie there

 private:
  Routine CoTurn(std::shared_ptr<const Turn> turn, bool isLast);

  Ref<FallingStars> stars = field("stars");
  Ref<Toast> again = field("again");                                     // says what happens
  Ref<SlotBackgroundController> background = field("background");        // that changes meanwhile
  float turnTime = field("turnTime", 3.0f), rest = field("rest", 1.0f);  // the window is seen before it counts
};

}  // namespace games::yorvalin
