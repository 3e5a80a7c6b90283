#pragma once
#include "engine/base/Enum.h"

namespace core {

// The prizes that have an icon and a value. PrizeType numbers the prizes of campaigns.
NAMED_ENUM(PrizeIconType, None = 0, MysteryBox = 1, SuperMysteryBox = 2, Money = 3, MetaCrystal = 4, MetaRuby = 5,
           WheelOfFortune = 6, SuperWheel = 7, VipGold = 8, VipSilver = 9, VipBronze = 10, VipDiamond = 11,
           SecretWheel = 12, Spark = 13)

}  // namespace core
