#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "slots/kit/round/LineSlotView.h"

// Yssavel, a koala with a sweet tooth in a gym. Lollies on wilds fill her jar, and make the numbers higher on a wheel
// that multiplies the win. Lunch boxes win respins, which are played on boards of their own. Their stickers belong to
// three perks: more boards, rows with higher prizes, and single prizes that get higher.
namespace games::yssavel {
using namespace slots;

constexpr int reels = 5, rows = 3, cells = reels * rows, boards = 4, perks = 3;
constexpr int wild = 0, lunchBox = 10, blank = 12;  // symbols

struct Spot {
  int board = 0, cell = 0;
  bool operator==(const Spot&) const = default;
};

// What a perk does after a respin: the places to which something flies, those that light up, and the prizes among them
// that get higher.
struct Upgrade {
  struct Raise : Spot {
    std::string extra, value;
  };
  std::vector<Spot> aims, lit;
  std::vector<Raise> raised;
};

// The boards after a respin, and what the perks change on them. The lists have one entry for each board, which has one
// for each place.
struct YssavelRespins {
  using Texts = std::vector<std::vector<std::string>>;
  using Places = std::vector<std::vector<int>>;
  Texts Windowmisc = field("windowmisc"), WindowmiscUpgradeLines = field("windowmisc_upgrade_lines"),
        UpgradeLinesValues = field("upgrade_lines_values");
  Texts WindowmiscUpgradePositions = field("windowmisc_upgrade_positions"),
        SuperUpgradeValues = field("super_upgrade_values");
  Places NewPrizesPos = field("new_prizes_pos"), LinesUpgrade = field("lines_upgrade"),
         UpgradeSymbolId = field("upgrade_symbol_id"), SuperUpgradeSymbolId = field("super_upgrade_symbol_id");
  std::vector<std::string> UpgradeValues = field("upgrade_values");
  std::vector<int> RespinsLeft = field("respins_left");
  // For each board, whether all its rows light up.
  std::optional<std::vector<bool>> SuperLinesUpgrade = maybe("super_lines_upgrade");
  bool IsSuperSymbols = !raw("super_upgrade_symbol_id").IsNull();

  Upgrade RaisedRows() const;
  Upgrade RaisedPlaces() const;
  const Texts& Last() const {
    return !WindowmiscUpgradePositions.empty() ? WindowmiscUpgradePositions
           : !WindowmiscUpgradeLines.empty()   ? WindowmiscUpgradeLines
                                               : Windowmisc;
  }
};

struct PlayYssavelOutputParam : LineOutput {
  std::string Features = field("features"), PerkConfig = field("perk_config");
  int MultiplierConfig = field("multiplier_collection"), WildMultiplier = field("multiplier", 1);
  std::vector<YssavelRespins> Respins = field("respins");  // the first entry is the boards before any respin
  std::optional<LineSpecial> RespinSpecial = maybe("special_respins");
  std::vector<int> GrandWinIds = field("filled_reel_array");  // boards that are full

  PlayYssavelOutputParam();
  int Perk(int number) const;  // how many stickers this perk has: up to two
  int Boards() const { return std::max(1, std::min(boards, 2 * Perk(0))); }
  std::vector<int> Begins() const;  // with how many respins each board begins: like the first one if nothing is said
};

std::vector<int> PerksOf(const std::string& text);  // "prize|perk0|perk2" -> 0, 2
int LolliesOf(const std::string& text);

}  // namespace games::yssavel
