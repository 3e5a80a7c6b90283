#include "features/vip/VipDoor.h"

#include "models/GameData.h"
#include "models/ProfileModel.h"

namespace features::vip {
namespace {

std::string OwnStatus(VipStatus without = VipStatus::BRONZE) {
  const auto& subscription = GetModel<ProfileModel>()->ProfileData.subscription;
  return subscription && !subscription->VipStatus.empty() ? subscription->VipStatus : NameOf(without);
}

}  // namespace

VipStatus ShownStatus(const std::vector<std::string>& statuses) {
  VipStatus lowest = VipStatus::None;
  for (const std::string& name : statuses) {
    VipStatus status = ParseEnum<VipStatus>(name).value_or(VipStatus::None);
    if (status == VipStatus::None) continue;
    if (name == OwnStatus()) return status;
    if (lowest == VipStatus::None || status < lowest) lowest = status;
  }
  return lowest;
}

bool IsAmong(const std::vector<std::string>& statuses, VipStatus without) {
  std::string own = OwnStatus(without);
  return std::ranges::any_of(statuses, [&](const std::string& name) { return name.find(own) != name.npos; });
}

}  // namespace features::vip
