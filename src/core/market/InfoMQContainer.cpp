/*
 * Holds the build's settings and answers which server and market they mean. Instance prefers a
 * container given to Use, then the asset, then the defaults.
 */
#include "core/market/InfoMQContainer.h"

#include "core/market/HostData.h"
#include "engine/files/Preferences.h"

namespace core {
namespace {

std::shared_ptr<InfoMQContainer>& Current() {
  static std::shared_ptr<InfoMQContainer> current;
  return current;
}

}  // namespace

InfoMQContainer& InfoMQContainer::Instance() {
  static const auto none = std::make_shared<InfoMQContainer>(Default<InfoMQContainer>());
  if (Current()) return *Current();
  auto built = LoadAsset<InfoMQContainer>("config/InfoMQ");
  return built ? *built : *none;
}

// Instance hands out plain references, so one taken earlier dangles if this drops the last owner
// of the old container.
void InfoMQContainer::Use(std::shared_ptr<InfoMQContainer> other) { Current() = std::move(other); }

bool InfoMQContainer::IsProdServer() const {
  return typeServer == ServerType::Marquell_Prod || typeServer == ServerType::Pellagrin_Prod ||
         typeServer == ServerType::Sondrevo_Prod;
}

ServerType InfoMQContainer::ReachableServer() const {
  return typeServer == ServerType::Custom && customPort.empty() ? ServerType::Marquell_Qa : typeServer;
}

bool InfoMQContainer::LowLevelFPS() { return Preferences::Shared().GetInt("lowLevelFPS") == 1; }

void InfoMQContainer::SetLowLevelFPS(bool on) { Preferences::Shared().Set("lowLevelFPS", on ? 1 : 0); }

Country InfoMQContainer::GetCurrentCountry() const {
  const HostData& hosts = HostData::Shared();
  // SetCustomURL changes only the copy it is called on, so the shared hosts lack this host and
  // customPort is searched directly.
  return typeServer == ServerType::Custom ? hosts.GetCurrentCountry(customPort) : hosts.GetCurrentCountry(typeServer);
}

}  // namespace core
