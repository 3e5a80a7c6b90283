#include "services/analytics/MarquellAnalyticNetworkManager.h"

#include "core/HostData.h"
#include "core/InfoMQContainer.h"
#include "core/MaskSecrets.h"
#include "engine/base/Format.h"

namespace services {
namespace {

const Component::Known<MarquellAnalyticNetworkManager> known;

std::string CollectorUrl() {
  const InfoMQContainer& build = InfoMQContainer::Instance();
  ServerType type = build.ReachableServer();
  return type == ServerType::Custom ? "https://analytics-" + build.customPort : HostData::Shared().CollectorUrl(type);
}

}  // namespace

void MarquellAnalyticNetworkManager::OnCreate() { baseURL = CollectorUrl(); }

void MarquellAnalyticNetworkManager::SendRequest(Request request) {
  std::string body = request->body.Write(), key = request->route;
  MQLogger::Log(Format("TypeRequest : {0}; Key: {1}; BODY: {2}", request->type, key, ForLog(body)));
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
