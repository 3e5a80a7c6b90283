#pragma once
#include "api/RequestInfo.h"

namespace api {

// Playing: a game says where it is played (GameRequestsSubDomains), and its answers go by the callback alone.
struct GameRequests {
  // `input` is whatever the game asks for, or null. Without a jackpot its id is -1.
  static Request PlayGame(float bet, const Json& input, const std::string& url, const std::string& token,
                          AnswerHandler callback = {}, int jackpotId = -1);
  static Request PlayGame(float bet, long long battleId, const Json& input, const std::string& url,
                          const std::string& token, AnswerHandler callback = {}, int jackpotId = -1);
  static Request RecoverGame(const std::string& url, const std::string& token, AnswerHandler callback = {});
  static Request FinishGame(const std::string& url, const std::string& token, AnswerHandler callback = {});
  // The same in the quick text form, which knows neither input nor jackpot.
  static Request PlayGameTextMode(float bet, const std::string& url, const std::string& token,
                                  AnswerHandler callback = {});
  static Request RecoverGameTextMode(const std::string& url, const std::string& token, AnswerHandler callback = {});
  static Request FinishGameTextMode(const std::string& url, const std::string& token, AnswerHandler callback = {});
  static Request ConfirmBonusBalance(const std::string& token, AnswerHandler callback = {});
  static Request ConfirmBonusBalance(const std::string& url, const std::string& token, AnswerHandler callback = {});
  static Request CheckFinishLootBox(RequestKey key, const std::string& token, AnswerHandler callback = {});
  static Request LobbyWheel(const std::string& url, const std::string& token, AnswerHandler callback = {});
  static Request LoadAllWheels(const std::string& url, const std::string& token, AnswerHandler callback = {});
  static Request GetMysteryBoxID(float bet, const Json& input, const std::string& token, AnswerHandler callback = {});
  static Request GetSuperMysteryBoxID(float bet, const Json& input, const std::string& token,
                                      AnswerHandler callback = {});
  // What the lobby knows of a game, by the game's own key.
  static Request DoGameRequest(RequestKey key, const std::string& token, AnswerHandler callback = {});
};

}  // namespace api
