#pragma once
#include <vector>

#include "slots/kit/round/LineOutput.h"

// Quarvel, the north. A god who lands on the first reel changes the other reels while they still turn.
namespace games::quarvel {
using namespace slots;

// What the gods do. From `Bonus0` on: add pictures, add wilds, spin rings with money, throw a hammer at a ladder of
// multipliers, and spin rings with free spins.
NAMED_ENUM(QuarvelBonusType, NoBonus = 0, Bonus0 = 1, Bonus1 = 2, Bonus2 = 3, Bonus3 = 4, Bonus4 = 5)

// The numbers of symbols. A picture that is two cells tall has the number of the small one plus `toTall`.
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

  // The pictures that are on each of the first so many reels. A god or the ladder counts as any picture.
  std::vector<int> InARow(int reels) const;
  static constexpr int reels = 6;

 private:
  bool Has(int reel, int picture) const;
};

}  // namespace games::quarvel
