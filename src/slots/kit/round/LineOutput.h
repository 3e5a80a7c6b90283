#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "slots/config/SlotIcon.h"

// Casinos call the same things by several names, and send one thing alone or in a list: this record holds each in one
// place.
namespace slots {

// The first of these keys that the answer has.
inline std::string_view Either(std::string_view key, std::string_view other) {
  Record* record = Record::Open();
  return record && !record->Find(key) ? other : key;
}

std::vector<std::string> FirstTexts(const Json& texts);  // beside symbols: of several texts the first

// A line or a way that has won.
struct LineWin : WinningLine {
  int Line = field("line");                                   // counted as the game's own table counts
  int Pc = 0;                                                 // how many cells of the line have won, from the left
  std::vector<int> WayPos = field(Either("way_pos", "pos"));  // its cells, where no table knows them
  std::vector<Decimal> By;  // what multiplies it, one by one: the game says it, here or by `MultipliedAt`
  Decimal Times = 1;        // by so much that has made `Win` what it is: see MultipliedLines
  LineWin() : WinningLine{field("symb"), field("deg"), field("win")} {
    Pc = CombinationDegree > 0 ? CombinationDegree : field("pc");  // which casinos mean in many ways
  }
  Decimal Plain() const { return Times > 1 ? Win.DividedBy(Times, 4).Trimmed() : Win; }
  static LineWin On(int line, int cells, Decimal win = 0) {  // one that no answer names
    LineWin one = Default<LineWin>();
    one.Line = line;
    one.Pc = cells;
    one.Win = win;
    one.WinningSymbol = -1;
    return one;
  }
  static LineWin At(std::vector<int> cells, Decimal win) {  // a win that no answer names and that follows no line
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

// Symbols that count wherever they stand.
struct LineSpecial {
  int Symb = field("symb");
  int Degree = field("deg");
  Decimal Win = field("win");
  int FsWin = field("fs_win");
  int RespinWin = field(Either("respin_win", "respins_triggered"));
  std::vector<int> Pos = field("pos");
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
  std::vector<int> Landed;                    // what the reels land on, where features change it before the lines
  std::vector<int> Last;  // what stands there in the end, where features change it: a game works it out
  // The kind of free spins that it belongs to, or begins, where the usual keys don't say it.
  std::optional<std::string> FreeSpinKind;
  std::vector<std::string> WindowMisc = FirstTexts(raw("windowmisc"));  // what is written beside its symbols
  std::string WindowCr = field("windowcr");                             // the strips that turn from now on
  int Inner = field(Either("inner", "main_inner"), -1);                 // what the placeholder on the strips stands for
  std::vector<int> Inners;                                              // by reel, where each has its own
  std::vector<LineWin> LineWins = field(Either("line_wins", "way_wins"));
  std::vector<LineSpecial> Specials;         // all of them
  std::optional<LineSpecial> Special;        // the one that awards free spins, else the first that begins no respins
  Decimal CumulWin = field("cumul_win");     // of this spin; of the whole series during free spins
  bool HasSum = !raw("cumul_win").IsNull();  // else what its parts bring is all
  Decimal OwnWin = 0;                        // of this spin alone, if the answer says it
  bool GoesOn = false;                       // it adds to what was won before, though no free spins run yet
  std::map<int, Decimal> MultipliedAt;       // by cell: what multiplies the wins that run through it
  int FsLeft = field("fs_left");
  Decimal BaseBet = field("base_bet");  // at which a bonus plays that was bought for its price
  LineOutput();
  virtual ~LineOutput() = default;

  virtual bool HasBonus() const { return Special.has_value(); }  // something follows the lines
  virtual Decimal ScattersWin() const { return Special ? Special->Win : 0; }
  // In games whose free spins have a symbol that covers its reels: which one, and what it has won.
  virtual int SpecialSymbol() const { return 0; }
  virtual Decimal SpecialSymbolWin() const { return 0; }
  virtual const std::vector<int>& LastWindow() const { return Last.empty() ? Window : Last; }
  int InnerOn(int reel) const { return static_cast<size_t>(reel) < Inners.size() ? Inners[reel] : Inner; }
  bool AwardsFreeSpins() const { return Special && Special->FsWin > 0; }
};
using LineOutputPtr = std::shared_ptr<const LineOutput>;

// What the answers of a game are read into, if there is more in them, by its "id":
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

// The game's own record, where a function was given the plain one: `Of<MorvessaOutput>(output).Respins`.
template <class Own> const Own& Of(const LineOutput& output) { return dynamic_cast<const Own&>(output); }
template <class Own> std::shared_ptr<const Own> Of(const LineOutputPtr& output) {
  return std::dynamic_pointer_cast<const Own>(output);
}

}  // namespace slots
