#include "features/battles/BattleRequests.h"

#include "core/Game.h"
#include "engine/base/Text.h"

namespace features::battles {

Request BattleRequests::PostCreateBattleBid(const SearchBattleData& search) {
  return Once(Make(POST, Key::CreateBidBattle,
                   Json::Object({{"gameType", Upper(GameOf(search.gameType).server)},
                                 {"bet", search.bet},
                                 {"spins", search.spins},
                                 {"scoreStrategy", Upper(NameOf(search.scoreStrategy))},
                                 {"pairType", Upper(NameOf(search.pairType))}})));
}

Request BattleRequests::PostPreAcceptBattle(const std::string& code) {
  return Quietly(Make(POST, Key::PreAcceptBattle, {code}));
}

Request BattleRequests::GetParamsGameForBattle(const std::string& gameName) {
  return Make(GET, Key::ParamsGameBattle, {gameName});
}

Request BattleRequests::PostShareSmsBattle(long long bidId, const std::string& phone) {
  return Make(POST, Key::ShareSmsBattle, {bidId, phone});
}

Request BattleRequests::PostSendEmoji(const std::string& emojiQuery) {
  Request request = Make(POST, Key::EmojiSend);
  request->subUrl = Replace(request->subUrl, "{0}", emojiQuery);  // "?type=FIRE"
  return request;
}

Request BattleRequests::TryFinishBattle(long long idBattle) {
  return MakePart(POST, Key::TryFinishBattle, {idBattle, "try-finish"});
}

}  // namespace features::battles
