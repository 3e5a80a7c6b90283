#pragma once
#include <algorithm>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "slots/config/SlotIcon.h"
#include "slots/config/WeightedTable.h"

namespace slots {

// What a number beside a symbol counts: bets, hundredths of the bet, money; or only itself, as free spins do.
NAMED_ENUM(PrizeUnit, Bets = 0, Hundredths = 1, Money = 2, Count = 3)

// How one kind of text looks. Its name stands before the bar: "Credits|300", "FG1|10"; or alone: "Expand". That of "x3"
// is "x". Numbers that only count, such as those of a wheel, are of the kind of their range: "7..9", "10..".
struct PrizeKind {
  PrizeUnit unit = field("unit", PrizeUnit::Count);
  std::string text = field("text", "{0}");  // a term, or what is written itself; the value stands at {0}
  // In place of a text: "games/ID/labels/upgrade", or "…/{0}" for one of each value.
  std::string picture = field("picture");
  std::string style = field("style");  // of the text
  std::string label = field("label");  // a template of its own
  std::string as = field("as");        // the jackpot that it is, when its text says more than its name: "MAJOR*|2"
  Decimal big = field("big");          // from this number on it looks large; 0: as money does
};

// A text as a symbol shows it.
struct PrizeLook {
  std::string text, picture, style, label;
  bool isJackpot = false, isBig = false;
};

// Where a prize passes by.
struct PrizePlace {
  int reel = -1, row = -1;  // the second only on the board of respins
  bool isOnBoard = false;
  std::optional<std::string> freeSpinKind = {};  // of free spins, by its name; no value in the base game
  std::string when = {};                         // a moment that the game knows by name
};

// What passes by at some places. Whatever it leaves open is all the same to it.
struct PrizeTable {
  std::vector<int> symbols = field("symbols");  // none: all that are prizes
  std::vector<int> reels = field("reels"), rows = field("rows");
  std::vector<std::string> freeSpinKinds = field("freeSpinKinds");
  std::optional<bool> free = maybe("free"), board = maybe("board");
  std::string when = field("when");
  std::vector<std::pair<std::string, int>> chances = field("chances");

  bool Fits(int symbol, bool isPrize, const PrizePlace& place) const;
};

// What symbols can hold, and how it looks: "prizes" in a game.json. The local casino deals from the same table.
//   {"symbols": [11], "jackpots": {"MINI": 10, "ROYAL": 500}, "chances": {"0.5": 30, "2": 10, "MINI": 1}, "big": 5,
//    "unit": "Hundredths", "kinds": {"Credits": {"unit": "Hundredths"}, "FG1": {"text": "+{0}"}}}
// Jackpots are worth so many bets, and so are the numbers among the chances. What only passes by may have other
// chances, by its symbol ("passing") or by where it is; of these tables the first that fits counts:
//   "passing": {"11": {"x2": 5, "x3": 1}},
//   "tables": [{"board": true, "rows": [0], "chances": {"5": 3, "GRAND": 1}}, {"freeSpinKinds": ["FG1"], "reels": [4],
//   "chances": {…}}]
//
// On the reels stands what `Read` makes of a text: the name of a jackpot, an exact amount of money ("12.5"), or a kind
// and its exact number ("FG1|10"). What the player reads is made of that, and never read itself.
struct Prizes {
  std::vector<int> symbols = field("symbols");
  std::vector<int> blank = field("blank");  // of these, the ones that don't say what they hold
  std::map<std::string, Decimal> jackpots = field("jackpots");
  PrizeUnit unit = field("unit", PrizeUnit::Bets);  // of numbers that the casino sends without a kind
  std::map<std::string, PrizeKind> kinds = field("kinds");
  PrizeKind jackpot = field("jackpot");  // of those that are none of these: {"picture": "games/ID/jackpots/{0}"}
  std::string label = field("label", "slots/PrizeLabel");
  std::map<std::string, std::string> written = field("written");  // on a prize whose picture says more than its name
  float big = field("big", 5.0f);                                 // from so many bets on a prize looks it
  Decimal thousandsFrom = field("thousandsFrom");  // 250000 is "250k" where amounts are large; else as all games do

  bool Has(int symbol) const { return std::ranges::find(symbols, symbol) != symbols.end(); }
  bool Shows(int symbol) const { return Has(symbol) && std::ranges::find(blank, symbol) == blank.end(); }
  bool IsJackpot(const std::string& prize) const { return jackpots.contains(prize); }
  Decimal Worth(const std::string& prize, Decimal bet) const;                     // in money; 0 if it is none
  std::string Draw(int symbol, Decimal bet, const PrizePlace& place = {}) const;  // for one that only passes by
  bool IsDrawn(int symbol) const;                                                 // also if it is no prize

  // As casinos send them, jackpots in any spelling.
  std::string Read(const std::string& sent, Decimal bet) const { return Read(sent, bet, unit); }
  std::string Read(const std::string& sent, Decimal bet, PrizeUnit of) const;
  std::vector<std::string> Read(const std::vector<std::string>& sent, Decimal bet) const;  // those of a window
  static constexpr const char* none = " ";  // a symbol without a prize, though others of its kind have one
  bool ReadsWindows() const { return !symbols.empty() || !kinds.empty(); }

  // `of`: what a number without a kind is.
  PrizeLook LookOf(const std::string& prize, Decimal bet, PrizeUnit of = PrizeUnit::Money) const;
  // A jackpot may have a picture of its own: "prize_mini" beside "prize".
  const SlotIcon* IconOf(const SlotIcon& symbol, const std::string& prize);

 private:
  const PrizeKind* KindOf(const std::string& name, const std::string& value, PrizeUnit of) const;
  std::string JackpotOf(const std::string& prize) const;  // also once it has collected money: "MINI+|2"
  using Chances = std::vector<std::pair<std::string, int>>;
  Chances chances = field("chances");
  std::map<int, Chances> passing = field("passing");
  std::vector<PrizeTable> tables = field("tables");
  std::map<std::pair<int, std::string>, SlotIcon> icons;
};

struct PrizeGame {  // what is read of game.json
  Prizes prizes = field("prizes");
  struct Respins {
    int need = field("need");                         // so many prizes begin them
    bool anticipation = field("anticipation", true);  // reels turn longer when one is missing
    std::vector<Decimal> columns = field("columns");  // what a full one pays besides, in bets
  };
  Respins respins = field("respins");
};

}  // namespace slots
