/*
 * Asks the downloads manager for each named asset in the remote configuration, whenever the values
 * arrive.
 */
#include "api/GamesAsyncDownloadManager.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "core/remote/RemoteRecords.h"

namespace app {
namespace {

using namespace core;

// Fetches what the casino says will soon be needed. Nobody waits for it.
class BackgroundAssetsLoading : public engine::Component {
 public:
  void OnStart() override {
    auto* remoteConfig = GetController<RemoteConfig>();
    if (!remoteConfig) return;
    remoteConfig->RemoteValuesReceived.Subscribe(this, &BackgroundAssetsLoading::OnConfigReceived);
    // The values may have come before this component started, and the event for them is past; then
    // the list is read at once. An error counts too, and the list is whatever the configuration
    // gives in that case.
    if (remoteConfig->IsRemoteValuesReceivedOrError()) OnConfigReceived();
  }

 private:
  void OnConfigReceived() {
    auto* remoteConfig = GetController<RemoteConfig>();
    auto data =
        remoteConfig->GetDeserializableJsonValue<PreloadedAssetsData>(RemoteConfigParam::BackgroundAssetsLoading);
    for (const std::string& name : data.assets)
      if (!name.empty()) api::GamesAsyncDownloadManager::Bring(name);
  }
};

const engine::Component::Known<BackgroundAssetsLoading> known;

}  // namespace
}  // namespace app
