#pragma once
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "engine/scene/Component.h"
#include "services/popups/IPopupManager.h"

namespace shell {

// Keeps the requests that got no answer, and sends them again when the player taps "retry". If the connection works and
// only these requests fail, he may also go on without them: then their callers get a failure. A request that may have
// moved money never comes here (`RequestInfo::once`).
class InternetConnectionPopupController : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnLost(const Request& request);
  void OnPopupHide(IPopup* popup);
  void OnPlayerChanged();
  void Ask();
  void Retry();
  bool CanGoOn() const;
  void GoOn();

  std::vector<Request> requests;  // those that wait
  IPopup* shown = nullptr;        // for comparing only
  bool needShowPopup = false;
  Ref<INetworkTransportSystem> transportSystem;
};

}  // namespace shell
