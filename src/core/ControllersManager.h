#pragma once
#include "engine/base/Event.h"

namespace core {

// Where managers are found: each registers when it is created, and whoever needs one asks for the first of a class or
// an interface, once, when it starts. What is gone drops out by itself.
class ControllersManager : public Owner {
 public:
  static ControllersManager& Instance();

  void AddController(Owner* controller);
  void RemoveController(Owner* controller);
  void RemoveAllControllers();  // before the first scene is built again; nobody is told

  template <class T> T* GetController() const {
    for (const Ref<Owner>& controller : controllers)
      if (T* found = engine::CastTo<T>(controller.Get())) return found;
    return nullptr;
  }

  Event<Owner*> OnCreateManager;  // for those who wait for a manager that isn't there yet
  Event<Owner*> OnRemoveManager;

 private:
  std::vector<Ref<Owner>> controllers;
};

// The short way to say it: `GetController<IPageNavigator>()`.
template <class T> T* GetController() { return ControllersManager::Instance().GetController<T>(); }

}  // namespace core
