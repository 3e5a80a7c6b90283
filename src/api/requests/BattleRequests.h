#pragma once
#include "api/RequestInfo.h"
#include "core/names/GameName.h"
#include "core/names/PairType.h"
#include "core/names/ScoreStrategyType.h"

namespace api {

// Which battle a player looks for.
struct SearchBattleData {
  GameName gameType = GameName::Undefined;
  double bet = 0;
  int spins = 0;
  ScoreStrategyType scoreStrategy = ScoreStrategyType::None;
  PairType pairType = PairType::None;
};

// Battles of player against player, and replays of great wins.
struct BattleRequests {
  static Request ResetBattle(const std::string& token, long long idBattle, AnswerHandler callback = {});
  static Request GetEnablesBattleGame(const std::string& token, AnswerHandler callback = {});
  static Request PostCreateBattleBid(const std::string& token, const SearchBattleData& search,
                                     AnswerHandler callback = {});
  // A code that a friend typed: what is wrong with it is the caller's to say.
  static Request PostPreAcceptBattle(const std::string& code, const std::string& token, AnswerHandler callback = {});
  static Request GetParamsGameForBattle(const std::string& gameName, const std::string& token,
                                        AnswerHandler callback = {});
  static Request PostShareSmsBattle(long long bidId, const std::string& phone, const std::string& token,
                                    AnswerHandler callback = {});
  static Request PostSearchBattleAgain(long long id, const std::string& token, AnswerHandler callback = {});
  static Request PostSearchBattleContinue(long long id, const std::string& token, AnswerHandler callback = {});
  static Request PutFuzzySearchBattle(long long id, const std::string& token, AnswerHandler callback = {});
  static Request PostConvertToSearch(long long id, const std::string& token, AnswerHandler callback = {});
  static Request PostDeclineBattle(long long id, const std::string& token, AnswerHandler callback = {});
  static Request PostAcceptBattle(long long id, const std::string& token, AnswerHandler callback = {});
  static Request PostGoToBattle(long long id, const std::string& token, AnswerHandler callback = {});
  static Request PostSendEmoji(const std::string& emojiQuery, const std::string& token, AnswerHandler callback = {});
  static Request DeleteBattleBid(long long idBid, const std::string& token, AnswerHandler callback = {});
  static Request GetCurrentBid(const std::string& token, AnswerHandler callback = {});
  static Request GetHistoryBattle(const std::string& token, AnswerHandler callback = {});
  static Request PostGiveUp(long long idBattle, const std::string& token, AnswerHandler callback = {});
  static Request TryFinishBattle(long long idBattle, const std::string& token, AnswerHandler callback = {});
  static Request BalanceOnBattle(const std::string& token, AnswerHandler callback = {});
  static Request GetTurboGameReplays(const std::string& token, const std::string& lastGameTs,
                                     AnswerHandler callback = {});
  static Request GetTurboGameReplay(const std::string& token, const std::string& gameId, AnswerHandler callback = {});
  static Request GetTurboGameReplay(const std::string& token, const std::string& gameId, const std::string& userId,
                                    AnswerHandler callback = {});
  static Request GetTurboGameShortUrl(const std::string& token, const std::string& gameId, AnswerHandler callback = {});
  static Request GetTurboGameUrl(const std::string& token, const std::string& gameId, AnswerHandler callback = {});
};

}  // namespace api
