/*
 * Builds the requests for configuration, analytics events, the lobby difference and favourites.
 * Events and the remote configuration start from the device description; the other bodies hold
 * only their own fields.
 */
#include "api/requests/ServiceRequests.h"

#include "api/requests/DeviceInfo.h"
#include "engine/scene/World.h"

namespace api {
namespace {

// A delta of 0.0167 gives 60. Zero, as before any frame is timed, gives 0 instead of a division by
// zero. The clamp comes before the cast, so a tiny delta gives 1000 and cannot overflow the int.
int FrameRate() {
  float frame = Time().smoothDelta;
  return frame > 0 ? static_cast<int>(std::clamp(std::nearbyint(1 / frame), 0.0f, 1000.0f)) : 0;
}

// The frame rate is taken when the body is built, not when the event happened, so events sent
// together get about the same one.
Json EventBody(const AnalyticEvent& event) {
  Json body = DeviceInfo();
  body.Set("demo", event.isDemo);
  body.Set("created", event.time.Text("o"));
  body.Set("fps", FrameRate());
  body.Set("eventType", event.name);
  body.Set("user", event.userId);
  // The event's data goes in as JSON text inside a string, not as a nested object.
  body.Set("jsonData", event.data ? event.DataJson().Write() : "");
  return body;
}

}  // namespace

Request ServiceRequests::GetRemoteConfig() {
  return Unreported(Make(POST, {"RemoteConfig", "/api/v2/config", nowhere}, DeviceInfo()));
}

Request ServiceRequests::SendEvent(const AnalyticEvent& event) {
  return Make(POST, {"InsertEvent", "/api/clientEvents/v1/insert"}, EventBody(event));
}

// An empty span still makes a request, with an empty list.
Request ServiceRequests::SendEvent(std::span<const AnalyticEvent> events) {
  Json bodies = Json::List();
  for (const AnalyticEvent& event : events) bodies.Add(EventBody(event));
  return Make(POST, {"InsertEvents", "/api/clientEvents/v1/insertAll"}, bodies);
}

// The platform is fixed here, while the segmented request below takes it from its data.
Request ServiceRequests::ClientConfiguration() {
  return Make(POST, {"ClientConfiguration", "/api/v2/clientConfiguration"},
              Json::Object({{"segment", Json::Object({{"platform", "Android"}, {"version", AppVersion()}})}}));
}

Request ServiceRequests::GetClientConfigurationSegmented(const ClientConfigurationSegmentedData& data) {
  return Make(POST, {"CustomClientConfigurationSegmented", "/api/v2/client-configuration/segmented"},
              Json::Object({{"key", data.key},
                            {"segment", Json::Object({{"platform", data.platform}, {"version", data.version}})}}));
}

Request ServiceRequests::PutClientCustomData(const std::string& key, const std::string& value) {
  return Make(POST, {"PutCustomClientConfiguration", "/api/v2/client-configuration/custom"},
              Json::Object({{"key", key}, {"value", value}}));
}

Request ServiceRequests::GetDifferenceLobby(long long currentIDLobby) {
  return Make(POST, {"GetDifferenceLobbyLocked", "/api/v2/lobby/difference"},
              Json::Object({{"currentIDLobby", currentIDLobby}}));
}

// Names only the page; the new state is not sent.
Request ServiceRequests::FavouriteStateChange(PageId gamePage) {
  return Quietly(Make(POST, favourite, {NameOf(gamePage)}));
}

}  // namespace api
