/*
 * Turns a request into an HTTP call and delivers its answer through `ResponseReceived`.
 * `SendRequest` describes and sends it, `OnAnswer` receives the answer, and `Take` closes the
 * request, then either sends it again or raises the event. Long answers are read on another
 * thread, and while one is being read, those after it queue in `coming`, which `TakeRead` empties
 * from the front. `Take` also counts lost answers and changes the gateway after too many in a row.
 */
#include "api/NetworkManager.h"

#include "core/Analytic.h"
#include "core/MaskSecrets.h"
#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "core/time/ServerClock.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Network.h"
#include "engine/device/OpenOutside.h"
#include "engine/device/SleepWatch.h"
#include "engine/scene/World.h"

namespace api {
namespace {

const Component::Known<NetworkManager> known;

constexpr int mostLost = 8;             // lost answers in a row until another gateway is tried
constexpr size_t longAnswer = 100'000;  // bytes that take a part of a frame to read

// An upload is an ordinary POST to the server; the other types are called like their methods.
std::string MethodOf(const RequestInfo& request) {
  return request.type == TypeRequest::POST_UPLOAD ? "POST" : NameOf(request.type);
}

// An empty body passes as JSON. Otherwise it must be an object or an array, so an HTML page or a
// bare word doesn't pass.
bool IsJson(const std::string& text) {
  std::string body = Trim(text);
  return body.empty() || ((body[0] == '{' || body[0] == '[') && Json::Parse(body));
}

// A body that is no JSON isn't logged: it may be a text that the player has pasted.
std::string BodyForLog(const HttpRequest& http) {
  std::string body = http.body.value_or("{}");
  return body.starts_with('"') ? "***" : ForLog(body);
}

}  // namespace

void NetworkManager::OnCreate() {
  // Answers come in the same phase of a frame as all others.
  World::Current().Answers.Subscribe(this, &NetworkManager::TakeRead);
  MQLogger::Log("Looper/Resender is Working");
}

HttpRequest NetworkManager::Describe(const RequestInfo& request) const {
  HttpRequest http{.method = MethodOf(request), .once = request.once, .timeout = timeOut, .maxBytes = 4 << 20};
  // The host is read at each sending, so a repetition goes to the new gateway if it has changed in
  // between.
  http.url = (request.needShard ? hosts.ShardUrl() : hosts.Url()) + request.subUrl;
  http.headers = {{"Authorization", "Bearer " + request.token},
                  {"Accept-Language", Localization::Instance().LanguageCode()},
                  {"User-Agent", "okhttp/" + CountryContainer::Current().version.appVersion}};
  if (request.type == TypeRequest::POST_UPLOAD) {
    http.parts = request.formData;
    // A large file may take long in all, so only the time without progress is limited.
    http.timeout = 0;
    http.stall = timeOut;
  } else if (request.type != TypeRequest::GET && (request.type != TypeRequest::DELETE || !request.body.IsNull())) {
    // A DELETE without a body is sent without one, while the other methods send "{}" in its place.
    http.headers.push_back({"Content-Type", "application/json"});
    http.body = request.body.IsNull() ? "{}" : request.body.Write();
  }
  // A request that repeats itself must not outlast its time: with 10 seconds left, 29 become 10.
  // The 0 of an upload remains 0.
  if (const double left = request.repeatsUntil - Time().real; left > 0) http.timeout = std::min(http.timeout, left);
  return http;
}

void NetworkManager::SendRequest(Request request) {
  // Each sending adds one entry and `Take` removes one, so the count stays right when a request is
  // sent again.
  inProgressRequests.push_back(request);
  request->sent = std::chrono::steady_clock::now();
  HttpRequest http = Describe(*request);
  MQLogger::Log("TypeRequest : " + NameOf(request->type) + "; Key: " + request->route + "; BODY: " + BodyForLog(http) +
                "; URL:" + PathForLog(request->subUrl));
  auto answered = [this, request, sleep = SleepWatch()](HttpAnswer answer) mutable {
    // Its date may be from before this computer slept.
    const std::chrono::duration<double> awake = std::chrono::steady_clock::now() - request->sent;
    SyncServerTime(answer.Header("Date"), awake.count() + sleep.Look());
    OnAnswer(request, std::move(answer));
  };
  Http::Shared().Send(std::move(http), WhileAlive(this, answered));
}

// Another thread reads a long answer. Later answers wait for it, so that all are delivered in order.
void NetworkManager::OnAnswer(const Request& request, HttpAnswer answer) {
  Coming one{request, std::move(answer), {}};
  // The reader gets its own copy of the body, because `Take` still needs the original for the log.
  if (one.answer.body.size() > longAnswer)
    one.reading = std::async(std::launch::async | std::launch::deferred,
                             [route = request->route, code = one.answer.status, body = one.answer.body] {
                               return ReqEvtArgs(route, code, body);
                             });
  else if (coming.empty()) return Take(std::move(one));
  // A short answer comes here only if others are waiting, and queues behind them even though it
  // needs no reading.
  coming.push_back(std::move(one));
}

void NetworkManager::TakeRead() {
  // A listener may destroy this object while an answer is delivered, so `self` is checked before
  // `coming` is touched again.
  for (Ref self(this); self && !coming.empty();) {
    auto& reading = coming.front().reading;
    // Only a reading that still runs holds up the queue. If the library has put it off instead of
    // starting a thread, the state is `deferred`, and `get` reads the answer here.
    if (reading.valid() && reading.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return;
    // Taken out of the queue before delivery, so that listeners find the queue in order whatever
    // they send.
    Coming next = std::move(coming.front());
    coming.pop_front();
    Take(std::move(next));
  }
}

void NetworkManager::Take(Coming one) {
  auto& [request, answer, reading] = one;
  std::optional<ReqEvtArgs> read;
  if (reading.valid()) read = reading.get();
  const bool isRepetition = request->wasLost && Time().real < request->repeatsUntil;  // counted as it first got lost
  // Any status, or a phone without network, sets the count back to 0. Otherwise a lost answer adds
  // 1, but a repetition adds nothing.
  silent = answer.status || !Network::reachable ? 0 : silent + !isRepetition;
  // The present one doesn't answer any more.
  if (silent == mostLost) hosts.SetUrl(InfoMQContainer::Instance().ReachableServer());
  // Removed before anything else can happen to the request: sending it again adds it anew, and
  // listeners no longer see it as in progress.
  inProgressRequests.erase(std::ranges::find(inProgressRequests, request));
  // A long answer that was read well needn't be parsed a second time to see whether it is JSON.
  if (!(read && read->isReadable) && ShouldResend(request, answer)) return SendRequest(request);
  // The request is settled, so its repetitions count from 0 if somebody sends the same object
  // later.
  loopIndex.erase(request);
  MQLogger::Log("Http request with key  '''" + request->route + "''' return status code '''" +
                std::to_string(answer.status) + "''' with body: " + ForLog(answer.body) + answer.error +
                "; Date: " + std::string(answer.Header("Date")));
  // The body is moved away here, so the log above has to come first.
  ResponseReceived.Raise(read ? std::move(*read) : ReqEvtArgs(request->route, answer.status, std::move(answer.body)),
                         request);
}

// Only questions are sent again by themselves. An order may have moved money already.
bool NetworkManager::ShouldResend(const Request& request, const HttpAnswer& answer) {
  // An answer without any body counts as JSON and isn't repeated here, which leaves lost answers
  // to the listener.
  if (!resendAmount || request->type != TypeRequest::GET || request->once || IsJson(answer.body)) return false;
  // A request that isn't in the map yet starts at 0. With `resendAmount` 2 it is sent three times
  // at most: once, and twice again.
  int& times = loopIndex[request];
  if (times >= resendAmount) return false;
  ++times;
  Analytic::Send(
      {"mq_network_json_resend", {{{"request", request->ToString()}, {"prev_response", ForLog(answer.body)}}}});
  return true;
}

bool NetworkManager::HasInProgressRequests(const Route& route) const {
  return std::ranges::any_of(inProgressRequests, [&](const Request& request) { return request->route == route; });
}

// The first pair is joined by "?" and the later ones by "&": a body of a = 1 and b = 2 gives
// "?a=1&b=2". Without entries nothing is added.
std::string NetworkManager::AddressOf(const Request& request) const {
  std::string url = (request->needShard ? hosts.ShardUrl() : hosts.Url()) + request->subUrl;
  char joint = '?';
  for (const auto& [key, value] : request->body.Entries())
    url += std::exchange(joint, '&') + EscapeUrl(key) + "=" + EscapeUrl(value.Text());
  return url;
}

void NetworkManager::OpenLink(const std::string& url) { OpenOutside(url); }

}  // namespace api
