/*
 * Gathers the requests that the transport reports as lost and shows one popup for all of them.
 * They leave the list together: sent again by Retry, sent quietly by GoOn, or handed back when the
 * player changes. `shown` prevents a second popup, and `needShowPopup` puts off the next one to a
 * later frame.
 */
#include "shell/network/InternetConnectionPopupController.h"

#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "core/MaskSecrets.h"
#include "engine/base/Log.h"
#include "engine/device/Network.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/IPageNavigator.h"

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
  // The flag is cleared before Ask, because Ask sets it again if no popup could be shown.
  if (std::exchange(needShowPopup, false) && !requests.empty()) Ask();
}

void InternetConnectionPopupController::Ask() {
  // A request lost while the popup stands only joins the list; the buttons act on the whole list
  // when they are tapped.
  if (shown) return;
  std::optional<PopupButton> close;
  if (CanGoOn()) close = {"Close", WhileAlive(this, [this] { GoOn(); })};
  // One request that wasn't reached is enough for "ConnectionError", even if all others were.
  bool isLineFine = Network::reachable && std::ranges::all_of(requests, &RequestInfo::wasReached);
  shown = ShowPopupAnyway(PopupData::ErrorConnect, "Error", isLineFine ? "SomethingGoesWrong" : "ConnectionError",
                          {"Retry", WhileAlive(this, [this] { Retry(); })}, close);
  needShowPopup = !shown;  // the popup manager isn't there yet
  if (shown)
    NeedController<IPopupManager>()->PopupHide.Subscribe(this, &InternetConnectionPopupController::OnPopupHide);
}

// Requests still wait, so it comes again however it was closed.
void InternetConnectionPopupController::OnPopupHide(IPopup* popup) {
  // Other popups are ignored, and so is this one once Retry or GoOn has cleared `shown`.
  if (popup != shown) return;
  shown = nullptr;
  needShowPopup = true;
}

// Requests of the last player go back to the transport, which ends them.
void InternetConnectionPopupController::OnPlayerChanged() {
  // The list is emptied before the sending, since a request that is lost again at once would be
  // added to it during the loop.
  for (const Request& request : std::exchange(requests, {})) transportSystem->SendRequest(request);
  needShowPopup = false;
  // `shown` is cleared before the hiding; otherwise OnPopupHide would take it for the player's
  // doing and ask for the popup again.
  if (IPopup* popup = std::exchange(shown, nullptr)) NeedController<IPopupManager>()->HidePopup(popup);
}

void InternetConnectionPopupController::Retry() {
  shown = nullptr;
  // Without a connection the requests stay in the list and the popup returns with a later frame.
  needShowPopup = !Network::reachable;
  if (needShowPopup) return;
  for (const Request& request : std::exchange(requests, {})) {
    request->wasRepeated = true;
    transportSystem->SendRequest(request);
  }
}

// Not without a session, and not while the client is still starting.
bool InternetConnectionPopupController::CanGoOn() const {
  auto isSpared = [](const Request& request) {
    // A request that was never reached must be retried once before the player may give it up:
    // Retry sets `wasRepeated`, so the next popup can offer "Close".
    return (request->wasRepeated || request->wasReached) && request->route != SignInRequests::refresh &&
           request->route != SignInRequests::authentication;
  };
  return Network::reachable && GetController<IPageNavigator>() && std::ranges::all_of(requests, isSpared);
}

void InternetConnectionPopupController::GoOn() {
  shown = nullptr;
  for (const Request& request : std::exchange(requests, {})) transportSystem->SendRequest(Quietly(request));
}

}  // namespace shell
