#pragma once
#include <string>
#include <vector>

#include "core/names/VipStatus.h"
#include "features/vip/Vip.h"

// What is open to some statuses only names them: {"GOLD", "DIAMOND"}.
namespace features::vip {

// In the colours of which status a thing that is open to `statuses` appears: the player's own if it is among them, else
// the lowest of them. None for what is open to all.
VipStatus ShownStatus(const std::vector<std::string>& statuses);

// Whether the player's status is among them. Players who have none count as `without`.
bool IsAmong(const std::vector<std::string>& statuses, VipStatus without = VipStatus::BRONZE);

}  // namespace features::vip
