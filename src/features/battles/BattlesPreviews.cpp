/*
 * Puts single screens of a battle on view with made-up data, chosen by a name such as
 * "battles/won". The handler at the end takes the prefix off and has the rest looked up inside the
 * main scene. A name leads either to a result popup filled with fixed scores or to a page below
 * the battle root, which may get a sample bid. Both kinds draw on the same two invented players.
 */
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/ui/Preview.h"
#include "features/battles/BattleLobbyController.h"
#include "features/battles/BattlePairing.h"
#include "features/battles/BattlePopups.h"
#include "shell/ShellPreviews.h"
#include "shell/pages/IPageNavigator.h"

namespace features::battles {
namespace {

// The parse result is dereferenced unchecked, so the text must be valid JSON.
AvatarSettingsData Face(const char* text) { return ReadRecord<AvatarSettingsData>(*Json::Parse(text)); }
// Parsed at the first call and then kept, so the reference stays good for later callers.
const AvatarSettingsData& Me() {
  static const auto face = Face(
      R"({"first_name": "Brave", "second_name": "Lion", "sex": "FEMALE", "avatar": {"head": 1, "eyes": 2, "mouth": 1, "body": 3, "hair": 4}, "user_id": 1})");
  return face;
}
const AvatarSettingsData& Opponent() {
  static const auto face = Face(
      R"({"first_name": "Silent", "second_name": "Comet", "sex": "MALE", "avatar": {"head": 2, "eyes": 1, "mouth": 2, "body": 1, "hair": 2}, "user_id": 2})");
  return face;
}

// `owner` decides whose face is whose: with the current player's id `AvatarMy` is `Me()`, with
// another id the two faces change places.
BidData SampleBid(StatusBidType status, PairType type, long long owner) {
  BidData bid = Default<BidData>();
  bid.IdBid = 1;
  bid.UserId = owner;
  bid.Status = status;
  bid.PairType = type;
  // Counted from the moment of the call, so each preview starts with its full time: 20 seconds for
  // a pre-paired bid, 600 for the others.
  bid.ExpiredAt = DateTime::Now().AddSeconds(status == StatusBidType::PRE_PAIRED ? 20 : 600);
  bid.GameType = GameOf("brellow").number;
  bid.Bet = 1;
  bid.Spins = 10;
  bid.ShortUrl = "https://marquell.example/b/A7K2";
  bid.Config.Price = {5, Crystals};
  bid.Config.Fee = {1, Crystals};
  bid.AvatarMy = owner == CurrentPlayer() ? Me() : Opponent();
  bid.AvatarOpponent = owner == CurrentPlayer() ? Opponent() : Me();
  return bid;
}

// With --balance, so that somebody is there: ./look battles/won a.png --balance 100. Steps of the page: "search",
// "nobody", "late", "left", "asked", "waiting", "pair", "invite"; ends: "won", "won-by-time", "lost", "draw"; anything
// else of a battle shows with a casino.
bool Show(const std::string& name) {
  using enum StatusBidType;
  // The root page is opened first, as the sub page is then activated through the navigator.
  auto step = [](SubPageId id, const Param& param) {
    OpenPage(PageId::BattleRoot);
    NeedController<IPageNavigator>()->TryActivateSubPage(id, param);
  };
  auto looking = [&](LookingOpponentSubPageType type) { step(SubPageId::BattleLookingOpponent, type); };
  // "asked" passes `me + 1` as owner, which can't equal the current player's id, so its bid shows
  // the faces swapped; "waiting" is the same bid with `me`.
  long long me = CurrentPlayer();
  if (name == "won")
    ShowBattlePopup(PopupData::PopupBattleFinishWin, BattleFinishWinData{1840, Me(), {10, Crystals}}, [] {});
  else if (name == "won-by-time")
    ShowBattlePopup(PopupData::PopupBattleFinishWin,
                    BattleFinishWinData{0, Me(), {10, Crystals}, FinishBattleType::ExpiredStep}, [] {});
  else if (name == "lost")
    ShowBattlePopup(PopupData::PopupBattleFinishLose,
                    BattleFinishLoseData{620, Me(), 1840, Opponent(), FinishBattleType::ExpiredStep, 2,
                                         OutcomeText(0, 3, 0, Crystals)},
                    [] {});
  else if (name == "draw")
    ShowBattlePopup(
        PopupData::PopupBattleFinishLose,
        BattleFinishLoseData{620, Me(), 620, Opponent(), FinishBattleType::ByScore, 0, OutcomeText(0, 0, 6, Crystals)},
        [] {});
  else if (name == "search") step(SubPageId::BattleLookingOpponent, SampleBid(SEARCH, PairType::SEARCH_OPPONENT, me));
  else if (name == "nobody") looking(LookingOpponentSubPageType::ChooseSearch);
  else if (name == "late") looking(LookingOpponentSubPageType::TimeIsUp);
  else if (name == "left") looking(LookingOpponentSubPageType::CowardOpponent);
  else if (name == "asked") step(SubPageId::BattlePrePair, SampleBid(PRE_PAIRED, PairType::SEARCH_OPPONENT, me + 1));
  else if (name == "waiting") step(SubPageId::BattlePrePair, SampleBid(PRE_PAIRED, PairType::SEARCH_OPPONENT, me));
  else if (name == "pair") step(SubPageId::BattlePair, SampleBid(PAIRED, PairType::SEARCH_OPPONENT, me));
  else if (name == "rules") step(SubPageId::BattlesRules, {});
  else if (name == "invite") {
    // This page is opened with an empty parameter, so the bid is handed to the controller
    // beforehand.
    NeedController<BattleLobbyController>()->GetBidWebSocket(SampleBid(REQUESTED, PairType::FRIEND, me));
    step(SubPageId::BattleInvite, {});
  } else return false;
  return true;
}

const Preview::Known place("battles", [](const std::string& name) {
  // "battles/" has 8 characters, so "battles/won" becomes "won". A name without the prefix gives
  // false before the scene is touched. An unknown step is found out only inside the callback, so
  // it's logged and doesn't change what the handler returns.
  return name.starts_with("battles/") && InMainScene([step = name.substr(8)] {
           if (!Show(step)) MQLogger::LogError("there is no such step of a battle: " + step);
         });
});

}  // namespace
}  // namespace features::battles
