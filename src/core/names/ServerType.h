#pragma once
#include "engine/base/Enum.h"

namespace core {

// The environments, each a set of hosts.
NAMED_ENUM(ServerType, Marquell_Dev = 0, Marquell_Qa = 1, Marquell_Prod = 2, Marquell_Preprod = 3, Pellagrin_Prod = 4,
           Pellagrin_Preprod = 5, Pellagrin_Dev = 6, Marquell_Quelm = 8, Marquell_QaOld = 9, Custom = 11,
           Sondrevo_Prod = 13, Sondrevo_Dev = 14, Marquell_Test = 15, Trunvex_Dev = 16, Trunvex_Prod = 17,
           Marquell_Slots = 18, Marquell_Preprod_Platform = 19, Marquell_Bugtopia = 20, Marquell_Chaos = 21,
           Marquell_Glitch = 22)

}  // namespace core
