/*
 * Builds the requests that start a round; the text form sends the bet alone.
 */
#include "api/requests/GameRequests.h"

namespace api {
namespace {

// Each optional value adds its key only when present. A battle id of 0 is still sent, since
// presence is tested and not the number, while a jackpot id is left out only at -1.
Json Stake(Decimal bet, std::optional<long long> battleId, const Json& input, int jackpotId = -1) {
  Json body = Json::Object({{"bet", bet}});
  if (battleId) body.Set("battleId", *battleId);
  if (jackpotId != -1) body.Set("jackpotId", jackpotId);
  if (!input.IsNull()) body.Set("input", input);
  return body;
}

}  // namespace

Request GameRequests::PlayGame(Decimal bet, const Json& input, const std::string& url, int jackpotId) {
  return Once(Make(POST, {"PlayGame", url}, Stake(bet, {}, input, jackpotId)));
}

Request GameRequests::PlayGame(Decimal bet, long long battleId, const Json& input, const std::string& url,
                               int jackpotId) {
  return Once(Make(POST, {"PlayGame", url}, Stake(bet, battleId, input, jackpotId)));
}

Request GameRequests::PlayGameTextMode(Decimal bet, const std::string& url) {
  return Once(Make(POST, {"PlayTextGame", url}, Json::Object({{"bet", bet}})));
}

}  // namespace api
