#include "api/requests/GameRequests.h"

#include "api/requests/Make.h"

namespace api {
namespace {

Json Stake(float bet, std::optional<long long> battleId, const Json& input, int jackpotId = -1) {
  Json body = Json::Object({{"bet", bet}});
  if (battleId) body.Set("battleId", *battleId);
  if (jackpotId != -1) body.Set("jackpotId", jackpotId);
  if (!input.IsNull()) body.Set("input", input);
  return body;
}

}  // namespace

Request GameRequests::PlayGame(float bet, const Json& input, const std::string& url, const std::string& token,
                               AnswerHandler callback, int jackpotId) {
  return Once(MakeUrl(POST, url, token, callback, Stake(bet, {}, input, jackpotId)));
}

Request GameRequests::PlayGame(float bet, long long battleId, const Json& input, const std::string& url,
                               const std::string& token, AnswerHandler callback, int jackpotId) {
  return Once(MakeUrl(POST, url, token, callback, Stake(bet, battleId, input, jackpotId)));
}

Request GameRequests::RecoverGame(const std::string& url, const std::string& token, AnswerHandler callback) {
  return MakeUrl(GET, url, token, callback);
}

Request GameRequests::FinishGame(const std::string& url, const std::string& token, AnswerHandler callback) {
  return MakeUrl(POST, url, token, callback);
}

Request GameRequests::PlayGameTextMode(float bet, const std::string& url, const std::string& token,
                                       AnswerHandler callback) {
  return Once(MakeUrl(POST, url, token, callback, Json::Object({{"bet", bet}})));
}

Request GameRequests::RecoverGameTextMode(const std::string& url, const std::string& token, AnswerHandler callback) {
  return MakeUrl(GET, url, token, callback);
}

Request GameRequests::FinishGameTextMode(const std::string& url, const std::string& token, AnswerHandler callback) {
  return MakeUrl(POST, url, token, callback);
}

Request GameRequests::ConfirmBonusBalance(const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::ConfirmBonusBalance, token, callback));
}

Request GameRequests::ConfirmBonusBalance(const std::string& url, const std::string& token, AnswerHandler callback) {
  return Once(MakeUrl(POST, url, token, callback));
}

Request GameRequests::CheckFinishLootBox(RequestKey key, const std::string& token, AnswerHandler callback) {
  return Make(POST, key, token, callback);
}

Request GameRequests::LobbyWheel(const std::string& url, const std::string& token, AnswerHandler callback) {
  return MakeUrl(GET, url, token, callback);
}

Request GameRequests::LoadAllWheels(const std::string& url, const std::string& token, AnswerHandler callback) {
  return MakeUrl(GET, url, token, callback);
}

Request GameRequests::GetMysteryBoxID(float bet, const Json& input, const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::GetMysteryBox, token, callback, Stake(bet, {}, input)));
}

Request GameRequests::GetSuperMysteryBoxID(float bet, const Json& input, const std::string& token,
                                           AnswerHandler callback) {
  return Once(Make(POST, Key::GetSuperMysteryBox, token, callback, Stake(bet, {}, input)));
}

Request GameRequests::DoGameRequest(RequestKey key, const std::string& token, AnswerHandler callback) {
  return Make(GET, key, token, callback);
}

}  // namespace api
