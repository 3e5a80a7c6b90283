#include "shell/network/InternetConnectionPopupController.h"

#include "core/ControllersManager.h"
#include "core/Secrets.h"
#include "engine/base/Log.h"
#include "engine/device/Network.h"
#include "services/popups/ShowPopup.h"

namespace shell {

const Component::Known<InternetConnectionPopupController> known;

void InternetConnectionPopupController::OnStart() {
  transportSystem = GetController<INetworkTransportSystem>();
  if (transportSystem) transportSystem->ResponseNoInternet.Subscribe(this, &InternetConnectionPopupController::OnLost);
  IPlayer::Changed.Subscribe(this, &InternetConnectionPopupController::OnPlayerChanged);
}

void InternetConnectionPopupController::OnLost(const Request& request) {
  MQLogger::LogError(PathForLog(request->subUrl));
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

// Nobody asks for the one before any more. The transport ends what is given back to it.
void InternetConnectionPopupController::OnPlayerChanged() {
  for (const Request& request : std::exchange(requests, {})) transportSystem->SendRequest(request);
  needShowPopup = false;
  if (IPopup* popup = std::exchange(shown, nullptr)) GetController<IPopupManager>()->HidePopup(popup);
}

void InternetConnectionPopupController::Retry() {
  shown = nullptr;
  needShowPopup = !Network::reachable;
  if (needShowPopup) return;
  for (const Request& request : std::exchange(requests, {})) transportSystem->SendRequest(request);
}

}  // namespace shell
