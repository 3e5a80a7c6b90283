#pragma once
#include <optional>
#include <string>

#include "core/names/RemoteConfigServiceType.h"
#include "engine/scene/Component.h"

namespace core {

// Where remote values come from. A service answers only for what it was sent; RemoteConfig knows the defaults.
class AbstractRemoteConfigService : public Component {
 public:
  explicit AbstractRemoteConfigService(RemoteConfigServiceType type) : serviceType(type) {}

  virtual void Init() = 0;                // once, when the service is chosen
  virtual void UpdateRemoteValues() = 0;  // ends with one of the two events, if the service answers at all
  virtual std::optional<std::string> Find(const std::string& key) const = 0;
  virtual void Forget() {}  // another player: what was sent for the last one no longer counts
  virtual double ParseNumber(const std::string& text) const;  // commas group digits

  const RemoteConfigServiceType serviceType;
  Event<> RemoteValuesReceived;
  Event<> RemoteValuesErrorReceived;
};

// Knows nothing, and so leaves everything at its default.
class DefaultRemoteConfig : public AbstractRemoteConfigService {
 public:
  DefaultRemoteConfig() : AbstractRemoteConfigService(RemoteConfigServiceType::Default) {}
  void Init() override { RemoteValuesReceived.Raise(); }
  void UpdateRemoteValues() override {}
  std::optional<std::string> Find(const std::string&) const override { return {}; }
};

}  // namespace core
