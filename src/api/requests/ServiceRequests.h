#pragma once
#include <span>
#include <string>

#include "api/requests/Make.h"
#include "core/Analytic.h"
#include "core/Names.h"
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
  static constexpr Route lobby{"ShortLobbyInfo", "/api/v2/lobby"};
  static constexpr Route tiles{"LobbyTiles", "/api/v2/lobby/tiles"};
  static constexpr Route promo{"LobbyTilesPromo", "/api/v2/lobby/tiles/promo"};
  static constexpr Route favourite{"FavoriteStateChange", "/api/v2/lobby/{0}/favourite", nowhere};

  // The values that the casino sets for this player. Its failures are the caller's alone.
  static Request GetRemoteConfig();
  static Request SendEvent(const AnalyticEvent& event);
  static Request SendEvent(std::span<const AnalyticEvent> events);
  static Request ClientConfiguration();
  static Request GetClientConfigurationSegmented(const ClientConfigurationSegmentedData& data);
  static Request ClientConfigurationRateUs() {
    return Quietly(Make(GET, {"ClientConfigurationRateUs", "/api/v2/client-configuration/app-store"}));
  }
  static Request PutClientCustomData(const std::string& key, const std::string& value);
  static Request GetDifferenceLobby(long long currentIDLobby);
  static Request FavouriteStateChange(PageId gamePage);
  static Request GetCustomPreloader() { return Quietly(Make(GET, {"AppPreloader", "/api/v2/lobby/preloader"})); }
  static Request GetServerTime() { return Make(GET, {"ServerTime", "/api/v2/server-configuration/current-time"}); }
  static Request SupportStart() { return Quietly(Make(POST, {"SupportStart", "/api/v2/support/start"})); }
};

}  // namespace api
