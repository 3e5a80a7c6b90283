#pragma once
#include <optional>
#include <set>
#include <source_location>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/TypeName.h"

namespace core {

// The registry of managers. Each registers when it is created, and leaves when it is destroyed. Components look one up
// by its class or an interface whenever they need it: `GetController<IPageNavigator>()` for one that belongs to the
// client, `FindController<ITurboGameManager>()` for one that may be absent, as those of features are.
class ControllersManager : public Owner {
 public:
  static ControllersManager& Instance();

  void AddController(Owner* controller);
  void RemoveController(Owner* controller);
  void RemoveAllControllers();  // before the first scene is built again; raises no event

  template <class T> T* FindController() const {
    for (const Ref<Owner>& controller : controllers)
      if (T* found = engine::CastTo<T>(controller.Get())) return found;
    return nullptr;
  }

  // While this scene stands the client is whole: `GetController` logs each class that it doesn't find.
  void ExpectAllIn(std::string scene) { wholeIn = std::move(scene); }
  void TellMissing(const std::type_info& wanted, std::source_location place);

  Event<Owner*> ManagerCreated;  // a manager that was missing may be there now
  Event<Owner*> ManagerRemoved;

 private:
  std::vector<Ref<Owner>> controllers;
  std::optional<std::string> wholeIn;
  std::set<std::type_index> missed;
};

template <class T> T* FindController() { return ControllersManager::Instance().FindController<T>(); }
template <class T> T* GetController(std::source_location place = std::source_location::current()) {
  T* found = FindController<T>();
  if (!found) ControllersManager::Instance().TellMissing(typeid(T), place);
  return found;
}
// One that is used at once: without it this step ends, and nothing more.
template <class T> T* NeedController(std::source_location place = std::source_location::current()) {
  T* found = GetController<T>(place);
  if (!found) throw engine::AbsentReference("there is no " + engine::TypeName(typeid(T)));
  return found;
}

}  // namespace core
