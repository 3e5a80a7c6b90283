#include "app/startup/AssetsCacheReset.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "engine/base/Log.h"
#include "engine/files/Content.h"
#include "engine/files/Preferences.h"

namespace app {
namespace {

const Component::Known<AssetsCacheReset> known("AssetsCacheReset");

constexpr const char* doneKey = "AssetsCacheReset";
constexpr const char* pendingKey = "AssetsCacheResetPending";

}  // namespace

void AssetsCacheReset::OnStart() {
  if (std::string pending = Preferences::Shared().GetText(pendingKey); !pending.empty()) Apply(pending);
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig) return;
  remoteConfig->RemoteValuesReceived.Subscribe(this, &AssetsCacheReset::Try);
  if (remoteConfig->IsRemoteValuesReceivedOrError()) Try();
}

void AssetsCacheReset::Try() {
  std::string value = GetController<RemoteConfig>()->GetStringValue(RemoteConfigParam::AssetsCacheReset);
  if (!value.empty() && value != Preferences::Shared().GetText(doneKey)) Apply(value);
}

void AssetsCacheReset::Apply(const std::string& value) {
  Preferences& preferences = Preferences::Shared();
  bool cleared = Content::Shared().ClearDownloads();
  preferences.Set(cleared ? doneKey : pendingKey, value);
  if (cleared) preferences.Delete(pendingKey);
  preferences.Save();
  MQLogger::Log(cleared ? "Downloads were cleared: " + value : "Clearing the downloads waits for the next start");
}

}  // namespace app
