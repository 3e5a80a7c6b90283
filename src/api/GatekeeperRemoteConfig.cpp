/*
 * Asks the casino's servers for the remote values and keeps them as text by key. `Ask` sends a
 * question, `Take` stores the answer or plans the next attempt, and listeners hear of either
 * result through an event. Values stay through failed attempts until they are overwritten or
 * forgotten.
 */
#include "api/GatekeeperRemoteConfig.h"

#include "api/AskAgain.h"
#include "api/Asking.h"
#include "api/INetworkTransportSystem.h"
#include "api/requests/ServiceRequests.h"
#include "core/ControllersManager.h"
#include "engine/base/Text.h"

namespace api {
namespace {

const Component::Known<GatekeeperRemoteConfig> known;

constexpr float firstPause = 5, longestPause = 300;  // seconds

}  // namespace

void GatekeeperRemoteConfig::UpdateRemoteValues() {
  // Without a transport or a player the failure is reported at once, and no further attempt is
  // planned.
  if (!GetController<INetworkTransportSystem>() || !IPlayer::Current) return RemoteValuesErrorReceived.Raise();
  Ask(firstPause);
}

void GatekeeperRemoteConfig::Ask(float pause) {
  // A planned attempt is dropped, so that two rows of questions never run side by side.
  again.Kill();
  // Each question carries its number. If a second one is sent before the first is answered, the
  // first comes back with 1 while `asked` is 2, and is ignored.
  auto take = WhileAlive(this, [this, pause, number = ++asked](const ReqEvtArgs& answer) {
    if (number == asked) Take(answer, pause);
  });
  api::Ask(ServiceRequests::GetRemoteConfig(), take);
}

void GatekeeperRemoteConfig::Take(const ReqEvtArgs& answer, float pause) {
  if (!answer.IsSuccessResponse()) {
    // Planned before the event is raised: a listener that asks anew at once then cancels this
    // attempt.
    again = AskAgain(this, pause, [this](float next) { Ask(next); }, longestPause);
    return RemoteValuesErrorReceived.Raise();
  }
  // Keys that the answer lacks keep their former values.
  for (const auto& [key, value] : answer.parsedContent.Entries()) {
    if (value.IsNull()) continue;  // as good as not sent
    std::string text = value.IsObject() || value.IsArray() ? value.Write() : value.Text();
    MQLogger::Log("MqRemoteConfig :: GATEKEEPER :: Set config value: " + key + " = " + text);
    values[key] = std::move(text);
  }
  RemoteValuesReceived.Raise();
}

std::optional<std::string> GatekeeperRemoteConfig::Find(const std::string& key) const {
  auto found = values.find(key);
  return found == values.end() ? std::nullopt : std::optional(found->second);
}

void GatekeeperRemoteConfig::Forget() { values.clear(); }

// A comma is always the decimal sign, never one between thousands: "1,234" is read as 1.234.
double GatekeeperRemoteConfig::ParseNumber(const std::string& text) const {
  return AbstractRemoteConfigService::ParseNumber(Replace(text, ",", "."));
}

}  // namespace api
