#include "slots/view/SlotGameSecretsAnalytic.h"

#include "core/games/Game.h"

namespace slots {
namespace {
const Component::Known<SlotGameSecretsAnalytic> known;
constexpr const char* event = "mq_secrets_activates";
}  // namespace

void SlotGameSecretsAnalytic::OnStart() { gameServerId = GameOf(serverId).server; }

void SlotGameSecretsAnalytic::IncreaseSecretActivatesCount(const std::string& eventName, int activatesCount,
                                                           SecretActivationType activationType) {
  for (SecretEventData& one : secretsEvents)
    if (one.Name == eventName) return void(one.Count += activatesCount);
  secretsEvents.push_back({eventName, activatesCount, activationType});
}

void SlotGameSecretsAnalytic::SendAllSecretsAnalyticEvent() {
  for (SecretEventData& one : secretsEvents)
    if (int count = std::exchange(one.Count, 0); count > 0)
      Analytic::Send({event,
                      {{"game_name", std::string(NameOf(gameName))},
                       {"server_id", gameServerId},
                       {"secret_name", one.Name},
                       {"count", count},
                       {"activation_type", std::string(NameOf(one.ActivationType))}}});
}

void SlotGameSecretsAnalytic::SendSecretAnalyticEventImmediately(const std::string& secretName, Json value,
                                                                 const std::string& valueName) {
  AnalyticEvent::Data data = {
      {"game_name", std::string(NameOf(gameName))}, {"server_id", gameServerId}, {"secret_name", secretName}};
  auto same = std::find_if(data.begin(), data.end(), [&](const auto& one) { return one.first == valueName; });
  if (same != data.end()) same->second = AnalyticValue(value);
  else data.emplace_back(valueName, AnalyticValue(value));
  Analytic::Send({event, std::move(data)});
}

}  // namespace slots
