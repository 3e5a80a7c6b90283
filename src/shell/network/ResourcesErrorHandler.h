#pragma once
#include "engine/scene/Component.h"

namespace shell {

// When downloads keep failing, the client moves to the next content server and starts again.
class ResourcesErrorHandler : public Component {
 public:
  void OnStart() override;

 private:
  void OnLoadError(std::string name, std::string reason);
  Routine CountDown(double timeToReload);

  std::string loadingSceneName = field("loadingSceneName", "LoadingScene");
  int brokenRequestsAmount = 0;
};

}  // namespace shell
