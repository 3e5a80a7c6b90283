#include "services/overrides/StopperFreeSpinsManager.h"

#include "engine/base/Log.h"

namespace services {
namespace {
const Component::Known<StopperFreeSpinsManager> known;
}

void StopperFreeSpinsManager::RegisterStopper() {
  stopFreeSpin = true;
  MQLogger::Log("RegisterStopper");
}

void StopperFreeSpinsManager::StopStopper() {
  stopFreeSpin = false;
  MQLogger::Log("StopStopper");
}

}  // namespace services
