#pragma once
#include <functional>
#include <string>

#include "app/Layers.h"
#include "engine/net/Http.h"
#include "engine/scene/Component.h"
#include "services/popups/IPopup.h"

namespace app {

// A new version of the client: offered or required, downloaded here and installed by the phone. A machine that installs
// no packages starts its launcher, or is sent to the page that has them.
class AppUpdater : public Component {
 public:
  void ShowForceUpdatePopUp(const std::string& url);  // no way past it
  void ShowSoftUpdatePopUp(const std::string& url, std::function<void()> later);
  void UpdateApplication(const std::string& url, bool isHard);

  // The address for this kind of build and processor: "app.apk" -> "app_lite_64.apk".
  static std::string ForThisBuild(const std::string& url);

  void OnDestroy() override { Cancel(); }

 private:
  void ShowAgain();
  void StartDownload();
  void OnProgress(HttpProgress now);
  void OnDownloaded(const HttpAnswer& answer);
  void Cancel();

  std::string url;
  bool isHard = false;
  bool isOutside = false;  // the browser has the new version: the player installs it himself
  std::function<void()> later;
  Http::Call download = 0;
  Ref<IPopup> popup;  // of the progress
};

}  // namespace app
