#include "api/requests/BattleRequests.h"

#include "api/requests/Make.h"
#include "core/GameNameMapping.h"
#include "engine/base/Text.h"

namespace api {

Request BattleRequests::ResetBattle(const std::string& token, long long idBattle, AnswerHandler callback) {
  return Once(Make(GET, Key::ResetBattle, {idBattle}, token, callback));
}

Request BattleRequests::GetEnablesBattleGame(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::EnablesBattleGame, token, callback);
}

Request BattleRequests::PostCreateBattleBid(const std::string& token, const SearchBattleData& search,
                                            AnswerHandler callback) {
  return Once(Make(POST, Key::CreateBidBattle, token, callback,
                   Json::Object({{"gameType", Upper(GameNameMapping::GetName(search.gameType))},
                                 {"bet", search.bet},
                                 {"spins", search.spins},
                                 {"scoreStrategy", Upper(NameOf(search.scoreStrategy))},
                                 {"pairType", Upper(NameOf(search.pairType))}})));
}

Request BattleRequests::PostPreAcceptBattle(const std::string& code, const std::string& token, AnswerHandler callback) {
  return Quietly(Make(POST, Key::PreAcceptBattle, {code}, token, callback));
}

Request BattleRequests::GetParamsGameForBattle(const std::string& gameName, const std::string& token,
                                               AnswerHandler callback) {
  return Make(GET, Key::ParamsGameBattle, {gameName}, token, callback);
}

Request BattleRequests::PostShareSmsBattle(long long bidId, const std::string& phone, const std::string& token,
                                           AnswerHandler callback) {
  return Make(POST, Key::ShareSmsBattle, {bidId, phone}, token, callback);
}

Request BattleRequests::PostSearchBattleAgain(long long id, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::AgainSearch, {id}, token, callback);
}

Request BattleRequests::PostSearchBattleContinue(long long id, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::FindRandomBattle, {id}, token, callback);
}

Request BattleRequests::PutFuzzySearchBattle(long long id, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::FuzzyFindRandomBattle, {id}, token, callback);
}

Request BattleRequests::PostConvertToSearch(long long id, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::ConvertToSearchBattle, {id}, token, callback);
}

Request BattleRequests::PostDeclineBattle(long long id, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::DeclineSearch, {id}, token, callback);
}

Request BattleRequests::PostAcceptBattle(long long id, const std::string& token, AnswerHandler callback) {
  return Once(Make(POST, Key::AcceptBattle, {id}, token, callback));
}

Request BattleRequests::PostGoToBattle(long long id, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::TestGoToBattle, {id}, token, callback);
}

Request BattleRequests::PostSendEmoji(const std::string& emojiQuery, const std::string& token, AnswerHandler callback) {
  Request request = Make(POST, Key::EmojiSend, token, callback);
  request->subUrl = Replace(request->subUrl, "{0}", emojiQuery);  // "?type=FIRE"
  return request;
}

Request BattleRequests::DeleteBattleBid(long long idBid, const std::string& token, AnswerHandler callback) {
  return Make(DELETE, Key::DeleteBattleBid, {idBid}, token, callback);
}

Request BattleRequests::GetCurrentBid(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::CurrentBattleBid, token, callback);
}

Request BattleRequests::GetHistoryBattle(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::GetHistoryBattle, token, callback);
}

Request BattleRequests::PostGiveUp(long long idBattle, const std::string& token, AnswerHandler callback) {
  return Make(POST, Key::SurrenderBattle, {idBattle}, token, callback);
}

Request BattleRequests::TryFinishBattle(long long idBattle, const std::string& token, AnswerHandler callback) {
  return MakePart(POST, Key::TryFinishBattle, {idBattle, "try-finish"}, token, callback);
}

Request BattleRequests::BalanceOnBattle(const std::string& token, AnswerHandler callback) {
  return Make(GET, Key::SmallBalance, token, callback);
}

Request BattleRequests::GetTurboGameReplays(const std::string& token, const std::string& lastGameTs,
                                            AnswerHandler callback) {
  return Make(GET, Key::GetTurboGameReplays, {lastGameTs}, token, callback);
}

Request BattleRequests::GetTurboGameReplay(const std::string& token, const std::string& gameId,
                                           AnswerHandler callback) {
  return Make(GET, Key::GetTurboGameReplay, {gameId}, token, callback);
}

Request BattleRequests::GetTurboGameReplay(const std::string& token, const std::string& gameId,
                                           const std::string& userId, AnswerHandler callback) {
  return Make(GET, Key::GetTurboGameAnotherUserReplay, {userId, gameId}, token, callback);
}

Request BattleRequests::GetTurboGameShortUrl(const std::string& token, const std::string& gameId,
                                             AnswerHandler callback) {
  return Make(GET, Key::GetTurboGameShortUrl, {gameId}, token, callback);
}

Request BattleRequests::GetTurboGameUrl(const std::string& token, const std::string& gameId, AnswerHandler callback) {
  return Make(GET, Key::GetTurboGameUrl, {gameId}, token, callback);
}

}  // namespace api
