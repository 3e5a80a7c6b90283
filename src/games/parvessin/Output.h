#pragma once
#include <cmath>
#include <map>
#include <vector>

#include "engine/data/Field.h"
#include "games/parvessin/Chips.h"

// What the casino answers to a move.
namespace games::parvessin {

NAMED_ENUM(ParvessinWinType, Lose = 0, CreditsLow = 1, CreditsHigh = 2, Bonus = 3)

constexpr int columns = 6;  // as the casino counts places
constexpr int rows = 6;     // of the player's own board
constexpr Cell CellAt(int place) { return {place % columns, place / columns}; }
ChipType ChipOf(int code);     // throws for a symbol that there isn't
ChipType PowerUpOf(int code);  // `None` for one that isn't known

using Spawned = std::vector<std::vector<int>>;  // what falls in, for each column from the top

struct ParvessinMatchWin {
  Decimal Win = field("win");
  std::vector<int> Poses = field("poses");
};

struct ParvessinMatch {
  std::vector<ParvessinMatchWin> MatchWins = field("match_win");
  Decimal CumulWin = field("cumul_win");
  Spawned SpawnedSymbolsAfterMatches = field("spawned_symbols_after_matches");
  std::map<Cell, ChipType> AddedBoosts;
  ParvessinMatch();
};

struct ParvessinBoost {
  int coord = field("coord"), code = field("boost");
  Decimal Win = field("win");
  Cell Position = CellAt(coord);
  ChipType BoostType = PowerUpOf(code);
};

// Steps of the board, and then its power-ups.
struct ParvessinCascadeRound {
  std::vector<ParvessinMatch> Matches = field("cascade_tours");
  std::vector<ParvessinBoost> Boosts = field("boost_info");
  std::map<Cell, std::vector<int>> BoostedPositions;  // what each of them clears
  Spawned SpawnedSymbolsAfterBoosts = field("spawned_symbols_after_boosts");
  Decimal CumulWin = field("cumul_win"), BoostedWin = field("boosted_win");
  int BoostedCount = field("boosted_count");
  ParvessinCascadeRound();
};

struct PlayParvessinOutputParam {
  static constexpr int BuyBonusDimension = 4;
  int BonusMult = field("mult");  // of the whole bonus, or what the wheel has won in bets; below 2: not told
  std::vector<int> InitialWindow = field("window");
  std::vector<ParvessinCascadeRound> CascadesSequence = field("cascades");
  Decimal CumulWin = field("cumul_win");
  Decimal BaseBet = field("base_bet");
  int Dimension = field("dimension");  // the input as it came: the wheel that the move has earned, or a bought bonus

  Kinds GetFieldFromData() const;
  int BaseMult() const { return BaseBet > 0 ? static_cast<int>(std::nearbyint(CumulWin / BaseBet)) : 0; }
  ParvessinWinType WinType(double highCreditsThreshold) const;
};

}  // namespace games::parvessin
