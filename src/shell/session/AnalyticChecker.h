#pragma once
#include "core/Analytic.h"
#include "engine/scene/Component.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// Reports events that belong to no feature: the app is opened, left or closed, or the player uses rules or left panel.
class AnalyticChecker : public Component {
 public:
  void OnStart() override;

 private:
  static void CheckRetention();
  void OnApplicationPause(bool pause);
  void OnApplicationQuit();
  void OnSubPageChanged(ISubPage* subPage);
};

}  // namespace shell
