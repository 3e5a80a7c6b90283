#pragma once
#include "core/Analytic.h"
#include "core/names/PageId.h"
#include "engine/scene/Component.h"

namespace services {

// The events that belong to no feature: the app comes, goes and ends. Two more are reported here by the shell.
class AnalyticChecker : public Component {
 public:
  void OnStart() override;

  static void LeftPanelClicked(AnalyticValue button);
  static void RulesOpened(PageId page, const std::string& subPage);

 private:
  void OnApplicationPause(bool pause);
  void OnApplicationQuit();
};

}  // namespace services
