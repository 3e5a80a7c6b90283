#include "core/ControllersManager.h"

namespace core {

ControllersManager& ControllersManager::Instance() {
  static ControllersManager manager;
  return manager;
}

void ControllersManager::AddController(Owner* controller) {
  std::erase_if(controllers, [](const Ref<Owner>& one) { return !one.Get(); });
  if (std::ranges::any_of(controllers, [&](const Ref<Owner>& one) { return one.Get() == controller; }))
    return MQLogger::LogError("Controller is already add");
  controllers.push_back(controller);
  OnCreateManager.Raise(controller);
}

void ControllersManager::RemoveController(Owner* controller) {
  if (std::erase_if(controllers, [&](const Ref<Owner>& one) { return one.Get() == controller; }))
    OnRemoveManager.Raise(controller);
}

void ControllersManager::RemoveAllControllers() { controllers.clear(); }

}  // namespace core
