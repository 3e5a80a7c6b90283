#pragma once
#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"

namespace api {

// What asks the servers on behalf of a feature: `Send(NetworkMessagesFactory::GetProfile(AccessToken(), ...))`.
class ProxyBase : public Owner {
 protected:
  std::string AccessToken() const { return CurrentToken(); }
  void Send(Request request) const { transport->SendRequest(std::move(request)); }
  void SendJoined(Request request) const;  // a question: while the same is under way, its answer serves this one too

  Ref<INetworkTransportSystem> transport = GetController<INetworkTransportSystem>();
};

}  // namespace api
