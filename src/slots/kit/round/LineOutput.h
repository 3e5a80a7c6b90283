#pragma once
#include "slots/config/SlotIcon.h"

namespace slots {

// A line that has won, as the casino sends it.
struct LineWin : WinningLine {
  int Line = field("line");  // counted as the game's own table counts
  int Pc = field("pc");      // so many cells of the line, from the left
  std::vector<int> WayPos = field("way_pos");  // its cells, where no table knows them
  static constexpr int firstWay = 10'000;      // such a win goes by its place in the list, counted from here
  LineWin() : WinningLine{field("symb"), field("deg"), field("win")} {
    if (Pc == 0) Pc = CombinationDegree;  // some games send only one of them
  }
};

// Symbols that count wherever they stand. Without free spins it is a win of its own.
struct LineSpecial {
  int Symb = field("symb");
  int Degree = field("deg");
  double Win = field("win");
  int FsWin = field("fs_win");
  std::vector<int> Pos = field("pos");
  int WheelStop = field("wheel_stop", -1);  // the sector at which a wheel stops
  LineSpecial() {
    if (FsWin == 0) FsWin = field("fs_triggered");  // as newer games call it
    if (Win == 0) Win = field("scatters_win");
  }
};

// The result of one spin of a line slot. A game that is sent more derives its own record.
struct LineOutput {
  std::string Mode = field("game_mode");      // "BG", or "FG" during free spins; not every game says it
  std::vector<int> Window = field("window");  // row by row from the top left
  std::string WindowCr = field("windowcr");   // the strips that turn from now on
  int Inner = field("inner", -1);             // what the placeholder on the strips stands for
  std::vector<LineWin> LineWins = field("line_wins");
  std::optional<LineSpecial> Special = maybe("special");
  std::optional<double> SpinLineWin = maybe("spin_line_win");  // of the lines of this spin
  double CumulWin = field("cumul_win");  // of this spin; of the whole series during free spins
  int FsLeft = field("fs_left");
  float BaseBet = field("base_bet");  // at which a bonus plays that was bought for its price
  LineOutput() {
    if (WindowCr.empty()) WindowCr = raw("reel_set").Text();  // as some games call it
  }
  virtual ~LineOutput() = default;

  // Whether something follows the lines, and the part of `CumulWin` that shows only with it.
  virtual bool HasBonus() const { return Special.has_value(); }
  virtual double DeferredWin() const { return Special && Special->FsWin == 0 ? Special->Win : 0; }
  virtual double WinAfterScatters() const { return 0; }  // a part of it that features bring once scatters have paid
  // In games whose free spins have a symbol that covers its reels: which one, and what it has won.
  virtual int SpecialSymbol() const { return 0; }
  virtual double SpecialSymbolWin() const { return 0; }
  virtual const std::vector<int>& LastWindow() const { return Window; }  // where features change it
  bool AwardsFreeSpins() const { return Special && Special->FsWin > 0; }
};
using LineOutputPtr = std::shared_ptr<const LineOutput>;

}  // namespace slots
