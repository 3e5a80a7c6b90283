#include "api/RecurringRequestsManager.h"

#include "api/Asking.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace api {

const Component::Known<RecurringRequestsManager> known;

void RecurringRequestsManager::SendRecurringRequestsByTimer(const Request& request,
                                                            std::function<void()> timeOutCallback, float maxTime) {
  if (Contains(recurringRequests, request)) return MQLogger::Log("Same Request was Added " + request->ToString());
  recurringRequests.push_back(request);
  Ask(request, std::move(timeOutCallback), maxTime);
}

Routine RecurringRequestsManager::Ask(Request request, std::function<void()> timeOutCallback, float maxTime) {
  double start = Time().real;
  for (int step = 0; step <= maxAmount + 1; ++step) {
    auto heard = std::make_shared<std::optional<ReqEvtArgs>>();
    auto attempt = std::make_shared<RequestInfo>(*request);
    api::Ask(attempt, [heard](const ReqEvtArgs& answer) { *heard = answer; });
    co_await Until([heard] { return heard->has_value(); });
    request->token = attempt->token;  // the transport may have sent the last attempt with a new token
    if (!Contains(recurringRequests, request)) co_return;
    if (!(*heard)->parsedContent["success"].IsNull()) {
      std::erase(recurringRequests, request);
      if (request->callback) request->callback(**heard);
      co_return;
    }
    double elapsed = Time().real - start;
    if (elapsed > maxTime) break;
    double next = curve(static_cast<float>(step) / static_cast<float>(maxAmount)) * maxTime;
    if (next > elapsed) co_await RealSeconds(next - elapsed);
    if (!Contains(recurringRequests, request)) co_return;
  }
  std::erase(recurringRequests, request);
  MQLogger::Log("StopRecurring Time Expared " + request->ToString());
  if (timeOutCallback) timeOutCallback();
}

void RecurringRequestsManager::StopRecurring(const Route& route) {
  size_t stopped = std::erase_if(recurringRequests, [&](const Request& request) { return request->route == route; });
  if (!stopped) MQLogger::LogError("Can't find requset by key " + std::string(route.name));
}

}  // namespace api
