#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "slots/config/SlotIcon.h"

// Reads the result of a spin from a casino's answer. The answers of different games call the same thing by different
// names, and send it alone or in a list. `LineOutput` has a single member for it.
namespace slots {

// The first of these keys that the answer has.
inline std::string_view Either(std::string_view key, std::string_view other) {
  Record* record = Record::Open();
  return record && !record->Find(key) ? other : key;
}

// The text of each symbol. If the casino sends a list for a symbol, its first text.
std::vector<std::string> FirstTexts(const Json& texts);

// A line or a way that has won.
struct LineWin : WinningLine {
  int Line = field("line");                                   // its number in the game's table of lines
  int Pc = 0;                                                 // how many cells of the line have won, from the left
  std::vector<int> WayPos = field(Either("way_pos", "pos"));  // the winning cells, if the win follows no line
  std::vector<Decimal> By;  // the single multipliers. The game sets them here or in `MultipliedAt`
  Decimal Times = 1;        // the whole multiplier that `Win` includes: see MultipliedLines
  LineWin() : WinningLine{field("symb"), field("deg"), field("win")} {
    Pc = CombinationDegree > 0 ? CombinationDegree : field("pc");  // "pc" means different things in different games
  }
  // The win before anything has multiplied it.
  Decimal Plain() const { return Times > 1 ? Win.DividedBy(Times, 4).Trimmed() : Win; }
  static LineWin On(int line, int cells, Decimal win = 0) {  // for a line win that is not among the answer's
    LineWin one = Default<LineWin>();
    one.Line = line;
    one.Pc = cells;
    one.Win = win;
    one.WinningSymbol = -1;
    return one;
  }
  static LineWin At(std::vector<int> cells, Decimal win) {  // the same for a win that follows no line
    LineWin one = On(-1, static_cast<int>(cells.size()), win);
    one.WayPos = std::move(cells);
    return one;
  }
};

inline Decimal SumOf(const std::vector<LineWin>& wins) {
  Decimal sum;
  for (const LineWin& one : wins) sum += one.Win;
  return sum;
}

inline Decimal PlainSumOf(const std::vector<LineWin>& wins) {  // before anything has multiplied them
  Decimal sum;
  for (const LineWin& one : wins) sum += one.Plain();
  return sum;
}

// A win or feature that scatters have brought.
struct LineSpecial {
  int Symb = field("symb");
  int Degree = field("deg");
  Decimal Win = field("win");
  int FsWin = field("fs_win");  // how many free spins were won
  int RespinWin = field(Either("respin_win", "respins_triggered"));
  std::vector<int> Pos = field("pos");      // the cells of these symbols
  int WheelStop = field("wheel_stop", -1);  // the sector at which a wheel stops
  LineSpecial() {
    if (FsWin == 0) FsWin = field("fs_triggered");  // as newer games call it
    if (FsWin == 0) FsWin = field("fs_retriggered");
    if (Win == 0) Win = field("scatters_win");
  }
};

// The result of one spin of a line slot. A game that is sent more derives its own record.
struct LineOutput {
  std::string Mode = field("game_mode");      // "BG", or "FG" during free spins; not every game says it
  std::vector<int> Window = field("window");  // row by row from the top left
  std::vector<int> Landed;  // the window on which the reels stop, if features change it before lines are shown
  std::vector<int> Last;    // the window at the end, if features change it; set by the game
  // The kind of the free spins that this spin belongs to or begins, if the answer has it under an unusual key.
  std::optional<std::string> FreeSpinKind;
  std::vector<std::string> WindowMisc = FirstTexts(raw("windowmisc"));  // the texts on its symbols
  std::string WindowCr = field("windowcr");                             // the set of strips from now on
  int Inner = field(Either("inner", "main_inner"), -1);  // the symbol that replaces the placeholder on the strips
  std::vector<int> Inners;                               // the same for each reel, if they differ
  std::vector<LineWin> LineWins = field(Either("way_wins", "line_wins"));
  std::vector<LineSpecial> Specials;         // all scatter wins
  std::optional<LineSpecial> Special;        // the one that awards free spins, or else the first without respins
  Decimal CumulWin = field("cumul_win");     // what the spin has won; during free spins, what all of them have won
  bool HasSum = !raw("cumul_win").IsNull();  // if not, the win is the sum of its parts
  Decimal OwnWin = 0;                        // what this spin alone has won, if the answer says it
  bool GoesOn = false;                       // true: its win is added to what was won before, as during free spins
  std::map<int, Decimal> MultipliedAt;       // for each cell, the multiplier for wins that include it
  int FsLeft = field("fs_left");             // how many free spins are left after this spin
  Decimal BaseBet = field("base_bet");       // the bet for a bonus that was bought: its price is higher
  LineOutput();
  virtual ~LineOutput() = default;

  virtual bool HasBonus() const { return Special.has_value(); }  // whether a feature follows the lines
  virtual Decimal ScattersWin() const { return Special ? Special->Win : 0; }
  // The special symbol of free spins (see SymbolExpansion), and what it has won.
  virtual int SpecialSymbol() const { return 0; }
  virtual Decimal SpecialSymbolWin() const { return 0; }
  // The window at the end of the spin, when features have changed it.
  virtual const std::vector<int>& LastWindow() const { return Last.empty() ? Window : Last; }
  const std::string& TextOn(int cell) const;  // on the symbol in this cell; empty where there is none
  int InnerOn(int reel) const { return static_cast<size_t>(reel) < Inners.size() ? Inners[reel] : Inner; }
  bool AwardsFreeSpins() const { return Special && Special->FsWin > 0; }
};
using LineOutputPtr = std::shared_ptr<const LineOutput>;

// Registers a record of its own for a game's answers, by the game's "id":
//   const Results::Known<PlayLumbrinOutputParam> result("lumbrin");
struct Results {
  using Maker = std::shared_ptr<LineOutput> (*)();
  template <class Own> struct Known {
    explicit Known(std::same_as<const char*> auto... games) {
      for (const char* game : {games...})
        All()[game] = []() -> std::shared_ptr<LineOutput> { return std::make_shared<Own>(); };
    }
  };
  static std::map<std::string, Maker>& All();
};

// Casts a result to the game's own record: `Of<PlayYssavelOutputParam>(output).Respins`.
template <class Own> const Own& Of(const LineOutput& output) { return dynamic_cast<const Own&>(output); }
template <class Own> std::shared_ptr<const Own> Of(const LineOutputPtr& output) {
  return std::dynamic_pointer_cast<const Own>(output);
}

}  // namespace slots
