#pragma once
#include "api/requests/Make.h"
#include "core/names/PairType.h"
#include "core/names/RequestKey.h"
#include "core/names/ScoreStrategyType.h"
#include "features/battles/Battles.h"

namespace features::battles {

// Which battle a player looks for.
struct SearchBattleData {
  GameName gameType = noGame;
  Decimal bet;
  int spins = 0;
  ScoreStrategyType scoreStrategy = ScoreStrategyType::None;
  PairType pairType = PairType::None;
};

// Battles of player against player.
struct BattleRequests : Builders {
  static Request ResetBattle(long long idBattle) { return Once(Make(GET, Key::ResetBattle, {idBattle})); }
  static Request GetEnablesBattleGame() { return Make(GET, Key::EnablesBattleGame); }
  static Request PostCreateBattleBid(const SearchBattleData& search);
  // A code that a friend typed: what is wrong with it is the caller's to say.
  static Request PostPreAcceptBattle(const std::string& code);
  static Request GetParamsGameForBattle(const std::string& gameName);
  static Request PostShareSmsBattle(long long bidId, const std::string& phone);
  static Request PostSearchBattleAgain(long long id) { return Make(POST, Key::AgainSearch, {id}); }
  static Request PostSearchBattleContinue(long long id) { return Make(POST, Key::FindRandomBattle, {id}); }
  static Request PutFuzzySearchBattle(long long id) { return Make(POST, Key::FuzzyFindRandomBattle, {id}); }
  static Request PostConvertToSearch(long long id) { return Make(POST, Key::ConvertToSearchBattle, {id}); }
  static Request PostDeclineBattle(long long id) { return Make(POST, Key::DeclineSearch, {id}); }
  static Request PostAcceptBattle(long long id) { return Once(Make(POST, Key::AcceptBattle, {id})); }
  static Request PostGoToBattle(long long id) { return Make(POST, Key::TestGoToBattle, {id}); }
  static Request PostSendEmoji(const std::string& emojiQuery);
  static Request DeleteBattleBid(long long idBid) { return Make(DELETE, Key::DeleteBattleBid, {idBid}); }
  static Request GetCurrentBid() { return Make(GET, Key::CurrentBattleBid); }
  static Request GetHistoryBattle() { return Make(GET, Key::GetHistoryBattle); }
  static Request PostGiveUp(long long idBattle) { return Make(POST, Key::SurrenderBattle, {idBattle}); }
  static Request TryFinishBattle(long long idBattle);
  static Request BalanceOnBattle() { return Make(GET, Key::SmallBalance); }
};

}  // namespace features::battles
