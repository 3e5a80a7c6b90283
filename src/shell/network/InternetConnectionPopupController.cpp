#include "shell/network/InternetConnectionPopupController.h"

#include "core/ControllersManager.h"
#include "core/MQLogger.h"
#include "engine/device/Network.h"
#include "services/popups/ShowPopup.h"

namespace shell {

const Component::Known<InternetConnectionPopupController> known("InternetConnectionPopupController");

void InternetConnectionPopupController::OnStart() {
  transportSystem = GetController<INetworkTransportSystem>();
  if (transportSystem) transportSystem->ResponseNoInternet.Subscribe(this, &InternetConnectionPopupController::OnLost);
}

void InternetConnectionPopupController::OnLost(const Request& request) {
  MQLogger::LogError(request->subUrl);
  requests.push_back(request);
  Ask();
}

void InternetConnectionPopupController::OnFrame() {
  if (std::exchange(needShowPopup, false) && !requests.empty()) Ask();
}

void InternetConnectionPopupController::Ask() {
  if (shown) return;
  shown = ShowPopupAnyway(PopupData::ErrorConnect, "Error", "ConnectionError",
                          {"Retry", WhileAlive(this, [this] { Retry(); })});
  needShowPopup = !shown;  // whoever shows popups is still being built
  if (shown) GetController<IPopupManager>()->PopupHide.Subscribe(this, &InternetConnectionPopupController::OnPopupHide);
}

// However it was closed, what waits still needs the player.
void InternetConnectionPopupController::OnPopupHide(IPopup* popup) {
  if (popup != shown) return;
  shown = nullptr;
  needShowPopup = true;
}

void InternetConnectionPopupController::Retry() {
  shown = nullptr;
  needShowPopup = !Network::reachable;
  if (needShowPopup) return;
  for (const Request& request : std::exchange(requests, {})) transportSystem->SendRequest(request);
}

}  // namespace shell
