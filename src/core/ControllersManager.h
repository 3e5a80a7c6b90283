#pragma once
#include <vector>

#include "engine/base/Event.h"

namespace core {

// The registry of managers. Each registers when it is created. A component that needs one looks it up by its class or
// an interface, once, when it starts. Destroyed managers leave the registry by themselves.
class ControllersManager : public Owner {
 public:
  static ControllersManager& Instance();

  void AddController(Owner* controller);
  void RemoveController(Owner* controller);
  void RemoveAllControllers();  // before the first scene is built again; raises no event

  template <class T> T* GetController() const {
    for (const Ref<Owner>& controller : controllers)
      if (T* found = engine::CastTo<T>(controller.Get())) return found;
    return nullptr;
  }

  Event<Owner*> OnCreateManager;  // a manager that was missing may be there now
  Event<Owner*> OnRemoveManager;

 private:
  std::vector<Ref<Owner>> controllers;
};

// The short way to say it: `GetController<IPageNavigator>()`.
template <class T> T* GetController() { return ControllersManager::Instance().GetController<T>(); }

}  // namespace core
