#pragma once
#include <memory>
#include <vector>

#include "core/Manager.h"
#include "play/IProxyOverride.h"

namespace play {

// Chooses the proxy through which a game plays: the first registered override, or the game's own requests.
class BetProxyController : public Manager {
 public:
  void RegisterBetProxy(IProxyOverride* betProxy);
  void DeleteBetProxy(IProxyOverride* betProxy);
  std::shared_ptr<IBetProxy> GetProxy(GameName name) const;  // a new one for each call

  Event<> ProxyUpdated;

 private:
  std::vector<Ref<IProxyOverride>> proxyOverrides;
};

}  // namespace play
