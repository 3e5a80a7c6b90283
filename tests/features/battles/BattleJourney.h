#pragma once
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Format.h"
#include "engine/data/Assets.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "features/battles/BattleController.h"
#include "features/battles/BattleLobbyController.h"
#include "services/web/WebViewManager.h"
#include "shell/avatar/ProfileAvatarManager.h"
#include "standin/Visitor.h"
#include "support/Journey.h"

using namespace features::battles;

// A member against somebody of the house, who plays as the local casino's habits say (standin/features/battles.cpp).
// `BeginBattle` leads from the first scene into a battle; `Meet` chooses another opponent before that.
struct BattleJourney : Journey {
  BattleJourney() : Journey({.demo = false, .tokenLife = std::chrono::hours(1)}) { Meet("quick"); }

  // Chooses how the next opponent plays. He does so without pauses, and a step may last ten minutes, so that no machine
  // is too slow for it.
  void Meet(const char* habit) {
    const Json player = Json::Object({{"opponent", habit}, {"hurries", true}, {"stepTime", 600}});
    casino.Answer("GET /api/v2/server-configuration/current-time",
                  Json::Object({{"currentTime", "{{now}}"}, {"$set", player}}));
  }
  BattleController& Battle() const { return *Ref<BattleController>(GetController<BattleController>()); }
  SubPageId Step() const { return GetController<IPageNavigator>()->CurrentSubPageId(); }  // of the battle page
  size_t Count(const char* route) const { return casino.Seen(route).size(); }             // how many requests have come
  bool CanTap(const char* path) const {
    Object* button = At(path);
    return button && button->Get<Button>()->IsInteractable();
  }
  // A new account has no crystals, and each battle costs some.
  void GiveCrystals(Visitor& player) {
    const Json purse = Json::Object({{"CRYSTAL", Json::Object({{"own", 240}})}});
    casino.Answer("GET /api/v2/battles/reset_battle", Json::Object({{"$set", Json::Object({{"purse", purse}})}}));
    player.Get("/api/v2/battles/reset_battle");
  }
  // A sentence that names a sum, as far as that.
  static std::string BeforeSum(const char* term) { return Term(term).substr(0, Term(term).find('{')); }

  // Signs somebody else in, who gets crystals for battles.
  void SignIn(Visitor& phone, const char* name) {
    phone.Enter();
    phone.Post("/api/v2/login/sendCode", Json::Object({{"phone", name}}).Write());
    const auto tokens =
        phone.Post("/api/v2/login", Json::Object({{"phone", name}, {"code", casino.SentCode()}}).Write());
    phone.accessToken = tokens["accessToken"].Text();
    phone.refreshToken = tokens["refreshToken"].Text();
    GiveCrystals(phone);
  }
  std::string Points(const char* player) const { return Words(std::string("BattleHud/") + player + "/Score/Sum"); }

  // What the casino says of his present bid, over the line: his own, and with time enough.
  Json BidIs(const char* status, const char* pairType = "SEARCH_OPPONENT") const {
    return Json::Object({{"id", GetController<BattleLobbyController>()->Bid()->IdBid},
                         {"ownerUserId", CurrentPlayer()},
                         {"status", status},
                         {"pairType", pairType},
                         {"gameType", "BRELLOW"},
                         {"scoreStrategy", "WIN_SUM"},
                         {"expiredAt", "4000000000000"}});
  }
  void TellBid(const Json& bid) { casino.Tell("/ws", Json::Object({{"type", "BID_CHANGE"}, {"data", bid}}).Write()); }

  // From now on the casino offers battles in this game alone.
  void PlayIn(const char* game) {
    casino.Answer("GET /api/v2/bids/games",
                  Json::Object({{"enabledGames", Json::List({game})}, {"defaultGame", game}}));
  }
  // From the lobby to where a battle is set up.
  void OpenBattles() {
    ASSERT_TRUE(ArrivesInLobby());
    ASSERT_TRUE(Until([&] { return At("BattleTile/Hit") != nullptr; }));
    world->Run(1);
    OpenPage(PageId::BattleRoot);
    // A player who has no face yet chooses one first.
    ASSERT_TRUE(Until([&] { return At("BattlePage/Editor/Panel/Save") != nullptr; }));
    ASSERT_TRUE(Until([&] { return !GetController<ProfileAvatarManager>()->IsBusy(); }));
    Tap("BattlePage/Editor/Panel/Save");
    ASSERT_TRUE(Until([&] { return CanTap("Buttons/Opponent"); }));
    world->Run(1);
  }
  void BeginBattle() {
    OpenBattles();
    Tap("Buttons/Opponent", 0);
    ASSERT_TRUE(Until([&] { return Battle().IsRunning(); }));
    world->Run(0.5f);
  }
  // Like `BeginBattle`, but with a bet of more than 1, which is what he bets outside of battles.
  void BeginDearBattle() {
    OpenPage(PageId::BattleRoot);
    ASSERT_TRUE(Until([&] { return CanTap("Buttons/Opponent"); }));
    world->Run(1);
    for (int i = 0; i < 3; ++i) Tap("Bet/Plus", 0.3f);
    Tap("Buttons/Opponent", 0);
    ASSERT_TRUE(Until([&] { return Battle().IsRunning(); }));
    world->Run(0.5f);
    ASSERT_GT(Battle().Battle()->Bet, 1);
  }
  // A friend is invited to a battle in `game`, and the player opens Brellow meanwhile. Who follows the link that this
  // returns lets somebody of the house come in the friend's place.
  std::string InviteAndPlayMeanwhile(const char* game = "BRELLOW") {
    PlayIn(game);
    OpenBattles();
    Tap("Buttons/Friend");
    EXPECT_TRUE(Until([&] { return At("ByLink/Share") != nullptr; }));
    const std::string link = GetController<BattleLobbyController>()->Bid()->ShortUrl;
    OpenPage(GameOf("brellow").page);
    EXPECT_TRUE(Until([&] { return CanTap("HUD/Plate/Spin/Play"); }));
    world->Run(0.5f);
    return link.substr(link.find("/battle/")) + "/house";
  }
  // The battle begins while he types his card on his bank's page. He hears of it, and pays first.
  services::WebViewManager* BeginWhilePaying() {
    const std::string link = InviteAndPlayMeanwhile();
    OpenPage(PageId::Purchase);
    auto* bank = GetController<services::WebViewManager>();
    bank->OpenURLWebView(casino.BaseUrl() + "/bank");
    Visitor(casino).Get(link);
    EXPECT_TRUE(Hears(Term("Battles_Begun_text")));
    AnswerPopup("Close");
    return bank;
  }
  // The opponent's first spin wins respins, and lasts as long as any spin can.
  void BeginWithTheLongestReplay() {
    PlayIn("VESSOMAR");
    Json longest = (*ReadDataFile("games/vessomar/answers/grand.json"))[size_t(0)], output = longest["output"],
         before = output, respins = Json::List();
    for (Json one : output["respins"].Items()) {  // each prize comes with the last chance
      Json nothing = one;
      nothing.Set("window", before["window"]).Set("windowmisc", before["windowmisc"]);
      for (int left : {2, 1}) respins.Add(Json(nothing).Set("respins_left", left));
      respins.Add(before = one);
    }
    casino.Force("vessomar", "lose");
    casino.ForceAnswer("vessomar", longest.Set("output", output.Set("respins", respins)));
    BeginBattle();
    PlayOn([&] { return Count("POST /api/v2/*/finish") == 1 && !Battle().IsYourStep(); });
  }
  // The casino tells over the line of an opponent's spin: in the present battle, or in the one with this number. It may
  // leave out who has played.
  void TellStep(const char* type, bool isMyTurn, int step, long long sum, const char* output, int battle = 0,
                bool isNamed = true) {
    const BattleLoadData& now = *Battle().Battle();
    Json played = Json::Object({{"battleId", battle ? battle : now.Id},
                                {"stepNumber", step},
                                {"userId", !isNamed                        ? 0
                                           : now.UserId == CurrentPlayer() ? now.PairUserId
                                                                           : now.UserId},
                                {"score", 5},
                                {"cumScore", sum},
                                {"playType", "PLAY"},
                                {"playOutput", output}});
    Json data = Json::Object({{"myStep", isMyTurn}, {"opponentStep", played}});
    casino.Tell("/ws", Json::Object({{"type", type}, {"data", data}}).Write());
  }
  // After a battle that has cut short free spins in Brellow: the player is told of them, and they go on.
  void ExpectFreeSpinsToGoOn() {
    ASSERT_TRUE(Until([&] { return IsOver(); }));
    world->Run(1);
    Tap(At("BattleWon/Buttons/Ok") ? "BattleWon/Buttons/Ok" : "BattleLost/Buttons/Ok", 1);
    const std::string words = Format(Term("FreeSpinsWaitIn"), GameOf("brellow").Title(), "\n");
    ASSERT_TRUE(Hears(words.substr(0, words.find('\n'))));
    const size_t played = Count("POST /api/v2/brellow/play");
    AnswerPopup("Ok");
    EXPECT_TRUE(PageIs(GameOf("brellow").page));
    EXPECT_TRUE(Until([&] { return Count("POST /api/v2/brellow/play") > played; }));
  }
  bool IsOver() const { return At("BattleWon/Buttons/Ok") || At("BattleLost/Buttons/Ok"); }
  // Taps the play button of the battle whenever it can be tapped, until something has happened.
  void PlayOn(const std::function<bool()>& until) {
    ASSERT_TRUE(Until([&] {
      Object* play = At("BattleHud/Plate/Spin/Play");
      if (IsInReach(play) && !Popup()) Touch::Current().Tap(play);
      return until();
    }));
  }
};
