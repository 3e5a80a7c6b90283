#pragma once
#include "core/Names.h"

namespace core {

// What the casino knows like a game and is none of ours, wheels and boxes foremost. The games themselves bring their
// numbers (core/games/Game.h).
MEMBERS_OF(GameName, Undefined = -1, Drossen = 2, Tulmac = 6, WheelOfFortune = 7, Glosmer = 12, SuperWheel = 100,
           WithdrawalGame = 999, SecretWheel = 106605, MysteryBox = 110000, SuperMysteryBox = 110100)

}  // namespace core
