#pragma once
#include "core/ControllersManager.h"
#include "engine/scene/Component.h"

namespace core {

// Others find it by `GetController<T>()`, from its creation on.
class Manager : public Component {
 private:
  void Introduce() final { ControllersManager::Instance().AddController(this); }
};

}  // namespace core
