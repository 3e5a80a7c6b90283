#include "api/DuplicateRequestsManager.h"

#include "core/ControllersManager.h"
#include "core/MQLogger.h"
#include "engine/scene/World.h"

namespace api {

const Component::Known<DuplicateRequestsManager> known("DuplicateRequestsManager");

void DuplicateRequestsManager::OnCreate() { ControllersManager::Instance().AddController(this); }

void DuplicateRequestsManager::SendRequestWithToken(const Request& request) {
  auto [place, first] = waiting.try_emplace(request->key);
  if (request->callback) place->second.push_back(request->callback);
  if (!first) return;
  auto answered = [this, key = request->key](const ReqEvtArgs& answer) { Answer(key, answer); };
  GetController<INetworkTransportSystem>()->SendRequest(
      std::make_shared<RequestInfo>(request->type, request->key, request->token, WhileAlive(this, answered)));
}

void DuplicateRequestsManager::Answer(RequestKey key, const ReqEvtArgs& answer) {
  auto callbacks = waiting.extract(key);  // who asks from here on asks anew
  for (const AnswerHandler& callback : callbacks.mapped()) Guarded("joined answer", [&] { callback(answer); });
}

void DuplicateRequestsManager::SendRequestWithTimer(const Request& request, float seconds) {
  double now = Time().real;
  std::erase_if(cachedResponses, [&](const auto& entry) { return entry.second.end <= now; });
  if (auto known = cachedResponses.find(request->key); known != cachedResponses.end()) {
    MQLogger::Log("Get request with Key " + NameOf(request->key) + " from cached");
    World::Current().Later([callback = request->callback, answer = known->second.answer] {
      if (callback) callback(answer);
    });
    return;
  }
  auto answered = [this, callback = request->callback, key = request->key,
                   end = now + seconds](const ReqEvtArgs& answer) {
    if (Time().real < end) cachedResponses.insert_or_assign(key, Cached{answer, end});
    if (callback) callback(answer);
  };
  GetController<INetworkTransportSystem>()->SendRequest(
      std::make_shared<RequestInfo>(request->type, request->key, request->token, WhileAlive(this, answered)));
}

}  // namespace api
