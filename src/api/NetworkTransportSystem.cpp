#include "api/NetworkTransportSystem.h"

#include "api/requests/SignInRequests.h"
#include "core/ControllersManager.h"
#include "core/IFingerprint.h"
#include "core/IPlayer.h"
#include "core/market/InfoMQContainer.h"
#include "engine/device/Network.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"

namespace api {
namespace {

const Component::Known<NetworkTransportSystem> known;

bool Refreshes(const Request& request) { return request->route == SignInRequests::refresh; }
bool Renews(const Request& request) { return Refreshes(request) || request->route == SignInRequests::authentication; }

// Requests that were made before anybody had signed in (player -1) belong to every player.
bool IsForSomebodyElse(const Request& request) { return request->player != -1 && request->player != CurrentPlayer(); }

// Whether the session to which this request belongs has ended. A new password also ends the old session; a refusal of a
// request of the old one then says nothing about the new one.
bool IsOutdated(const ReqEvtArgs& answer, const Request& request) {
  if (answer.statusCode == 403 && answer.Says("SESSION_EXPIRED")) return true;
  bool isOlder = request->token != CurrentToken() || request->session != CurrentSession();
  return isOlder && answer.Says("PASSWORD_CHANGED", "INCONSISTENT_TOKENS");
}

void SignAnew(const Request& request) {
  request->token = CurrentToken();
  request->session = CurrentSession();
}

// Whether the answer comes from the casino and settles the request. A refresh is only refused by these three statuses.
// An order that is answered by a redirect may have been carried out.
bool IsDecided(const ReqEvtArgs& answer, const Request& request) {
  int status = answer.statusCode;
  if (Refreshes(request)) return answer.IsSuccessResponse() || status == 400 || status == 401 || status == 403;
  return answer.IsDecided() || (status >= 300 && status <= 399 && !request->once);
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
  IPlayer::Changed.Subscribe(this, &NetworkTransportSystem::OnPlayerChanged);
}

// ---- out

bool NetworkTransportSystem::MustWait() const {
  return !renewals.empty() || sending.IsRunning() || Time().real - lastRequestTime >= expirationTime;
}

void NetworkTransportSystem::SendRequest(Request request) {
  if (IsForSomebodyElse(request)) return EndWithoutAnswer(request);
  if (request->subUrl.empty()) return End(request, ReqEvtArgs(request->route, 404));  // this market lacks it
  if (!Network::reachable) return Lose(request);
  if (Renews(request)) return SendRenewal(std::move(request));
  if (!MustWait()) return Pass(std::move(request));
  requestQueue.push_back(std::move(request));
  if (renewals.empty() && !sending.IsRunning()) Refresh();
}

void NetworkTransportSystem::Pass(Request request) {
  passed.insert(request);
  networkManager->SendRequest(std::move(request));
}

void NetworkTransportSystem::SendRenewal(Request request) {
  // One refresh at a time, as each makes the former refresh token invalid. The second caller gets the answer of the
  // first.
  for (auto& [running, token, isAwaited] : renewals)
    if (running != request && running->route == request->route && running->token == request->token) {
      isAwaited = true;
      running->callback = [first = running->callback, second = request->callback](const ReqEvtArgs& answer) {
        if (first) Guarded("joined answer", [&] { first(answer); });
        if (second) second(answer);
      };
      return;
    }
  const bool isRepeated = std::erase_if(renewals, [&](const Renewal& one) { return one.request == request; }) > 0;
  renewals.push_back({request, CurrentToken(), isRepeated || request != ownRefresh});
  Pass(std::move(request));
}

void NetworkTransportSystem::Refresh() {
  const IPlayer* player = IPlayer::Current;
  if (!player || player->AccessToken().empty() || player->RefreshToken().empty()) {
    sending = SendHeld();
    return;
  }
  ownRefresh = SignInRequests::RefreshToken(player->AccessToken(), player->RefreshToken(), {}, CurrentFingerprint());
  SendRenewal(ownRefresh);
}

void NetworkTransportSystem::SignInAnew(const ReqEvtArgs& refusal) {
  SessionLost.Raise(refusal);
  SendRenewal(SignInRequests::AuthMessage({}, CurrentFingerprint()));
}

Routine NetworkTransportSystem::SendHeld() {
  co_await NextFrame();              // by then, the player model has stored the new token
  if (!renewals.empty()) co_return;  // another renewal has begun
  lastRequestTime = Time().real;
  for (Request& request : std::exchange(requestQueue, {})) {
    SignAnew(request);
    Pass(request);
  }
}

// Also counts those that are sent as soon as the new token is stored.
int NetworkTransportSystem::InProgressRequestsAmount() const {
  const size_t held = sending.IsRunning() ? requestQueue.size() : 0;
  return networkManager->InProgressRequestsAmount() + static_cast<int>(held) + resting;
}

bool NetworkTransportSystem::HasInProgressRequests(const Route& route) const {
  auto isMeant = [&](const Request& request) { return request->route == route; };
  return networkManager->HasInProgressRequests(route) || std::ranges::any_of(requestQueue, isMeant);
}

// ---- back

void NetworkTransportSystem::OnAnswer(const ReqEvtArgs& answer, const Request& request) {
  if (!passed.erase(request)) return;  // the request was given up before
  // A renewed token counts only if the player still has the old one: he may have signed in meanwhile.
  auto renewal = std::ranges::find(renewals, request, &Renewal::request);
  if (renewal != renewals.end() && renewal->heldToken != CurrentToken())
    return Answer(ReqEvtArgs(request->route), request);
  // An answer of the casino counts even if the phone has lost its network in the meantime.
  bool decided = IsDecided(answer, request);
  if (decided && RenewExpired(answer, request)) return;
  if (decided || (request->isQuiet && !request->once)) return Deliver(answer, request);
  if (request->isQuiet) return EndWithoutAnswer(request);  // the order may have been carried out
  if (answer.statusCode == 0) ResponseErrorZero.Raise(request);
  const float pause = request->wasLost ? repeatPause : 0;  // at first its line may only have been too old
  request->wasLost = true;
  request->wasReached = answer.statusCode != 0;
  Lose(request, pause);
}

bool NetworkTransportSystem::RenewExpired(const ReqEvtArgs& answer, const Request& request) {
  if (Renews(request) || !IsOutdated(answer, request) || !renewed.insert(request).second) return false;
  if (CurrentToken().empty() || IPlayer::Current->RefreshToken().empty()) {  // there is nothing to refresh
    requestQueue.push_back(request);
    if (renewals.empty()) SignInAnew(answer);
    return true;
  }
  bool renewedMeanwhile = request->token != CurrentToken();
  SignAnew(request);
  if (!renewedMeanwhile && !MustWait()) lastRequestTime = Time().real - expirationTime;
  SendRequest(request);
  return true;
}

void NetworkTransportSystem::Lose(const Request& request, float pause) {
  renewed.erase(request);
  if (!request->once && Time().real + pause < request->repeatsUntil) {
    ++resting;
    auto again = [this, request] {
      --resting;
      if (request->once) EndWithoutAnswer(request);  // something else has taken its place
      else SendRequest(request);
    };
    return void(CallLater(this, pause, again, TweenClock::Real));
  }
  if (request->once || request->isQuiet) return EndWithoutAnswer(request);
  auto renewal = std::ranges::find(renewals, request, &Renewal::request);
  if (renewal != renewals.end() && !renewal->isAwaited) return LoseHeld();
  ResponseNoInternet.Raise(request);
}

// What waited for a renewal that got lost is lost with it: what repeats itself goes on by itself, and the player is
// asked only about what he waits for. The next request begins another renewal.
void NetworkTransportSystem::LoseHeld() {
  const Request refresh = std::exchange(ownRefresh, nullptr);
  std::erase_if(renewals, [&](const Renewal& one) { return one.request == refresh; });
  for (const Request& held : std::exchange(requestQueue, {})) {
    held->wasReached = refresh->wasReached;
    Lose(held);
  }
}

void NetworkTransportSystem::Deliver(const ReqEvtArgs& answer, const Request& request) {
  renewed.erase(request);
  ResponseReceived.Raise(answer, request);
  Answer(answer, request);
}

void NetworkTransportSystem::Answer(const ReqEvtArgs& answer, const Request& request) {
  size_t renewals = std::erase_if(this->renewals, [&](const Renewal& one) { return one.request == request; });
  bool own = request == ownRefresh;
  if (own) ownRefresh = nullptr;
  bool isRefused = own && SignInRequests::EndsSession(answer);
  bool wasLast = renewals && this->renewals.empty();
  if (wasLast && !isRefused && !sending.IsRunning()) sending = SendHeld();
  // This is a copy, since the callback may send the request again with another one.
  if (auto callback = request->callback) Guarded("answer to " + request->ToString(), [&] { callback(answer); });
  if (wasLast && isRefused) SignInAnew(answer);
}

void NetworkTransportSystem::EndWithoutAnswer(const Request& request) { End(request, ReqEvtArgs(request->route)); }

// Answers on a later frame, as callers rely on that.
void NetworkTransportSystem::End(const Request& request, const ReqEvtArgs& answer) {
  passed.erase(request);
  renewed.erase(request);
  World::Current().Later(WhileAlive(this, [this, request, answer] { Answer(answer, request); }));
}

void NetworkTransportSystem::OnPlayerChanged() {
  std::vector<Request> former(passed.begin(), passed.end());
  former.insert(former.end(), requestQueue.begin(), requestQueue.end());
  requestQueue.clear();
  lastRequestTime = Time().real;  // the new player's token has just begun
  for (const Request& request : former) EndWithoutAnswer(request);
  // Lost renewals of the former player aren't among `passed`.
  std::erase_if(renewals, [](const Renewal& one) { return IsForSomebodyElse(one.request); });
}

}  // namespace api
