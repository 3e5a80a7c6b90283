#include "features/turbo/TurboGameConfig.h"

#include "engine/base/Lists.h"
#include "engine/base/Text.h"

namespace features::turbo {

bool TurboGameTextModeRemoteConfigData::EnabledServerId(const std::string& serverId) const {
  return enabled && !Contains(disabledInGames, serverId);
}
bool TurboGameTextModeRemoteConfigData::EnabledVipStatus(VipStatus status) const {
  return enabled && Contains(statuses, NameOf(status));
}
bool TurboGameTextModeRemoteConfigData::EnabledTextMode(const std::string& serverId, VipStatus status) const {
  return EnabledServerId(serverId) && EnabledVipStatus(status);
}
bool TurboGameTextModeRemoteConfigData::EnabledReplayMode(const std::string& serverId, VipStatus status,
                                                          bool isSharedReplay) const {
  return EnabledServerId(serverId) && (isSharedReplay || EnabledVipStatus(status)) &&
         !Contains(disabledReplayInGames, serverId);
}

float TurboGameAbTestRemoteConfig::GetSlowDownSpeedFromMode2(float currentSpeed) const {
  for (const std::string& entry : ReducedSpeeds) {
    auto parts = Split(entry, "|");
    if (parts.size() == 2 && static_cast<float>(Json(parts[0]).Double()) == currentSpeed)
      if (float reduced = static_cast<float>(Json(parts[1]).Double()); reduced > 0) return reduced;
  }
  return currentSpeed;
}

}  // namespace features::turbo
