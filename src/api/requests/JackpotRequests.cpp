/*
 * Builds the requests for the jackpot lottery and for the collected jackpots, and leaves sending
 * to the caller. The lottery methods pass a key, the token and the handler straight to the shared
 * makers. The collected ones go through two local helpers, which create the derived request type
 * instead of the plain one. One helper posts a body, the other reads from a path made of steps.
 */
#include "api/requests/JackpotRequests.h"

#include "api/requests/Make.h"

namespace api {
namespace {

// The body comes by value, so the game type can be added without touching the caller's copy. It
// must be added before the request is built, because the body is handed to the constructor. The
// jackpot id is set afterwards, since the inherited constructors know nothing of that field.
Request AskForChances(Key key, const std::string& token, const AnswerHandler& callback, Json body,
                      const std::string& gameType, int jackpotId) {
  if (!gameType.empty()) body.Set("gameType", gameType);
  auto request = std::make_shared<CollectableJackpotRequestInfo>(POST, key, token, callback, body);
  request->jackpotId = jackpotId;
  return request;
}

// Here the question lies wholly in the path, and the body is a default Json. The request's own
// jackpotId keeps its default of 0.
Request AskForJackpot(Key key, Steps steps, const std::string& token, const AnswerHandler& callback) {
  return std::make_shared<CollectableJackpotRequestInfo>(GET, key, PathTo(key, steps), token, callback, Json());
}

}  // namespace

Request JackpotRequests::GetJackpotStatus(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::JackpotStatus, token, callback);
}

Request JackpotRequests::GetJackpotProgress(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::JackpotProgress, token, callback);
}

Request JackpotRequests::GetJackpotTour(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::JackpotTourRaffle, token, callback);
}

// Uses the same key and method as GetJackpotTour, so a change to that key reaches both.
Request JackpotRequests::GetTourRuffle(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::JackpotTourRaffle, token, callback);
}

Request JackpotRequests::GetJackpotTotalCodes(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::JackpotCodesTotal, token, callback);
}

Request JackpotRequests::GetJackpotWinners(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::JackpotWinners, token, callback);
}

// Although it marks something as viewed, this is a GET: the tour id travels as a path step and no
// body is given.
Request JackpotRequests::MarkJackpotPrizeViewed(const std::string& token, int tourId, AnswerHandler callback) {
  return MakePart(GET, Key::JackpotPrizeView, {tourId}, token, callback);
}

Request JackpotRequests::GetJackpotCodesStatus(const std::string& token, int limit, int offset,
                                               AnswerHandler callback) {
  return Make(POST, Key::JackpotCodesStatus, token, callback, Json::Object({{"offset", offset}, {"limit", limit}}));
}

// Asks for one window of the list: size 20 with firstIndex 40 is sent as intervalSize 20 and
// intervalFirstIndex 40. The jackpot id goes both into the body and onto the request object.
Request JackpotRequests::GetCollectableJackpotChances(const std::string& token, int jackpotId, int size, int firstIndex,
                                                      const std::string& filter, const std::string& gameType,
                                                      AnswerHandler callback) {
  return AskForChances(
      Key::GetCollectableJackpotChances, token, callback,
      Json::Object(
          {{"filter", filter}, {"jackpotId", jackpotId}, {"intervalSize", size}, {"intervalFirstIndex", firstIndex}}),
      gameType, jackpotId);
}

// Has its own key but the same body fields, with both interval numbers fixed at 0.
Request JackpotRequests::GetCollectableJackpotAllChances(const std::string& token, int jackpotId,
                                                         const std::string& gameType, AnswerHandler callback) {
  return AskForChances(
      Key::GetCollectableJackpotAllChances, token, callback,
      Json::Object({{"jackpotId", jackpotId}, {"intervalSize", 0}, {"intervalFirstIndex", 0}, {"filter", ""}}),
      gameType, jackpotId);
}

Request JackpotRequests::GetCollectableJackpotProgress(const std::string& token, int jackpotId,
                                                       const std::string& gameType, AnswerHandler callback) {
  Request request = AskForJackpot(Key::GetCollectableJackpotProgress, {jackpotId, "progress"}, token, callback);
  // The query is joined on after the path is built, as a path step would not carry it. Escaping
  // keeps the game type one value.
  if (!gameType.empty()) request->subUrl += "?gameType=" + EscapeUrl(gameType);
  return request;
}

Request JackpotRequests::GetCollectableJackpotsHistory(const std::string& token, const std::string& gameServerId,
                                                       AnswerHandler callback) {
  return AskForJackpot(Key::GetCollectableJackpotsHistory, {gameServerId}, token, callback);
}

Request JackpotRequests::GetCurrentActiveCollectableJackpot(const std::string& token, const std::string& gameServerId,
                                                            AnswerHandler callback) {
  return AskForJackpot(Key::GetCurrentActiveCollectableJackpot, {gameServerId, "info"}, token, callback);
}

}  // namespace api
