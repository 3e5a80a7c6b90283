#pragma once
#include "slots/kit/LineServices.h"
#include "slots/kit/LineSymbol.h"
#include "slots/kit/ReelAnticipation.h"
#include "slots/kit/SlotDebugOptions.h"

// Brellow, the plainest slot: lions, cats and free spins. Everything it does is the kit's; what it is stands in
// assets/games/brellow.
namespace games::brellow {
using namespace slots;

using BrellowWinningLine = LineWin;
using BrellowSpecial = LineSpecial;

struct PlayBrellowOutputParam : LineOutput {
  int SpecExpSymb = field("spec_exp_symb");
};

class BrellowSlotView : public LineSlotView {
 protected:
  LineOutputPtr ReadOutput(const Json& output) const override { return Read<PlayBrellowOutputParam>(output); }
};

class BrellowLines : public LineTable {};
class BrellowSymbol : public LineSymbol {};
class BrellowSpinService : public LineSpinService {};
class BrellowWinService : public LineWinService {};
class BrellowMiniGameService : public LineMiniGameService {};
class BrellowBonusGame : public FreeSpinAward {};
class BrellowAnticipationAnimation : public ReelAnticipation {};
class BrellowBlinkingBackground : public SlotBlinkingBackground {};

class BrellowDebugOptions : public SlotDebugOptions {
 public:
  GameName GetGameName() const override { return GameName::Brellow; }
  void WinThreeScatters() const { PlayAnswer("three-scatters"); }
  void FailTwoScatters() const { PlayAnswer("two-scatters"); }
};

}  // namespace games::brellow
