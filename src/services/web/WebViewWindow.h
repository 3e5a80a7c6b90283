#pragma once
#include "core/LoadingAwaiter.h"
#include "core/RemoteConfig.h"
#include "engine/scene/Component.h"
#include "services/web/WebViewManager.h"

namespace services {

// The page that the casino wants to show while the client starts. The start waits until it is closed.
class WebViewWindow : public Component {
 public:
  void OnStart() override;

 private:
  void OnRemoteValuesReceived();
  void Open(const std::string& address);
  void OnPageClosed();

  Ref<core::RemoteConfig> remoteConfig;
  Ref<WebViewManager> webViewManager;
  Ref<core::LoadingAwaiter> loadingAwaiter;
  bool shown = false;
};

}  // namespace services
