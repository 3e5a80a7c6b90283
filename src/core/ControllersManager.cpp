/*
 * Keeps the managers in order of registration and tells listeners who came and who left. A lookup
 * takes the first match, so an earlier manager hides a later one of the same class.
 */
#include "core/ControllersManager.h"

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/scene/World.h"

namespace core {

ControllersManager& ControllersManager::Instance() {
  static ControllersManager manager;
  return manager;
}

void ControllersManager::AddController(Owner* controller) {
  // Entries whose object is gone are dropped here, without ManagerRemoved.
  std::erase_if(controllers, [](const Ref<Owner>& one) { return !one.Get(); });
  if (std::ranges::any_of(controllers, [&](const Ref<Owner>& one) { return one.Get() == controller; }))
    return MQLogger::LogError("Controller is already add");
  controllers.push_back(controller);
  ManagerCreated.Raise(controller);
}

void ControllersManager::RemoveController(Owner* controller) {
  if (std::erase_if(controllers, [&](const Ref<Owner>& one) { return one.Get() == controller; }))
    ManagerRemoved.Raise(controller);
}

void ControllersManager::RemoveAllControllers() {
  controllers.clear();
  wholeIn.reset();
  missed.clear();
}

void ControllersManager::TellMissing(const std::type_info& wanted, std::source_location place) {
  // The scene is compared first, so a miss elsewhere isn't remembered; insert then lets each class
  // be logged once until RemoveAllControllers.
  if (wholeIn == World::Current().SceneName() && missed.insert(wanted).second)
    MQLogger::LogError("There is no " + TypeName(wanted), place);
}

}  // namespace core
