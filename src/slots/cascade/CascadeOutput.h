#pragma once
#include <memory>
#include <string>
#include <vector>

#include "slots/kit/round/LineOutput.h"

namespace slots {

// Symbols that have won together. Cells are numbered row by row.
struct CascadeWinCombination {
  int SymbolId = field("symb", -1);
  Decimal WinAmount = field("win");
  std::vector<int> Positions = field("pos");
  std::vector<std::string> Multipliers = field("mult");  // the multipliers on these symbols
  int Line = 0, Pc = 0;                                  // in games with lines: the line, and how many cells have won
  CascadeWinCombination();
};

// One cascade: the winning symbols disappear, the others fall, and new ones come from above.
struct CascadeStep {
  std::vector<CascadeWinCombination> WinCombinations = field("win_combinations");
  // What this step has won, and what all steps have won so far.
  Decimal WinAmount = field("current_win"), TotalCascadeWin = field("total_cascade_win");
  std::vector<int> Removed = field("winning_positions");
  std::vector<int> WindowAfter = field("window_after");
  std::vector<std::string> WindowMiscAfter = field("windowmisc_after");
  int Multiplier = 0;  // the sum of the multipliers that were collected so far
  CascadeStep();
};

// The result of a spin with cascades. It evens out the different names that games' answers use. The text of a
// multiplier symbol is always like "x5".
struct CascadeOutput : LineOutput {
  std::vector<CascadeStep> Cascades = field("cascades");
  Decimal SpinWin = 0;  // what this spin alone has won, also during free spins
  CascadeOutput();

  bool IsFreeSpin() const { return Mode == "FG"; }
  Decimal ScatterWin() const { return Special ? Special->Win : 0; }
  bool HasBonus() const override { return AwardsFreeSpins(); }  // scatters that only pay are paid with the cascades
  Decimal ScattersWin() const override { return 0; }
  const std::vector<int>& LastWindow() const override {
    return Cascades.empty() ? Window : Cascades.back().WindowAfter;
  }
  const std::vector<std::string>& LastTexts() const {
    return Cascades.empty() ? WindowMisc : Cascades.back().WindowMiscAfter;
  }

  static int MultiplierOf(const std::string& text);  // 5 for "x5"; 0 if the text is no multiplier
};
using CascadeOutputPtr = std::shared_ptr<const CascadeOutput>;

}  // namespace slots
