#pragma once
#include <map>
#include <set>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Random.h"

// The rules of the board that the player moves on by himself. What he wins the casino decides: it is only told how many
// chips a move has removed.
namespace games::parvessin {
using namespace engine;

NAMED_ENUM(ChipType, None = 0, PicA = 1, PicB = 2, PicC = 3, PicD = 4, PicE = 5, Wild = 11, Bomb = 33, VLine = 41,
           HLine = 42, MagicBall = 55)

constexpr bool IsBasicChip(ChipType type) { return type >= ChipType::PicA && type <= ChipType::PicE; }
constexpr bool IsBooster(ChipType type) { return type >= ChipType::Bomb; }

// Column from the left, row from the top.
struct Cell {
  int i = -1, j = -1;
  auto operator<=>(const Cell&) const = default;
};

struct Kinds {
  int columns = 6, rows = 6;
  std::vector<ChipType> types = std::vector<ChipType>(static_cast<size_t>(columns * rows), ChipType::None);

  bool IsPositionValid(Cell at) const { return at.i >= 0 && at.i < columns && at.j >= 0 && at.j < rows; }
  ChipType operator[](Cell at) const { return IsPositionValid(at) ? types[at.j * columns + at.i] : ChipType::None; }
  void Set(Cell at, ChipType type) {
    if (IsPositionValid(at)) types[at.j * columns + at.i] = type;
  }
  std::vector<Cell> Cells() const;  // column by column, each from the top
};

// Three or more of a kind side by side.
struct MatchInfo {
  std::vector<Cell> positions;
  bool isHorizontal;
  ChipType chipType;
};

// What a step of the board clears, and the power-ups that grow in place of some of it.
struct Matches {
  std::vector<MatchInfo> runs;
  std::map<Cell, ChipType> powerUps;
  std::set<Cell> toRemove;
};
// `swiped`: where the two chips of a move have come to lie, the touched one first.
Matches CheckForMatches(const Kinds& kinds, std::pair<Cell, Cell> swiped = {});

struct PossibleMove {
  Cell Position1, Position2;
};
std::vector<PossibleMove> GetPossibleMoves(const Kinds& kinds);

// All power-ups fire at once. `basic`: how many kinds of chips are in play.
struct PowerUpEffects {
  std::vector<Cell> powerUps;
  std::set<Cell> toRemove, byMagicBalls, byBombs;
};
PowerUpEffects CalculatePowerUpEffects(const Kinds& kinds, int basic, Random& random);

ChipType GetNewChipType(int basic, Random& random);
Kinds GenerateField(Kinds size, int basic, Random& random);  // no two neighbours alike, and a move is possible

}  // namespace games::parvessin
