#include "api/DuplicateRequestsManager.h"

#include "core/ControllersManager.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace api {

const Component::Known<DuplicateRequestsManager> known("DuplicateRequestsManager");

void DuplicateRequestsManager::OnCreate() { ControllersManager::Instance().AddController(this); }

void DuplicateRequestsManager::SendRequestWithToken(const Request& request) {
  Known question{request->key, request->player};
  auto [place, first] = waiting.try_emplace(question);
  if (request->callback) place->second.push_back(request->callback);
  if (!first) return;
  request->callback = WhileAlive(this, [this, question](const ReqEvtArgs& answer) { Answer(question, answer); });
  GetController<INetworkTransportSystem>()->SendRequest(request);
}

void DuplicateRequestsManager::Answer(Known question, const ReqEvtArgs& answer) {
  auto callbacks = waiting.extract(question);  // who asks from here on asks anew
  for (const AnswerHandler& callback : callbacks.mapped()) Guarded("joined answer", [&] { callback(answer); });
}

void DuplicateRequestsManager::SendRequestWithTimer(const Request& request, float seconds) {
  Known question{request->key, request->player};
  double now = Time().real;
  std::erase_if(cachedResponses, [&](const auto& entry) { return entry.second.end <= now; });
  if (auto known = cachedResponses.find(question); known != cachedResponses.end()) {
    MQLogger::Log("Get request with Key " + NameOf(request->key) + " from cached");
    World::Current().Later([callback = request->callback, answer = known->second.answer] {
      if (callback) callback(answer);
    });
    return;
  }
  auto answered = [this, callback = request->callback, question, end = now + seconds](const ReqEvtArgs& answer) {
    if (Time().real < end && answer.IsSuccessResponse())
      cachedResponses.insert_or_assign(question, Cached{answer, end});
    if (callback) callback(answer);
  };
  auto sent = std::make_shared<RequestInfo>(request->type, request->key, request->token, WhileAlive(this, answered));
  sent->ignoreErrorHandler = request->ignoreErrorHandler;
  GetController<INetworkTransportSystem>()->SendRequest(sent);
}

}  // namespace api
