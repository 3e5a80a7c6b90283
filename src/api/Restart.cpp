/*
 * Holds a restart back until `MustWait` lets go, then loads the scene. `Restart` notes the start
 * time in the world's `Begun` service, and `Go` puts itself off through `Later` and asks again for
 * as long as it has to wait.
 */
#include "api/Restart.h"

#include "api/Asking.h"
#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "core/pages/Underway.h"
#include "engine/scene/World.h"

namespace api {
namespace {

constexpr double timeout = 30, orderTimeout = 60;  // seconds

// Several calls cause a single restart, as each would build all managers anew.
struct Begun : Owner {
  bool hasBegun = false, hadOrder = false;
  double since = 0;
  Event<bool&> asksWhatIsRead;
  Begun() {
    // Without this the flag would stay set after the first restart, and later calls would return
    // at once.
    World::Current().SceneUnloaded.Subscribe(this, [this](const std::string&) { hasBegun = false; });
  }
};

bool MustWait(Begun& begun) {
  // Both limits count from the same start: after 40 seconds a renewal no longer holds the restart,
  // but an order still does.
  const double waited = Time().real - begun.since;
  auto* transport = GetController<INetworkTransportSystem>();
  bool isRenewed = transport && (transport->HasInProgressRequests(SignInRequests::refresh) ||
                                 transport->HasInProgressRequests(SignInRequests::authentication));
  if (isRenewed && waited < timeout) return true;
  // An assignment, not a comparison: it returns true and also notes the order, so that the popup
  // is asked about once the order itself no longer holds.
  if (IsOrderUnderway() && waited < orderTimeout) return begun.hadOrder = true;
  if (IsAnythingUnderway()) return true;
  bool isUnread = false;
  if (begun.hadOrder) begun.asksWhatIsRead.Raise(isUnread);
  return isUnread;
}

void Go(const std::string& scene) {
  Begun& begun = World::Current().Service<Begun>();
  if (!begun.hasBegun) return;
  if (MustWait(begun)) World::Current().Later([=] { Go(scene); });
  else World::Current().LoadScene(scene);
}

}  // namespace

void Restart(const std::string& scene) {
  Begun& begun = World::Current().Service<Begun>();
  if (std::exchange(begun.hasBegun, true)) return;
  begun.hadOrder = false;
  begun.since = Time().real;
  Go(scene);
}

Event<bool&>& RestartAsksWhatIsRead() { return World::Current().Service<Begun>().asksWhatIsRead; }

}  // namespace api
