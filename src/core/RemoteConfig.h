#pragma once
#include <string>
#include <vector>

#include "core/IPlayer.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "core/remote/AbstractRemoteConfigService.h"

namespace core {

// The values that the casino can change without a new build. The server names the service that a player's values come
// from; what it doesn't send, and everything before it answers, reads as the default.
// Read when `IsRemoteValuesReceivedOrError`, else wait for one of the events; every later event may bring new values.
class RemoteConfig : public Manager {
 public:
  bool GetBoolValue(RemoteConfigParam param, std::string_view suffix = {}) const;
  int GetIntValue(RemoteConfigParam param) const;
  float GetFloatValue(RemoteConfigParam param) const { return static_cast<float>(GetDoubleValue(param)); }
  double GetDoubleValue(RemoteConfigParam param) const;
  std::string GetStringValue(RemoteConfigParam param, std::string_view suffix = {}) const;
  Json GetJsonValue(RemoteConfigParam param) const;  // the default where the value is no JSON
  template <class T> T GetDeserializableJsonValue(RemoteConfigParam param) const {
    return ReadValue<T>(GetJsonValue(param));
  }

  void UpdateRemoteValues();  // asks the service again
  bool IsRemoteValuesReceivedOrError() const { return settled; }
  Event<> RemoteValuesReceived;
  Event<> RemoteValuesErrorReceived;

  void OnStart() override;

 private:
  Routine FollowPlayer();
  void OnFirstUpdate();           // of the player; later ones don't matter
  void OnDemoUpdated(bool demo);  // signed in or out: another player's values
  void Connect();
  void OnReceived();
  void OnError();

  std::vector<Ref<AbstractRemoteConfigService>> services = field("services");
  Ref<AbstractRemoteConfigService> defaultService = field("defaultService");
  Ref<AbstractRemoteConfigService> current;
  bool settled = false;
};

// What the casino says of it, as any type; `absent` where nothing can say it, as in a scene without managers.
template <class T> T Remote(RemoteConfigParam param, T absent = Default<T>()) {
  auto* config = GetController<RemoteConfig>();
  if (!config) return absent;
  if constexpr (std::is_same_v<T, bool>) return config->GetBoolValue(param);
  else if constexpr (std::is_same_v<T, int>) return config->GetIntValue(param);
  else if constexpr (std::is_same_v<T, float>) return config->GetFloatValue(param);
  else if constexpr (std::is_same_v<T, double>) return config->GetDoubleValue(param);
  else if constexpr (std::is_same_v<T, std::string>) return config->GetStringValue(param);
  else if constexpr (std::is_same_v<T, Json>) return config->GetJsonValue(param);
  else return config->GetDeserializableJsonValue<T>(param);
}

}  // namespace core
