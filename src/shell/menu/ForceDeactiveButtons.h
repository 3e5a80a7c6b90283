#pragma once
#include "core/RemoteConfig.h"
#include "engine/scene/Component.h"

namespace shell {

class LeftPanelController;

// A feature's word on whether its row of the menu is there at all. Stands below the menu.
class ForceDeactiveButtons : public Component {
 public:
  virtual void SetDictionaryLeftPanelController(LeftPanelController* leftPanelController,
                                                RemoteConfig* remoteConfig) = 0;
};

}  // namespace shell
