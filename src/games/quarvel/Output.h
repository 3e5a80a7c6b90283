#pragma once
#include <vector>

#include "slots/kit/round/LineOutput.h"

// Quarvel, the north: a god who stands on the first reel changes the others while they still turn.
namespace games::quarvel {
using namespace slots;

// What he does: adds pictures, adds wilds, turns rings of money, throws his hammer at a ladder, turns rings of free
// spins.
NAMED_ENUM(QuarvelBonusType, NoBonus = 0, Bonus0 = 1, Bonus1 = 2, Bonus2 = 3, Bonus3 = 4, Bonus4 = 5)

// Symbols with a part of their own in the game. A picture that is two cells tall has a number of its own.
namespace symbol {
constexpr int wild = 0, firstPicture = 1, lastPicture = 4, bonusMark = 11, ring = 12, blank = 14, toTall = 18,
              firstGod = 30;
constexpr bool IsPicture(int id) { return id >= firstPicture && id <= lastPicture; }
constexpr int God(QuarvelBonusType bonus) { return firstGod - 1 + static_cast<int>(bonus); }
}  // namespace symbol

struct PlayQuarvelOutputParam : LineOutput {
  QuarvelBonusType Bonus = QuarvelBonusType::NoBonus;
  Decimal SixBonus = field("six_bonus");
  int Multiplier = field("multiplier");
  std::vector<int> AddPicPositions = field("add_pic_poses"), AddWildPositions = field("add_wild_poses");
  PlayQuarvelOutputParam();

  // The pictures that run over so many reels from the left. A god, and the ladder, count as each of them.
  std::vector<int> InARow(int reels) const;
  static constexpr int reels = 6;

 private:
  bool Has(int reel, int picture) const;
};

}  // namespace games::quarvel
