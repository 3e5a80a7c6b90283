#pragma once
#include "core/Analytic.h"
#include "engine/scene/Component.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

// The events that belong to no feature: the app comes, goes and ends, somebody reads the rules or uses the left panel.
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
