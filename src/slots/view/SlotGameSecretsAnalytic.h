#pragma once
#include <string>
#include <vector>

#include "core/Analytic.h"
#include "core/Names.h"
#include "engine/scene/Component.h"

namespace slots {

NAMED_ENUM(SecretActivationType, Click = 0, Acceleration = 1)

struct SecretEventData {
  std::string Name;
  int Count = 0;  // since the last report
  SecretActivationType ActivationType = SecretActivationType::Click;
};

// Counts how often players use hidden features of a game, and reports it to analytics.
class SlotGameSecretsAnalytic : public Component {
 public:
  void OnStart() override;
  void IncreaseSecretActivatesCount(const std::string& eventName, int activatesCount,
                                    SecretActivationType activationType);
  void SendSecretAnalyticEventImmediately(const std::string& secretName, Json value, const std::string& valueName = {});
  void SendAllSecretsAnalyticEvent();

 private:
  GameName gameName = field("gameName", noGame);
  GameName serverId = field("serverId", noGame);  // the game whose server id is reported
  std::vector<SecretEventData> secretsEvents;     // by their first activation
  std::string gameServerId;
};

}  // namespace slots
