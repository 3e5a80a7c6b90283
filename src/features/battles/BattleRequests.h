#pragma once
#include <string>

#include "api/requests/Make.h"
#include "core/Names.h"
#include "core/names/PairType.h"
#include "core/names/ScoreStrategyType.h"
#include "engine/base/Decimal.h"
#include "features/battles/Battles.h"

namespace features::battles {

// Which battle a player looks for.
struct SearchBattleData {
  GameName gameType = noGame;
  Decimal bet;
  int spins = 0;
  ScoreStrategyType scoreStrategy = ScoreStrategyType::None;
  PairType pairType = PairType::None;
  Decimal stake;  // that the player has read
};

// Battles of player against player.
struct BattleRequests {
  static Request GetEnablesBattleGame() { return Make(GET, {"EnablesBattleGame", "/api/v2/bids/games", nowhere}); }
  static Request PostCreateBattleBid(const SearchBattleData& search);
  // A code that a friend typed: what is wrong with it is the caller's to say.
  static Request PostPreAcceptBattle(const std::string& code);
  static Request GetParamsGameForBattle(const std::string& gameName);
  static Request PostShareSmsBattle(long long bidId, const std::string& phone);
  static Request PostSearchBattleAgain(long long id) {
    return OfBid(Make(POST, {"AgainSearch", "/api/v2/bids/{0}/search/again", nowhere}, {id}));
  }
  static Request PostSearchBattleContinue(long long id) {
    return OfBid(Make(POST, {"FindRandomBattle", "/api/v2/bids/{0}/search/continue", nowhere}, {id}));
  }
  static Request PutFuzzySearchBattle(long long id) {
    return OfBid(Make(POST, {"FuzzyFindRandomBattle", "/api/v2/bids/{0}/fuzzy-search/continue", nowhere}, {id}));
  }
  static Request PostConvertToSearch(long long id) {
    return OfBid(Make(POST, {"ConvertToSearchBattle", "/api/v2/bids/{0}/to-search", nowhere}, {id}));
  }
  static Request PostDeclineBattle(long long id) {
    return OfBid(Make(POST, {"DeclineSearch", "/api/v2/bids/{0}/decline", nowhere}, {id}));
  }
  static Request PostAcceptBattle(long long id) {
    return OfBid(Once(Make(POST, {"AcceptBattle", "/api/v2/bids/{0}/accept", nowhere}, {id})));
  }
  static Request PostSendEmoji(const std::string& emojiQuery);
  static Request DeleteBattleBid(long long idBid) {
    return OfBid(Make(DELETE, {"DeleteBattleBid", "/api/v2/bids/{0}", nowhere}, {idBid}));
  }
  static Request GetCurrentBid() { return Make(GET, {"CurrentBattleBid", "/api/v2/bids/current", nowhere}); }
  static Request GetHistoryBattle() { return Make(GET, {"GetHistoryBattle", "/api/v2/battles/finished", nowhere}); }
  static Request PostGiveUp(long long idBattle) {
    return Make(POST, {"SurrenderBattle", "/api/v2/battles/{0}/give-up", nowhere}, {idBattle});
  }
  static Request TryFinishBattle(long long idBattle);
  // A bid belongs to two, and the other one may have ended it already. Whoever sends these knows what to do then.
  static Request OfBid(Request request) {
    request->tellsRefusal = true;
    return request;
  }
  static Request BalanceOnBattle() { return Make(GET, {"SmallBalance", "/api/v2/profile/balance", nowhere}); }
};

// Asks for the player's money and crystals. The answer goes to the models, which show them.
void AskForBalance();

}  // namespace features::battles
