/*
 * Chooses the service that delivers the player's remote values, passes on its events and turns its
 * texts into typed values. OnStart waits for a player; his first update, or a service name already
 * known, leads to Connect. Connect chooses only while there is no current service; later calls
 * make the same one forget its values and fetch again.
 */
#include "core/RemoteConfig.h"

#include "core/remote/RemoteConfigParamsMapping.h"
#include "core/vendor/IVendorClient.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"

namespace core {
namespace {

const Component::Known<RemoteConfig> known;

}  // namespace

void RemoteConfig::OnStart() { FollowPlayer(); }

Routine RemoteConfig::FollowPlayer() {
  if (!IPlayer::Current) co_await Until([] { return IPlayer::Current.Get() != nullptr; });
  IPlayer::Current->ModelUpdated.Subscribe(this, &RemoteConfig::OnFirstUpdate);
  IPlayer::Current->DemoUpdated.Subscribe(this, &RemoteConfig::OnDemoUpdated);
  // The player may have been filled before this subscribed, so a known name connects without
  // waiting for an update.
  if (!IPlayer::Current->RemoteService().empty()) Connect();
}

void RemoteConfig::OnFirstUpdate() {
  IPlayer::Current->ModelUpdated.Unsubscribe(this, &RemoteConfig::OnFirstUpdate);
  Connect();
}

void RemoteConfig::OnDemoUpdated(bool) { OnFirstUpdate(); }

void RemoteConfig::Connect() {
  if (current) {
    current->Forget();
    // A service that fetches counts as unsettled again until it answers, so readers wait for the
    // new player's values.
    settled = current == defaultService;  // which has nothing to fetch
  } else {
    std::string wanted = Lower(IPlayer::Current->RemoteService());
    if (wanted == "vendor" && !FindController<IVendorClient>()) wanted = "gatekeeper";  // the casino knows them, too
    auto named = [&](const auto& service) { return service && Lower(NameOf(service->serviceType)) == wanted; };
    auto found = std::ranges::find_if(services, named);
    // An empty or unknown name ends at the default service.
    current = found == services.end() ? defaultService : *found;
    if (!current) return MQLogger::LogError("No service for the remote configuration");
    // Subscribed before Init and the first request, so that an answer given at once is heard.
    current->RemoteValuesReceived.Subscribe(this, &RemoteConfig::OnReceived);
    current->RemoteValuesErrorReceived.Subscribe(this, &RemoteConfig::OnError);
    current->Init();
  }
  current->UpdateRemoteValues();
}

void RemoteConfig::UpdateRemoteValues() {
  if (!current) return;
  if (current != defaultService) return current->UpdateRemoteValues();
  // There is nothing newer, and nobody waits for it.
  World::Current().Later(WhileAlive(this, [this] { OnReceived(); }));
}

void RemoteConfig::OnReceived() {
  settled = true;
  RemoteValuesReceived.Raise();
}

void RemoteConfig::OnError() {
  // A failure settles it, too: who waits for values may go on with the defaults.
  settled = true;
  RemoteValuesErrorReceived.Raise();
}

// The suffix belongs to the key that is asked for; the default is that of the bare parameter.
std::string RemoteConfig::GetStringValue(RemoteConfigParam param, std::string_view suffix) const {
  auto sent =
      current ? current->Find(RemoteConfigParamsMapping::GetParamValue(param) + std::string(suffix)) : std::nullopt;
  return sent ? *sent : RemoteConfigParamsMapping::GetDefaultValue(param);
}

bool RemoteConfig::GetBoolValue(RemoteConfigParam param, std::string_view suffix) const {
  // " True " reads as true, but "1" or "yes" as false.
  return Lower(Trim(GetStringValue(param, suffix))) == "true";
}

int RemoteConfig::GetIntValue(RemoteConfigParam param) const {
  // A text that is no whole number gives 0, not the parameter's default.
  return static_cast<int>(ParseWhole(GetStringValue(param)).value_or(0));
}

double RemoteConfig::GetDoubleValue(RemoteConfigParam param) const {
  std::string text = GetStringValue(param);
  return current ? current->ParseNumber(text) : Json(text).Double();
}

Json RemoteConfig::GetJsonValue(RemoteConfigParam param) const {
  // Text that doesn't parse gives way to the default, and if that doesn't parse either, to an
  // empty Json.
  if (auto sent = Json::Parse(GetStringValue(param))) return *sent;
  return Json::Parse(RemoteConfigParamsMapping::GetDefaultValue(param)).value_or(Json());
}

}  // namespace core
