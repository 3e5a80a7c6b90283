// No page uses it yet.
#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// Removes resources that were loaded in advance for one game, when the player opens another page. Add it to their
// object.
class RemovingUnnecessaryResources : public Component {
 public:
  void OnStart() override;

 private:
  void OnPageChanged(IPage* page);
  std::string gameName = field("gameName", "skivvet");  // its server id
};

}  // namespace shell
