#include "shell/network/InternetConnectionPopupController.h"

#include "core/ControllersManager.h"
#include "core/MQLogger.h"
#include "engine/data/Localization.h"
#include "engine/device/Network.h"

namespace shell {

const Component::Known<InternetConnectionPopupController> known("InternetConnectionPopupController");

void InternetConnectionPopupController::OnStart() {
  transportSystem = GetController<INetworkTransportSystem>();
  if (transportSystem) transportSystem->ResponseNoInternet.Subscribe(this, &InternetConnectionPopupController::OnLost);
}

void InternetConnectionPopupController::OnLost(const Request& request) {
  MQLogger::LogError(request->subUrl);
  requests.push_back(request);
  ShowPopup();
}

void InternetConnectionPopupController::OnFrame() {
  if (std::exchange(needShowPopup, false) && !requests.empty()) ShowPopup();
}

void InternetConnectionPopupController::ShowPopup() {
  if (shown) return;
  if (!popupManager && (popupManager = GetController<IPopupManager>()))
    popupManager->PopupHide.Subscribe(this, &InternetConnectionPopupController::OnPopupHide);
  if (!popupManager) {
    needShowPopup = true;  // it is still being built
    return;
  }
  shown = popupManager->Show(PopupData::ErrorConnect);
  shown->ConditionToShow = [] { return true; };  // a feature that holds popups back would hold these requests for ever
  auto text = [](const char* term) { return Localization::Instance().GetTranslation(term); };
  shown->UpdateTitle(text("Error"));
  shown->UpdateMainText(text("ConnectionError"));
  shown->EnableButton(1, false);
  shown->EnableButton(0, true);
  shown->UpdateButtonText(0, text("Retry"));
  shown->AddButtonCallback(0, std::function<void()>(WhileAlive(this, [this] { Retry(); })));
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
