#pragma once
#include <optional>
#include <string>
#include <unordered_map>

#include "api/ReqEvtArgs.h"
#include "core/AbstractRemoteConfigService.h"

namespace api {

// The casino's own servers send the values, for each player his.
class GatekeeperRemoteConfig : public AbstractRemoteConfigService {
 public:
  GatekeeperRemoteConfig() : AbstractRemoteConfigService(RemoteConfigServiceType::Gatekeeper) {}

  void Init() override {}
  void UpdateRemoteValues() override;
  std::optional<std::string> Find(const std::string& key) const override;
  void Forget() override;
  double ParseNumber(const std::string& text) const override;  // "0,5" is a half here

 private:
  void Take(const ReqEvtArgs& answer);

  std::unordered_map<std::string, std::string> values;
  int asked = 0;  // only the last question counts: earlier ones were another player's
};

}  // namespace api
