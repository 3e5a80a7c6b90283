#include "shell/session/LogoutManager.h"

#include "api/Asking.h"
#include "api/Restart.h"
#include "api/requests/SignInRequests.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/IFingerprint.h"
#include "core/IPlayer.h"
#include "core/events/LogoutEvent.h"
#include "core/names/PageId.h"
#include "engine/data/Localization.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "engine/scene/World.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/popups/ShowPopup.h"
#include "shell/loading/IGameLoader.h"
#include "shell/network/TellError.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {

const Component::Known<LogoutManager> known;

constexpr double orderTimeout = 60;  // seconds

void ForgetTokens() {
  if (GetModel<PlayerModel>()->IsPassing()) return;  // they are a member's, who is the guest only for now
  SecureStorage::Shared().Delete(PlayerModel::accessTokenPrefsKey);
  SecureStorage::Shared().Delete(PlayerModel::refreshTokenPrefsKey);
}

void ForgetEverything() {
  Preferences& preferences = Preferences::Shared();
  std::map<std::string, std::string> kept;
  for (const char* key : {"AssetsCacheReset", "AssetsCacheResetPending", "FirstLaunch_DateTime",
                          "IsRetentionCheckedStatus", "application_is_installed"})
    kept[key] = preferences.GetText(key);
  preferences.DeleteAll();
  for (const auto& [key, value] : kept)
    if (!value.empty()) preferences.Set(key, value);
  preferences.Save();
  ForgetTokens();  // one of his last requests may have renewed them
}

}  // namespace

void LogoutManager::OnStart() {
  networkManager = GetController<INetworkTransportSystem>();
  if (networkManager) networkManager->SessionLost.Subscribe(this, &LogoutManager::OnSessionLost);
}

std::string LogoutManager::WhatHeWouldLose() {
  std::string loses;
  if (auto* session = GetController<LogoutManager>()) session->Asked.Raise(loses);
  return loses;
}

// While he reads, more may come to be at stake: then he is asked again.
void LogoutManager::AskToLeave(const char* stay, std::function<void()> confirmed) {
  const std::string loses = WhatHeWouldLose();
  auto leave = [stay, confirmed = std::move(confirmed), loses] {
    if (std::string now = WhatHeWouldLose(); !now.empty() && now != loses) return AskToLeave(stay, confirmed);
    if (auto* session = GetController<LogoutManager>()) session->Leave();
    if (confirmed) confirmed();
  };
  IPopup* popup =
      ShowPopup(PopupData::Universal, "ExitPopupTitle", "RE_ExitPopupMessage", {stay}, PopupButton{"Quit", leave});
  if (popup && !loses.empty()) popup->UpdateMainText(Term("RE_ExitPopupMessage") + "\n" + loses);
}

void LogoutManager::Leave() {
  if (auto* loader = GetController<IGameLoader>()) loader->Activate({});
  Logout([this](const ReqEvtArgs&) {
    if (auto* loader = GetController<IGameLoader>()) loader->HideIn(minLoaderTime);
  });
  OpenPageAnyway(PageId::GameSelector);
}

void LogoutManager::Logout(AnswerHandler callback) {
  if (callback) callbacks.push_back(std::move(callback));
  if (!std::exchange(running, true)) Run();
}

Routine LogoutManager::Run() {
  ForgetTokens();  // if the client is closed during the wait below it must not start signed in
  Leaving.Raise();
  // What has to end here may be looked up, or wait for its turn, without a request on its way.
  const double latest = Time().real + orderTimeout;
  auto mustWait = [&] {
    bool waits = api::IsOrderUnderway();
    Waits.Raise(waits);
    return waits;
  };
  while (networkManager->InProgressRequestsAmount() > 0 || (Time().real < latest && mustWait())) {
    co_await NextFrame();
    ForgetTokens();  // what is still under way may have renewed them, which stores them anew
  }
  Analytic::Send({"mq_logout"});
  ForgetEverything();
  GameData::Instance().ResetModels();
  Request request = SignInRequests::AuthMessage(
      WhileAlive(this, [this](const ReqEvtArgs& answer) { OnSignedIn(answer); }), CurrentFingerprint());
  request->tellsRefusal = true;
  Ask(request);
  EventBusController::Publish(LogoutEvent{});
}

void LogoutManager::OnSignedIn(const ReqEvtArgs& answer) {
  running = false;
  for (const AnswerHandler& callback : std::exchange(callbacks, {}))
    Guarded("after the logout", [&] { callback(answer); });
  if (!CurrentToken().empty()) return;
  // Nothing works without a session.
  ShowPopup(PopupData::ErrorConnect, "Error", WhatFailed(answer), {"Retry", WhileAlive(this, [this] { Leave(); })});
}

// The casino ended the session for good, and the transport signs in anew. What is known of a signed-in player goes; the
// settings of this device stay, since he didn't ask for anything. What he was doing ends: a game would go on with play
// money.
void LogoutManager::OnSessionLost(const ReqEvtArgs& refusal) {
  if (running || IsDemo()) return;
  GameData::Instance().ResetModels();
  EventBusController::Publish(LogoutEvent{});
  OpenPageAnyway(PageId::GameSelector);
  TellOver(WhyOver(refusal));
}

// He reads it once there are pages: the client may only be starting.
Routine LogoutManager::TellOver(const char* why) {
  while (!GetController<IPageNavigator>()) co_await NextFrame();
  if (IsDemo())
    ShowPopupAnyway(PopupData::Universal, "Attention", why, {"SignIn", [] { OpenPage(PageId::Login); }},
                    PopupButton{"Close"});
}

const char* LogoutManager::WhyOver(const ReqEvtArgs& refusal) {
  if (refusal.Says("INACTIVE_USER")) return "SessionClosed";
  return refusal.Says("BLOCKED_USER") ? "NetworkError1" : "SessionEnded";
}

}  // namespace shell
