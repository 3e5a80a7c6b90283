#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "standin/Money.h"

namespace standin {

using engine::Json;

// A slot with win lines, drawn from the game's own files: strips, lines, pay table, scatter awards. "lines": {"table":
// "ways"} lets it pay by ways: a cell of each reel from the left.
class LineSlot {
 public:
  // One spin. Cells count row by row from the upper left one.
  struct Spin {
    struct LineWin {
      int symbol, line, cells;
      Cents win;
      std::vector<int> places = {};  // in the window
    };
    std::vector<int> window;   // -1 where a reel has fewer rows than others ("reelsSizes")
    std::vector<int> counted;  // what its cells count as, where some count as others; else empty
    // By how much the cells of a way multiply it; with "multipliers": "add" in "lines" by their sum.
    std::map<int, int> times;
    std::string strips;  // the name of the strip set
    std::vector<LineWin> lines;
    std::vector<int> scatters;   // their cells, when there are enough for an award
    int inner = -1;              // what the placeholder on the strips stands for
    std::vector<int> inners;     // and on each reel, where they differ
    Json told = Json::Object();  // how the answer says so
    Cents scatterWin = 0, bonusWin = 0;
    int freeSpins = 0;

    Cents LineSum() const;
    Cents Win() const;
    Json Lines() const;  // as games tell them that number theirs
  };

  static const LineSlot& Of(const std::string& game);  // from its files, for dealers that draw or count more

  // `game` is game.json, `strips` strips.json, `tables` the line tables that games share.
  LineSlot(const Json& game, const Json& strips, const Json& tables);

  Spin Draw(engine::Random& dice, const std::string& strips) const;  // the window alone
  Spin Draw(engine::Random& dice, bool free) const { return Draw(dice, free ? freeName : baseName); }
  void Count(Spin& spin, Cents bet) const;  // then what lines and scatters win

  bool PaysByWays() const { return byWays; }

  // What a line or a number of scatters pays at a bet, by count from one: the table the client shows.
  Json PayTable(Cents bet) const;
  Cents PayApart(int symbol, size_t count, Cents bet) const;  // "paysApart": what a dealer pays without lines

 private:
  using Strips = std::vector<std::vector<int>>;
  using Pays = std::vector<Cents>;  // hundredths of the bet, by count from one

  size_t reels, rows;
  int firstLine, scatter, placeholder;
  std::vector<int> inner;
  std::string innerBy;
  std::set<int> wilds;
  std::vector<size_t> heights;  // rows of each reel
  bool byWays, addsMultipliers;
  std::vector<std::vector<size_t>> lines;  // their cells, in the order that they pay
  size_t fromLeft;                         // so many: the others pay from the right
  std::map<int, Pays> pays, paysApart;
  std::map<size_t, int> awards;  // free spins by number of scatters
  std::string baseName, freeName;
  std::map<std::string, Strips> sets;

  void Uncover(Spin& spin, engine::Random& dice) const;
  static Cents Pay(const Pays& table, size_t count, Cents bet);
  void PayLines(Spin& spin, Cents bet) const;
  void PayWays(Spin& spin, Cents bet) const;
  void PayScatters(Spin& spin, Cents bet) const;
};

// The cells of a window that show a symbol.
std::vector<int> CellsOf(const std::vector<int>& window, int symbol);
std::vector<int> CellsOf(const Json& window, int symbol);
std::vector<int> NumbersOf(const Json& list);
Json RowsOf(const std::vector<int>& window, int width);  // a list of each row

}  // namespace standin
