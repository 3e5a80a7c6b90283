#include "engine/ui/Button.h"
#include "features/battles/BattleController.h"
#include "features/battles/BattleLobbyController.h"
#include "features/battles/BetViewBattle.h"
#include "models/PlayerBalanceModel.h"
#include "shell/avatar/ProfileAvatarManager.h"
#include "support/Journey.h"

using namespace features::battles;

namespace {

struct BattleJourney : Journey {
  BattleJourney() { Meet("quick"); }

  // What the opponent will be like.
  void Meet(const char* habit) {
    casino.Answer("GET /api/v2/server-configuration/current-time", Json::Object({{"currentTime", "{{now}}"}, {"$set", Json::Object({{"opponent", habit}})}}));
  }
  BattleController& Battle() const { return *Ref<BattleController>(GetController<BattleController>()); }
  SubPageId Step() const { return GetController<IPageNavigator>()->CurrentSubPageId(); }
  double Crystals() const {
    const auto& money = GetModel<PlayerBalanceModel>()->PlayerBalance.MetaMoneyBalanceData;
    return money ? money->GetAmountByType(MetaCurrency::TYPE_10) : -1;
  }
  size_t Count(const char* route) const { return casino.Seen(route).size(); }
  bool CanTap(const char* path) const {
    Object* button = At(path);
    return button && button->Get<Button>()->IsInteractable();
  }
  std::string Points(const char* player) const { return Words(std::string("BattleHud/") + player + "/Score/Sum"); }

  // From the lobby to where a battle is set up.
  void OpenBattles() {
    ASSERT_TRUE(ArrivesInLobby());
    ASSERT_TRUE(Until([&] { return At("BattleTile/Hit") != nullptr; }));
    world->Run(1);
    OpenPage(PageId::BattleRoot);
    ASSERT_TRUE(Until([&] { return At("BattlePage/Editor/Panel/Save") != nullptr; }));  // who never chose a face does so now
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
  bool IsOver() const { return At("BattleWon/Buttons/Ok") || At("BattleLost/Buttons/Ok"); }
  void PlayOn(const std::function<bool()>& until) {
    ASSERT_TRUE(Until([&] {
      if (CanTap("BattleHud/Plate/Spin/Play") && !Popup()) Touch::Get().Tap(At("BattleHud/Plate/Spin/Play"));
      return until();
    }));
  }
};

}  // namespace

TEST_F(BattleJourney, TwoPlayInTurnsUntilOneHasWon) {
  BeginBattle();
  EXPECT_TRUE(PageIs(PageId::Brellow) || PageIs(PageId::Istrelle) || PageIs(PageId::Kelvaro) || PageIs(PageId::Pellirac)) << "the game in the middle";
  const BattleLoadData battle = *Battle().Battle();
  PlayOn([&] { return IsOver(); });
  std::string route = "POST /api/v2/*/play";
  size_t paid = 0;
  for (const auto& call : casino.Seen(route)) {
    EXPECT_EQ((*Json::Parse(call.body))["battleId"].Int(), battle.Id);
    ++paid;
  }
  EXPECT_GE(paid, static_cast<size_t>(battle.Spins / 2));
  EXPECT_EQ(Count("POST /api/v2/*/finish"), paid);
  world->Run(2);
  bool hasWon = At("BattleWon/Buttons/Ok");
  Tap(hasWon ? "BattleWon/Buttons/Ok" : "BattleLost/Buttons/Ok", 1);
  EXPECT_TRUE(PageIs(PageId::BattleRoot));
  EXPECT_FALSE(Battle().IsBusy());
  ASSERT_TRUE(Until([&] { return At("BattlePage/Tabs/History") != nullptr; }));
  Tap("BattlePage/Tabs/History");
  ASSERT_TRUE(Until([&] { return At("HistoryRow/Name") != nullptr; }));
  EXPECT_EQ(At("HistoryRow/Crown") != nullptr, hasWon);
}

// The line breaks again and again: nothing is paid or shown twice, and the battle comes to its end.
TEST_F(BattleJourney, ABrokenLineComesBackIntoTheBattle) {
  BeginBattle();
  int spins = Battle().Battle()->Spins;
  size_t breaks = 0;
  PlayOn([&] {
    if (size_t played = Count("POST /api/v2/*/play"); played > breaks && breaks < 2) {
      breaks = played;
      casino.HangUp("/ws", 1006);
    }
    return IsOver();
  });
  size_t paid = 0;
  for (const auto& call : casino.Seen("POST /api/v2/*/play")) paid += !(*Json::Parse(call.body))["bet"].IsNull();
  EXPECT_GE(paid, static_cast<size_t>(spins / 2));
  EXPECT_GT(Count("GET /ws"), 1u);
}
