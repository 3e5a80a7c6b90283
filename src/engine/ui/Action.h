#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

// What scene data can call. A class names its operations, one line each in its .cpp:
//   const engine::Action::Known toggle("Toggle", &AnimatedMenu::Toggle);
// and data binds them:  "onClick": "Panel:AnimatedMenu.Toggle"
//                       "onClick": ["Sound:AudioSourceController.Play", {"call": "Tabs:TabView.Open", "with": 2}]
// Every object knows "SetActive" ("Panel.SetActive"), every component "SetEnabled".
class Action {
 public:
  void Run(const Json& given = {}) const;  // `given` is what the caller has to say, unless data says something else

  using Call = std::function<bool(Owner& target, const Json& with)>;  // false: not of this class
  static void Register(std::string name, Call call);

  struct Known {
    template <class C> Known(const char* name, void (C::*operation)()) {
      Register(name, [operation](Owner& target, const Json&) {
        C* one = dynamic_cast<C*>(&target);
        if (one) (one->*operation)();
        return one != nullptr;
      });
    }
    template <class C, class T> Known(const char* name, void (C::*operation)(T)) {
      Register(name, [operation](Owner& target, const Json& with) {
        C* one = dynamic_cast<C*>(&target);
        if (one) (one->*operation)(ReadValue<std::decay_t<T>>(with));
        return one != nullptr;
      });
    }
  };

 private:
  friend struct Reading<Action>;
  Ref<Owner> target;
  std::string name;
  std::optional<Json> with;
};

template <> struct Reading<Action> {
  static Action Read(const Json& json);
};

// One or several.
struct Actions {
  std::vector<Action> list;
  void Run(const Json& given = {}) const {
    for (const Action& action : list) action.Run(given);
  }
};
template <> struct Reading<Actions> {
  static Actions Read(const Json& json);
};

}  // namespace engine
