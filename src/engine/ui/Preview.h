#pragma once
#include <functional>
#include <string>

#include "engine/scene/World.h"

namespace engine {

// Whatever can be opened by a name, for ./look, the debug panel and tests: "Brellow", "popup/ExitGame". Scenes and
// templates open by themselves; a room that has more says how, one line in a .cpp:
//   const engine::Preview::Known games("games", [](const std::string& name) { ... return true; });
class Preview {
 public:
  using Opener = std::function<bool(const std::string& name)>;  // false: none of this kind
  struct Known {
    Known(const char* kind, Opener opener);
  };
  // Settings that a room takes before anything opens: --theme night, --lang ru.
  struct Setting {
    Setting(const char* name, std::function<void(const std::string& value)> set);
  };

  static bool Open(const std::string& name);
  static bool Set(const std::string& name, const std::string& value);

  // For what opens in its own time, as a game that a casino lets play: no frame counts until then.
  static void OpensWhen(std::function<bool()> isThere);
  static bool IsOpen();
};

}  // namespace engine
