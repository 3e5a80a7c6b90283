/*
 * Clears the downloads once for each new remote value, in two steps across a restart. Try asks
 * Content for the clearing and notes the value as pending; OnStart of a later run turns pending
 * into done when Content no longer has the clearing ahead.
 */
#include "app/startup/AssetsCacheReset.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/files/Content.h"
#include "engine/files/Preferences.h"

namespace app {
namespace {

const Component::Known<AssetsCacheReset> known;

constexpr const char* doneKey = "AssetsCacheReset";
constexpr const char* pendingKey = "AssetsCacheResetPending";

}  // namespace

void AssetsCacheReset::OnStart() {
  Preferences& preferences = Preferences::Shared();
  if (std::string pending = preferences.GetText(pendingKey); !pending.empty() && !Content::Shared().IsToBeCleared()) {
    preferences.Set(doneKey, pending);
    preferences.Delete(pendingKey);
    preferences.Save();
    MQLogger::Log("Downloads were cleared: " + pending);
  }
  auto* remoteConfig = GetController<RemoteConfig>();
  if (!remoteConfig) return;
  remoteConfig->RemoteValuesReceived.Subscribe(this, &AssetsCacheReset::Try);
  if (remoteConfig->IsRemoteValuesReceivedOrError()) Try();
}

void AssetsCacheReset::Try() {
  Preferences& preferences = Preferences::Shared();
  std::string value = NeedController<RemoteConfig>()->GetStringValue(RemoteConfigParam::AssetsCacheReset);
  // With 7 as done, a value of 8 becomes pending; after the restart 8 is done and is ignored when
  // it comes again. Asking for the clearing goes before the note: a value saved as pending without
  // it would pass for done.
  if (value.empty() || value == preferences.GetText(doneKey) || value == preferences.GetText(pendingKey)) return;
  Content::Shared().ClearAtNextStart();
  preferences.Set(pendingKey, value);
  preferences.Save();
  MQLogger::Log("Clearing the downloads waits for the next start");
}

}  // namespace app
