#include "play/BetProxyController.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "play/BetGameProxy.h"

namespace play {
namespace {
const Component::Known<BetProxyController> known;
}

void BetProxyController::RegisterBetProxy(IProxyOverride* betProxy) {
  if (std::find(proxyOverrides.begin(), proxyOverrides.end(), betProxy) != proxyOverrides.end()) return;
  proxyOverrides.push_back(betProxy);
  MQLogger::Log("Add RegisterBetProxy");
  ProxyUpdated.Raise();
}

void BetProxyController::DeleteBetProxy(IProxyOverride* betProxy) {
  if (std::erase(proxyOverrides, betProxy)) ProxyUpdated.Raise();
}

std::shared_ptr<IBetProxy> BetProxyController::GetProxy(GameName name) const {
  MQLogger::Log(fmt::format("GetProxy proxyOverrides.Count {}", proxyOverrides.size()));
  for (const auto& one : proxyOverrides)
    if (one) return one->GetProxy(name);
  return std::make_shared<BetGameProxy>(name);
}

}  // namespace play
