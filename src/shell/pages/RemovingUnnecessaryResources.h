#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// On what was loaded ahead for one game: goes when the player opens any other page.
class RemovingUnnecessaryResources : public Component {
 public:
  void OnStart() override;

 private:
  void OnPageChanged(IPage* page);
  std::string gameName = field("gameName", "skivvet");  // its server id
};

}  // namespace shell
