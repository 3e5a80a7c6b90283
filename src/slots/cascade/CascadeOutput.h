#pragma once
#include <memory>
#include <string>
#include <vector>

#include "slots/kit/round/LineOutput.h"

namespace slots {

// Symbols that have won together. Places are those of the window, row by row.
struct CascadeWinCombination {
  int SymbolId = field("symb", -1);
  Decimal WinAmount = field("win");
  std::vector<int> Positions = field("pos");
  std::vector<std::string> Multipliers = field("mult");  // which of the answer's multipliers lie among them
  int Line = 0, Pc = 0;                                  // where lines pay: which one, and so many cells of it
  CascadeWinCombination();
};

// What has won disappears, the rest falls, and others come from above.
struct CascadeStep {
  std::vector<CascadeWinCombination> WinCombinations = field("win_combinations");
  // Won by this step; with those before.
  Decimal WinAmount = field("current_win"), TotalCascadeWin = field("total_cascade_win");
  std::vector<int> Removed = field("winning_positions");
  std::vector<int> WindowAfter = field("window_after");
  std::vector<std::string> WindowMiscAfter = field("windowmisc_after");
  int Multiplier = 0;  // collected so far
  CascadeStep();
};

// The result of a spin whose symbols fall. Games call things by several names; the texts beside symbols all become
// "x5".
struct CascadeOutput : LineOutput {
  std::vector<CascadeStep> Cascades = field("cascades");
  Decimal SpinWin = 0;  // of this spin alone, also within a series
  CascadeOutput();

  bool IsFreeSpin() const { return Mode == "FG"; }
  Decimal ScatterWin() const { return Special ? Special->Win : 0; }
  bool HasBonus() const override { return AwardsFreeSpins(); }  // scatters that only pay do so with the cascades
  Decimal ScattersWin() const override { return 0; }
  const std::vector<int>& LastWindow() const override {
    return Cascades.empty() ? Window : Cascades.back().WindowAfter;
  }
  const std::vector<std::string>& LastTexts() const {
    return Cascades.empty() ? WindowMisc : Cascades.back().WindowMiscAfter;
  }

  static int MultiplierOf(const std::string& text);  // of "x5"; 0 without one
};
using CascadeOutputPtr = std::shared_ptr<const CascadeOutput>;

}  // namespace slots
