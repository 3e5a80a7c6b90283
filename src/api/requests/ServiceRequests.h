#pragma once
#include "api/RequestInfo.h"
#include "core/Analytic.h"
#include "core/names/PageId.h"
#include "engine/data/Field.h"

namespace api {

// Asks for a setting by its name, for a platform and a version of the client.
struct ClientConfigurationSegmentedData {
  std::string key, platform, version;
};

struct ServerTimeData {
  long long currentTimestamp = field("currentTime");  // milliseconds since 1970
};

// What the client needs to run: settings from the servers, the lobby's changes, our own analytics.
struct ServiceRequests {
  // The values that the casino sets for this player. Its failures are the caller's alone.
  static Request GetRemoteConfig(const std::string& token, AnswerHandler callback = {});
  static Request SendEvent(const AnalyticEvent& event, const std::string& token);
  static Request SendEvent(std::span<const AnalyticEvent> events, const std::string& token);
  static Request ClientConfiguration(const std::string& token, AnswerHandler callback = {});
  static Request GetClientConfigurationSegmented(const ClientConfigurationSegmentedData& data, const std::string& token,
                                                 AnswerHandler callback = {});
  static Request ClientConfigurationRateUs(const std::string& token, AnswerHandler callback = {});
  static Request PutClientCustomData(const std::string& key, const std::string& value, const std::string& token,
                                     AnswerHandler callback = {});
  static Request GetDifferenceLobby(long long currentIDLobby, const std::string& token, AnswerHandler callback = {});
  static Request FavouriteStateChange(PageId gamePage, const std::string& token, AnswerHandler callback = {});
  static Request GetCustomPreloader(const std::string& token, AnswerHandler callback = {});
  static Request GetServerTime(const std::string& token, AnswerHandler callback = {});
  static Request SupportStart(const std::string& token, AnswerHandler callback = {});
};

}  // namespace api
