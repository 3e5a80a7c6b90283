#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "slots/kit/round/LineSlotView.h"

// Yssavel, a koala with a sweet tooth in a gym. Lollies on wilds fill her jar and raise a wheel that multiplies;
// stickers on lunch boxes bring more boards, richer rows and richer sweets into the respins.
namespace games::yssavel {
using namespace slots;

constexpr int reels = 5, rows = 3, cells = reels * rows, boards = 4, perks = 3;
constexpr int wild = 0, lunchBox = 10;  // symbols

struct Spot {
  int board = 0, cell = 0;
  bool operator==(const Spot&) const = default;
};

// What a perk does after a respin: where it goes, the places that light up, and the prizes among them that get better.
struct Upgrade {
  struct Raise : Spot {
    std::string extra, value;
  };
  std::vector<Spot> aims, lit;
  std::vector<Raise> raised;
};

// The boards after a respin, and what the perks make of them. By board, then by place.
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
  // The boards whose rows all light up.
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
  std::vector<YssavelRespins> Respins = field("respins");  // the first is what they begin with
  std::optional<LineSpecial> RespinSpecial = maybe("special_respins");
  std::vector<int> GrandWinIds = field("filled_reel_array");  // boards that are full

  PlayYssavelOutputParam();
  int Perk(int number) const;  // so many of its stickers: up to two
  int Boards() const { return std::max(1, std::min(boards, 2 * Perk(0))); }
  std::vector<int> Begins() const;  // with so many respins, by board: each like the first
};

std::vector<int> PerksOf(const std::string& text);  // "prize|perk0|perk2" -> 0, 2
int LolliesOf(const std::string& text);

}  // namespace games::yssavel
