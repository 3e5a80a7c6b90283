#pragma once
#include "features/battles/Battles.h"

namespace features::battles {

// What a developer does to battles of the test servers.
struct BattleDebugOptions {
  static void ResetBattle(long long number);  // ends it
  static void GoToBattle();                   // the present bid begins, whoever is missing
};

}  // namespace features::battles
