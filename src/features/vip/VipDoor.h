#pragma once
#include "core/names/VipStatus.h"
#include "features/vip/Vip.h"

// What is open to some statuses only names them: {"GOLD", "DIAMOND"}.
namespace features::vip {

// In whose colours this player sees it: his own when it is open to them, else the lowest that it is open to. None for
// what is open to all.
VipStatus ShownStatus(const std::vector<std::string>& statuses);

// Whether his own is among them. Who has none counts as `without`.
bool IsAmong(const std::vector<std::string>& statuses, VipStatus without = VipStatus::BRONZE);

}  // namespace features::vip
