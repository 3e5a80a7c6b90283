#pragma once
#include "api/INetworkTransportSystem.h"
#include "engine/scene/Component.h"
#include "services/popups/IPopupManager.h"

namespace shell {

// Keeps the questions that got lost, and asks them again when the player says so. Where the line is fine and the casino
// only has no answer to these, he may also go on without it: whoever asked hears that none came. What may have moved
// money never comes here (`RequestInfo::once`).
class InternetConnectionPopupController : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnSilence(const Request& request) { silent = request.get(); }
  void OnLost(const Request& request);
  void OnPopupHide(IPopup* popup);
  void OnPlayerChanged();
  void Ask();
  void Retry();
  bool CanGoOn() const;
  void GoOn();

  // Those that wait, those that he has repeated last, and those to which something came, though no answer.
  std::vector<Request> requests, repeated, reached;
  const void* silent = nullptr;  // to this one nothing came at all
  IPopup* shown = nullptr;       // for comparing only
  bool needShowPopup = false;
  Ref<INetworkTransportSystem> transportSystem;
};

}  // namespace shell
