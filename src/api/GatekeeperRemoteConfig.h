#pragma once
#include <optional>
#include <string>
#include <unordered_map>

#include "api/ReqEvtArgs.h"
#include "core/remote/AbstractRemoteConfigService.h"
#include "engine/motion/Tween.h"

namespace api {

// The casino's own servers send the values, for each player his. They are asked until they do.
class GatekeeperRemoteConfig : public AbstractRemoteConfigService {
 public:
  GatekeeperRemoteConfig() : AbstractRemoteConfigService(RemoteConfigServiceType::Gatekeeper) {}

  void Init() override {}
  void UpdateRemoteValues() override;
  std::optional<std::string> Find(const std::string& key) const override;
  void Forget() override;
  double ParseNumber(const std::string& text) const override;  // "0,5" is a half here

 private:
  void Ask(float pause);
  void Take(const ReqEvtArgs& answer, float pause);

  std::unordered_map<std::string, std::string> values;
  int asked = 0;  // only the last question counts: earlier ones were another player's
  Tween again;
};

}  // namespace api
