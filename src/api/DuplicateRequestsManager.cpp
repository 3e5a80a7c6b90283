#include "api/DuplicateRequestsManager.h"

#include "api/Asking.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace api {

const Component::Known<DuplicateRequestsManager> known;

void DuplicateRequestsManager::SendRequestWithToken(const Request& request, AnswerHandler answered) {
  Known question{request->type, request->subUrl, request->player};
  auto [place, first] = waiting.try_emplace(question);
  if (answered) place->second.push_back(std::move(answered));
  if (first) Ask(request, WhileAlive(this, [this, question](const ReqEvtArgs& answer) { Answer(question, answer); }));
}

void DuplicateRequestsManager::Answer(Known question, const ReqEvtArgs& answer) {
  auto callbacks = waiting.extract(question);  // a callback may ask the same again: that sends a new request
  for (const AnswerHandler& callback : callbacks.mapped()) Guarded("joined answer", [&] { callback(answer); });
}

void DuplicateRequestsManager::SendRequestWithTimer(const Request& request, float seconds, AnswerHandler answered) {
  Known question{request->type, request->subUrl, request->player};
  double now = Time().real;
  std::erase_if(cachedResponses, [&](const auto& entry) { return entry.second.end <= now; });
  if (auto known = cachedResponses.find(question); known != cachedResponses.end()) {
    MQLogger::Log("Get request with Key " + request->route + " from cached");
    return World::Current().Later([answered, answer = known->second.answer] { answered(answer); });
  }
  Ask(request, WhileAlive(this, [this, answered, question, end = now + seconds](const ReqEvtArgs& answer) {
        if (Time().real < end && answer.IsSuccessResponse())
          cachedResponses.insert_or_assign(question, Cached{answer, end});
        answered(answer);
      }));
}

}  // namespace api
