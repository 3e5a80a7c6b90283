#include "features/jackpots/JackpotRequests.h"

namespace features::jackpots {
namespace {

Request AskForChances(RequestKey key, Json body, const std::string& gameType, int jackpotId) {
  if (!gameType.empty()) body.Set("gameType", gameType);
  auto request = std::make_shared<CollectableJackpotRequestInfo>(TypeRequest::POST, key, body);
  request->jackpotId = jackpotId;
  return request;
}

Request AskForJackpot(RequestKey key, Builders::Steps steps) {
  return std::make_shared<CollectableJackpotRequestInfo>(TypeRequest::GET, key, Builders::PathTo(key, steps), Json());
}

}  // namespace

Request JackpotRequests::GetJackpotCodesStatus(int limit, int offset) {
  return Make(POST, Key::JackpotCodesStatus, Json::Object({{"offset", offset}, {"limit", limit}}));
}

Request JackpotRequests::GetCollectableJackpotChances(int jackpotId, int size, int firstIndex,
                                                      const std::string& filter, const std::string& gameType) {
  return AskForChances(
      Key::GetCollectableJackpotChances,
      Json::Object(
          {{"filter", filter}, {"jackpotId", jackpotId}, {"intervalSize", size}, {"intervalFirstIndex", firstIndex}}),
      gameType, jackpotId);
}

Request JackpotRequests::GetCollectableJackpotAllChances(int jackpotId, const std::string& gameType) {
  return AskForChances(
      Key::GetCollectableJackpotAllChances,
      Json::Object({{"jackpotId", jackpotId}, {"intervalSize", 0}, {"intervalFirstIndex", 0}, {"filter", ""}}),
      gameType, jackpotId);
}

Request JackpotRequests::GetCollectableJackpotProgress(int jackpotId, const std::string& gameType) {
  Request request = AskForJackpot(Key::GetCollectableJackpotProgress, {jackpotId, "progress"});
  if (!gameType.empty()) request->subUrl += "?gameType=" + EscapeUrl(gameType);
  return request;
}

Request JackpotRequests::GetCollectableJackpotsHistory(const std::string& gameServerId) {
  return AskForJackpot(Key::GetCollectableJackpotsHistory, {gameServerId});
}

Request JackpotRequests::GetCurrentActiveCollectableJackpot(const std::string& gameServerId) {
  return AskForJackpot(Key::GetCurrentActiveCollectableJackpot, {gameServerId, "info"});
}

}  // namespace features::jackpots
