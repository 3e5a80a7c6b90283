/*
 * Builds the jackpot requests that need paging, a filter or a game. For the jackpots of single
 * games, an empty game type is left out altogether: chances carry the type in the body, progress
 * in the query. The caller sends the request and reads the answer.
 */
#include "features/jackpots/JackpotRequests.h"

namespace features::jackpots {
namespace {

Request AskForChances(const Route& route, Json body, const std::string& gameType) {
  // The field is added only when it has a value, so the casino never receives an empty gameType.
  if (!gameType.empty()) body.Set("gameType", gameType);
  return Make(POST, route, body);
}

}  // namespace

Request JackpotRequests::GetJackpotCodesStatus(int limit, int offset) {
  return Make(POST, {"JackpotCodesStatus", "/api/v3/jackpot/codes-status"},
              Json::Object({{"offset", offset}, {"limit", limit}}));
}

Request JackpotRequests::GetCollectableJackpotChances(int jackpotId, int size, int firstIndex,
                                                      const std::string& filter, const std::string& gameType) {
  // The filter is sent as given, in the form that ChanceFinder builds; an empty one narrows
  // nothing.
  return AskForChances(
      {"GetCollectableJackpotChances", "/api/v3/self_jackpot/chances"},
      Json::Object(
          {{"filter", filter}, {"jackpotId", jackpotId}, {"intervalSize", size}, {"intervalFirstIndex", firstIndex}}),
      gameType);
}

Request JackpotRequests::GetCollectableJackpotAllChances(int jackpotId, const std::string& gameType) {
  // This uses the same address as the paged request, but with size 0, index 0 and no filter, in
  // place of an interval chosen by the caller.
  return AskForChances(
      {"GetCollectableJackpotAllChances", "/api/v3/self_jackpot/chances"},
      Json::Object({{"jackpotId", jackpotId}, {"intervalSize", 0}, {"intervalFirstIndex", 0}, {"filter", ""}}),
      gameType);
}

Request JackpotRequests::GetCollectableJackpotProgress(int jackpotId, const std::string& gameType) {
  Request request = Make(GET, {"GetCollectableJackpotProgress", "/api/v3/self_jackpot/{0}/progress"}, {jackpotId});
  // A GET has no body here, so the type is appended to the address, escaped because it becomes
  // part of a query.
  if (!gameType.empty()) request->subUrl += "?gameType=" + EscapeUrl(gameType);
  return request;
}

Request JackpotRequests::GetCollectableJackpotsHistory(const std::string& gameServerId) {
  return Make(GET, {"GetCollectableJackpotsHistory", "/api/v3/self_jackpot/{0}"}, {gameServerId});
}

Request JackpotRequests::GetCurrentActiveCollectableJackpot(const std::string& gameServerId) {
  return Make(GET, {"GetCurrentActiveCollectableJackpot", "/api/v3/self_jackpot/{0}/info"}, {gameServerId});
}

}  // namespace features::jackpots
