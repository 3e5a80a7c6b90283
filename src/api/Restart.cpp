#include "api/Restart.h"

#include "api/INetworkTransportSystem.h"
#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "engine/scene/World.h"

namespace api {
namespace {

constexpr double timeout = 5;  // seconds

// One restart serves everybody who asks until the old scene is gone: a second would build every manager once more.
struct Begun : Owner {
  bool hasBegun = false;
  Begun() {
    World::Current().SceneUnloaded.Subscribe(this, [this](const std::string&) { hasBegun = false; });
  }
};

void Go(const std::string& scene, double until) {
  if (!World::Current().Service<Begun>().hasBegun) return;
  auto* transport = GetController<INetworkTransportSystem>();
  bool isRenewed = transport && (transport->HasInProgressRequests(SignInRequests::refresh) ||
                                 transport->HasInProgressRequests(SignInRequests::authentication));
  if (isRenewed && Time().real < until) return World::Current().Later([=] { Go(scene, until); });
  World::Current().LoadScene(scene);
}

}  // namespace

void Restart(const std::string& scene) {
  if (!std::exchange(World::Current().Service<Begun>().hasBegun, true)) Go(scene, Time().real + timeout);
}

}  // namespace api
