#pragma once
#include <map>
#include <optional>
#include <string>

#include "core/RemoteConfig.h"
#include "core/remote/AbstractRemoteConfigService.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

// The remote configuration with values that a test sets: `FakeRemoteConfig::Build(world)->Send({{"user_log_url",
// url}})`.
struct FakeRemoteConfig : core::AbstractRemoteConfigService {
  std::map<std::string, std::string> values;

  FakeRemoteConfig() : AbstractRemoteConfigService(core::RemoteConfigServiceType::Default) {}
  void Init() override {}
  void UpdateRemoteValues() override {}
  std::optional<std::string> Find(const std::string& key) const override {
    auto found = values.find(key);
    return found == values.end() ? std::nullopt : std::optional(found->second);
  }
  void Send(std::map<std::string, std::string> sent) {
    values = std::move(sent);
    RemoteValuesReceived.Raise();
  }

  static FakeRemoteConfig* Build() {
    static const engine::Component::Known<FakeRemoteConfig> known;
    return engine::Template::FromJson(*engine::Json::Parse(R"({"name": "Remote", "components": [
      {"is": "RemoteConfig", "services": [":FakeRemoteConfig"], "defaultService": ":FakeRemoteConfig"},
      {"is": "FakeRemoteConfig"}]})"))
        .Build<FakeRemoteConfig>(nullptr);
  }
};
