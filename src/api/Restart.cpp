#include "api/Restart.h"

#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "engine/scene/World.h"

namespace api {
namespace {

constexpr double patience = 5;  // seconds

void Go(const std::string& scene, double until) {
  constexpr RequestKey renewals[] = {RequestKey::RefreshAccessToken, RequestKey::Authenticate};
  auto* transport = GetController<INetworkTransportSystem>();
  if (transport && transport->HasInProgressRequests(renewals) && Time().real < until)
    return World::Current().Later([=] { Go(scene, until); });
  World::Current().LoadScene(scene);
}

}  // namespace

void Restart(const std::string& scene) { Go(scene, Time().real + patience); }

}  // namespace api
