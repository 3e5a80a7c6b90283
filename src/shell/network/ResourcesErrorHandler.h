#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace shell {

// When the line or the server breaks one download after the other, the client moves to the next content server and
// starts again. What a server simply doesn't have breaks nothing.
class ResourcesErrorHandler : public Component {
 public:
  void OnStart() override;

 private:
  void OnLoadError(std::string name, std::string reason);
  static bool CanRestart();
  static void EndAutoPlay();
  Routine CountDown(double timeToReload);

  std::string loadingSceneName = field("loadingSceneName", "LoadingScene");
};

}  // namespace shell
