#include "services/analytics/MarquellAnalyticNetworkManager.h"

#include "core/MaskSecrets.h"
#include "core/market/HostData.h"
#include "core/market/InfoMQContainer.h"
#include "engine/base/Format.h"

namespace services {
namespace {

const Component::Known<MarquellAnalyticNetworkManager> known;

std::string CollectorUrl() {
  const InfoMQContainer& build = InfoMQContainer::Instance();
  ServerType type = build.ReachableServer();
  return type == ServerType::Custom ? "https://analytics-" + build.customPort : HostData::Shared().CollectorUrl(type);
}

// What a player did, and not what each event says of his device besides: so all that go out together fit into the log.
std::string EventsForLog(const Json& body) {
  Json events = Json::List();
  auto add = [&](const Json& event) {
    Json told = Json::Object();
    for (const char* key : {"created", "eventType", "jsonData"}) told.Set(key, event[key]);
    events.Add(std::move(told));
  };
  if (body.IsObject()) add(body);
  for (const Json& event : body.Items()) add(event);
  return ForLog(events.Write());
}

}  // namespace

void MarquellAnalyticNetworkManager::OnCreate() { baseURL = CollectorUrl(); }

void MarquellAnalyticNetworkManager::SendRequest(Request request) {
  std::string body = request->body.Write(), key = request->route;
  MQLogger::Log(Format("TypeRequest : {0}; Key: {1}; BODY: {2}", request->type, key, EventsForLog(request->body)));
  if (baseURL.empty()) return;
  HttpRequest post{.method = "POST",
                   .url = baseURL + request->subUrl,
                   .headers = {{"Authorization", "Bearer " + request->token}, {"Content-Type", "application/json"}},
                   .body = std::move(body)};
  // Nothing of this component is needed for the answer: the last events are sent while it is being taken down.
  Http::Shared().Send(std::move(post), [key](const HttpAnswer& answer) {
    MQLogger::Log(Format("Http request with key '''{0}''' return status code '''{1}''' with body: {2}", key,
                         answer.status, ForLog(answer.body)));
  });
}

}  // namespace services
