#include "services/overrides/SharingButtonBlockerShowManager.h"

#include "engine/base/Log.h"

namespace services {
namespace {
const Component::Known<SharingButtonBlockerShowManager> known;
}

void SharingButtonBlockerShowManager::RegisterBlocker() {
  canShowSharingButton = false;
  MQLogger::Log("RegisterBlocker");
}

void SharingButtonBlockerShowManager::StopBlocker() {
  canShowSharingButton = true;
  MQLogger::Log("StopBlocker");
}

}  // namespace services
