#include "features/battles/BattleRequests.h"

#include "api/Asking.h"
#include "core/games/Game.h"
#include "engine/base/Text.h"

namespace features::battles {

Request BattleRequests::PostCreateBattleBid(const SearchBattleData& search) {
  const Json wanted = Json::Object({{"gameType", Upper(GameOf(search.gameType).server)},
                                    {"bet", search.bet},
                                    {"spins", search.spins},
                                    {"scoreStrategy", Upper(NameOf(search.scoreStrategy))},
                                    {"pairType", Upper(NameOf(search.pairType))}});
  return OfBid(Once(Make(POST, {"CreateBidBattle", "/api/v2/bids", nowhere}, wanted)));
}

Request BattleRequests::PostPreAcceptBattle(const std::string& code) {
  return Unreported(Make(POST, {"PreAcceptBattle", "/api/v2/bids/{0}/pre-accept", nowhere}, {code}));
}

Request BattleRequests::GetParamsGameForBattle(const std::string& gameName) {
  return Make(GET, {"ParamsGameBattle", "/api/v2/bids/params?game={0}", nowhere}, {gameName});
}

Request BattleRequests::PostShareSmsBattle(long long bidId, const std::string& phone) {
  return Make(POST, {"ShareSmsBattle", "/api/v2/bids/{0}/share/sms/{1}", nowhere}, {bidId, phone});
}

Request BattleRequests::PostSendEmoji(const std::string& emojiQuery) {
  return Make(POST, {"EmojiSend", "/api/v2/emoji" + emojiQuery, nowhere});  // "?type=FIRE"
}

Request BattleRequests::TryFinishBattle(long long idBattle) {
  return Make(POST, {"TryFinishBattle", "/api/v2/battles/{0}/try-finish", nowhere}, {idBattle});
}

void AskForBalance() { Ask(Quietly(BattleRequests::BalanceOnBattle())); }

}  // namespace features::battles
