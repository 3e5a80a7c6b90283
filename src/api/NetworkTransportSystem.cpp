#include "api/NetworkTransportSystem.h"

#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "core/IFingerprint.h"
#include "core/IPlayer.h"
#include "core/InfoMQContainer.h"
#include "engine/base/Lists.h"
#include "engine/device/Network.h"
#include "engine/scene/World.h"

namespace api {
namespace {

const Component::Known<NetworkTransportSystem> known("NetworkTransportSystem");

std::string FingerPrint() {
  auto* device = GetController<IFingerprint>();
  return device ? device->FingerPrint() : "";
}

bool Renews(const Request& request) {
  return request->key == RequestKey::RefreshAccessToken || request->key == RequestKey::Authenticate;
}

}  // namespace

void NetworkTransportSystem::OnCreate() {
  const InfoMQContainer& build = InfoMQContainer::Instance();
  bool shortLived = build.typeServer == ServerType::Marquell_Dev || build.typeServer == ServerType::Marquell_Quelm;
  expirationTime = shortLived ? 29 : 299;
  lastRequestTime = Time().real;
  networkManager = Host()->Get<NetworkManager>();
  if (!networkManager) networkManager = GetController<NetworkManager>();
  HostData& hosts = networkManager->hosts;
  if (!build.customPort.empty()) hosts.SetCustomURL(build.customPort);
  hosts.SetUrl(build.ReachableServer());
  hosts.SetSharedUrl(build.ReachableServer());
  networkManager->ResponseReceived.Subscribe(this, &NetworkTransportSystem::OnAnswer);
  ControllersManager::Instance().AddController(this);
}

// ---- out

bool NetworkTransportSystem::MustWait() const {
  return !renewals.empty() || sending.IsRunning() || Time().real - lastRequestTime >= expirationTime;
}

void NetworkTransportSystem::SendRequest(Request request) {
  if (!Network::reachable) return ResponseNoInternet.Raise(request);
  if (Renews(request)) return SendRenewal(std::move(request));
  if (!MustWait()) return networkManager->SendRequest(std::move(request));
  requestQueue.push_back(std::move(request));
  if (renewals.empty() && !sending.IsRunning()) Refresh();
}

void NetworkTransportSystem::SendRenewal(Request request) {
  // One refresh at a time: a token that is renewed with each would be worth nothing in the second.
  for (const Request& running : renewals)
    if (running != request && running->key == request->key) {
      auto first = running->callback, second = request->callback;
      running->callback = [first, second](const ReqEvtArgs& answer) {
        if (first) first(answer);
        if (second) second(answer);
      };
      return;
    }
  AddUnique(renewals, request);
  networkManager->SendRequest(std::move(request));
}

void NetworkTransportSystem::Refresh() {
  const IPlayer* player = IPlayer::Current;
  if (!player || player->AccessToken().empty() || player->RefreshToken().empty()) {
    sending = SendHeld();
    return;
  }
  ownRefresh = SignInRequests::RefreshToken(player->AccessToken(), player->RefreshToken(), {}, FingerPrint());
  SendRenewal(ownRefresh);
}

void NetworkTransportSystem::SignInAnew() {
  SessionLost.Raise();
  SendRenewal(SignInRequests::AuthMessage({}, FingerPrint()));
}

Routine NetworkTransportSystem::SendHeld() {
  co_await NextFrame();  // whoever listens to the answer has taken the new token by then
  lastRequestTime = Time().real;
  for (Request& request : std::exchange(requestQueue, {})) {
    request->token = CurrentToken();
    networkManager->SendRequest(request);
  }
}

bool NetworkTransportSystem::HasInProgressRequests(std::span<const RequestKey> keys) const {
  auto asked = [&](const Request& request) { return std::ranges::find(keys, request->key) != keys.end(); };
  return networkManager->HasInProgressRequests(keys) || std::ranges::any_of(requestQueue, asked);
}

// ---- back

void NetworkTransportSystem::OnAnswer(const ReqEvtArgs& answer, const Request& request) {
  // Whatever came from the casino counts, even if the phone says by now that there is no network.
  bool arrived = answer.statusCode >= 100 && answer.statusCode <= 499;
  if (arrived && RenewExpired(answer, request)) return;
  if (arrived || request->ignoreErrorHandler) return Deliver(answer, request);
  Lose(answer, request);
}

bool NetworkTransportSystem::RenewExpired(const ReqEvtArgs& answer, const Request& request) {
  if (answer.statusCode != 403 || Renews(request) || answer.content.find("SESSION_EXPIRED") == std::string::npos)
    return false;
  if (!renewed.insert(request).second) return false;
  if (CurrentToken().empty()) {  // an earlier sign-in was refused: there is nothing to refresh
    requestQueue.push_back(request);
    if (renewals.empty()) SignInAnew();
    return true;
  }
  bool renewedMeanwhile = request->token != CurrentToken();
  if (renewedMeanwhile)
    request->token = CurrentToken();
  else if (!MustWait())
    lastRequestTime = Time().real - expirationTime;
  SendRequest(request);
  return true;
}

void NetworkTransportSystem::Lose(const ReqEvtArgs& answer, const Request& request) {
  renewed.erase(request);
  if (answer.statusCode == 0) ResponseErrorZero.Raise(request);
  ResponseNoInternet.Raise(request);
}

void NetworkTransportSystem::Deliver(const ReqEvtArgs& answer, const Request& request) {
  renewed.erase(request);
  ResponseReceived.Raise(answer, request);
  if (request->callback) Guarded("answer to " + request->ToString(), [&] { request->callback(answer); });
  if (Renews(request)) EndRenewal(answer, request);
}

void NetworkTransportSystem::EndRenewal(const ReqEvtArgs& answer, const Request& request) {
  std::erase(renewals, request);
  bool own = request == ownRefresh;
  if (own) ownRefresh = nullptr;
  if (own && renewals.empty() && !answer.IsSuccessResponse()) return SignInAnew();
  if (renewals.empty() && !sending.IsRunning()) sending = SendHeld();
}

}  // namespace api
