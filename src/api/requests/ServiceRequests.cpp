#include "api/requests/ServiceRequests.h"

#include "api/requests/DeviceInfo.h"
#include "api/requests/Make.h"
#include "engine/scene/World.h"

namespace api {
namespace {

int FrameRate() {
  float frame = Time().smoothDelta;
  return frame > 0 ? static_cast<int>(std::clamp(std::nearbyint(1 / frame), 0.0f, 1000.0f)) : 0;
}

Json EventBody(const AnalyticEvent& event) {
  Json body = DeviceInfo();
  body.Set("demo", event.isDemo);
  body.Set("created", event.time.Text("o"));
  body.Set("fps", FrameRate());
  body.Set("eventType", event.name);
  body.Set("user", event.userId);
  body.Set("jsonData", event.data ? event.DataJson().Write() : "");
  return body;
}

}  // namespace

Request ServiceRequests::GetRemoteConfig(const std::string& token, AnswerHandler callback) {
  return Quietly(Make(POST, Key::RemoteConfig, token, callback, DeviceInfo()));
}

Request ServiceRequests::SendEvent(const AnalyticEvent& event, const std::string& token) {
  return Make(POST, Key::InsertEvent, token, {}, EventBody(event));
}

Request ServiceRequests::SendEvent(std::span<const AnalyticEvent> events, const std::string& token) {
  Json bodies = Json::List();
  for (const AnalyticEvent& event : events) bodies.Add(EventBody(event));
  return Make(POST, Key::InsertEvents, token, {}, bodies);
}

Request ServiceRequests::ClientConfiguration(const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::ClientConfiguration, token, callback,
              Json::Object({{"segment", Json::Object({{"platform", "Android"}, {"version", AppVersion()}})}}));
}

Request ServiceRequests::GetClientConfigurationSegmented(const ClientConfigurationSegmentedData& data,
                                                         const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::CustomClientConfigurationSegmented, token, callback,
              Json::Object({{"key", data.key},
                            {"segment", Json::Object({{"platform", data.platform}, {"version", data.version}})}}));
}

Request ServiceRequests::ClientConfigurationRateUs(const std::string& token, AnswerHandler callback) {
  return Quietly(Make(GET, Key::ClientConfigurationRateUs, token, callback));
}

Request ServiceRequests::PutClientCustomData(const std::string& key, const std::string& value, const std::string& token,
                                             AnswerHandler callback) {
  return Make(POST, Key::PutCustomClientConfiguration, token, callback, Json::Object({{"key", key}, {"value", value}}));
}

Request ServiceRequests::GetDifferenceLobby(long long currentIDLobby, const std::string& token,
                                            AnswerHandler callback) {
  return Make(POST, Key::GetDifferenceLobbyLocked, token, callback, Json::Object({{"currentIDLobby", currentIDLobby}}));
}

Request ServiceRequests::FavouriteStateChange(PageId gamePage, const std::string& token, AnswerHandler callback) {
  return Quietly(Make(POST, Key::FavoriteStateChange, {NameOf(gamePage)}, token, callback));
}

Request ServiceRequests::GetCustomPreloader(const std::string& token, AnswerHandler callback) {
  return Quietly(Make(GET, Key::AppPreloader, token, callback));
}

Request ServiceRequests::GetServerTime(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::ServerTime, token, callback);
}

Request ServiceRequests::SupportStart(const std::string& token, AnswerHandler callback) {
  return Quietly(Make(POST, Key::SupportStart, token, callback));
}

}  // namespace api
