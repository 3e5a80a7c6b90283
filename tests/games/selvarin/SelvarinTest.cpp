#include "slots/kit/cells/ReelOverlay.h"
#include "slots/kit/respins/RespinReels.h"
#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Selvarin, EverySlot, testing::Values("Selvarin"));
INSTANTIATE_TEST_SUITE_P(Selvarin, FeatureLeaving,
                         testing::Values(Feature{"Selvarin", "respins", 50}, Feature{"Selvarin", "super-respins", 40},
                                         Feature{"Selvarin", "jackpot", 24}, Feature{"Selvarin", "free-respins", 60},
                                         Feature{"Selvarin", "super-free-spins", 40}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Selvarin, FeatureAnswers,
                         testing::Values(Answers{
                             "Selvarin",
                             {{"lose", "Stop Reset "},
                              {"respins", "Anticipate Stop PlayBonusGame Reset "},
                              {"super-respins", "Anticipate Stop PlayBonusGame Reset "},
                              {"grand", "Anticipate Stop PlayBonusGame Reset "},
                              {"jackpot", "Anticipate Stop PlayBonusGame Reset "},
                              {"super-jackpot", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"more", "Anticipate Stop PlayBonusGame Reset "},
                              {"free-respins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"super-free-spins", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}}));

// In super free spins the mother stands over the fourth reel while it turns, and also for who comes back into them.
TEST(Selvarin, HerReelIsNeverWithoutHer) {
  SlotTable table("Selvarin");
  auto* stays = table.view->GetBelow<ReelOverlay>();
  auto isThere = [&] { return stays->All().size() == 1 && stays->All()[0].place == ReelOverlay::Place{3}; };
  table.casino->games->Force("selvarin", "super-free-spins");
  table.game->Play(1);
  for (int i = 0; i < 2'000 && !isThere(); ++i) table.world.Step(0.05f);
  ASSERT_TRUE(isThere());
  EXPECT_EQ(table.view->ReelsSpinner()->State(), ReelState::Spin);
  table.Leave();
  EXPECT_FALSE(isThere());
  Json left = table.casino->games->Recover("selvarin", table.casino->player);
  table.casino->games->Finish("selvarin", table.casino->player);
  table.Open();
  table.game->Recover(left);
  table.world.Step(0.05f);
  EXPECT_TRUE(isThere());
  ASSERT_TRUE(table.Rest());
  EXPECT_FALSE(isThere());
}

// The volcanoes may say nothing of it: each free spin says of which kind it is. From the first super one on she stays.
TEST(Selvarin, FreeSpinsAreWhatTheySay) {
  SlotTable table("Selvarin");
  auto* stays = table.view->GetBelow<ReelOverlay>();
  table.casino->games->ForceAnswer(
      "selvarin", *Json::Parse(Changed("selvarin/free-spins", 0, R"({"fs_left": 2, "line_wins": []})")));
  for (int left : {1, 0})
    table.casino->games->ForceAnswer(
        "selvarin",
        *Json::Parse(
            R"({"betAmount": 1, "output": {"game_mode": "Nudge SFG", "line_wins": [], "cumul_win": 0, "window": [6,7,5,0,7,8,3,8,0,1,4,8,2,0,5], "fs_left": )" +
            std::to_string(left) + "}}"));
  std::set<std::string> kinds;
  bool hasStayed = false;
  table.game->Play(1);
  for (int i = 0; i < 4'000 && !(table.canPlay && !table.game->IsBusy()); ++i) {
    table.world.Step(0.05f);
    if (table.view->FreeSpinKindNow()) kinds.insert(*table.view->FreeSpinKindNow());
    hasStayed |= !stays->All().empty();
  }
  EXPECT_EQ(kinds, (std::set<std::string>{"Nudge FG", "Nudge SFG"}));
  EXPECT_TRUE(hasStayed);
}

// A jackpot's egg shines with as many stars as its picture has, however often it was raised.
TEST(Selvarin, AnEggHasNoMoreStarsThanItsJackpot) {
  SlotTable table("Selvarin");
  std::string answer = (*ReadDataFile("games/selvarin/answers/respins.json"))[size_t(0)].Write();
  for (size_t at; (at = answer.find("Minor|1")) != answer.npos;) answer.replace(at, 7, "Major|7");
  table.casino->games->ForceAnswer("selvarin", *Json::Parse(answer));
  std::set<std::string> eggs;
  table.game->Play(1);
  for (int i = 0; i < 4'000 && !(table.canPlay && !table.game->IsBusy()); ++i) {
    table.world.Step(0.05f);
    auto* egg = table.view->GetBelow<RespinReels>(Inactive::Include)->ReelAt(5)->GetSymbolOnReel(0);
    if (egg && egg->SymbolIconWithMeta()) eggs.insert(egg->SymbolIconWithMeta()->SlotMeta);
  }
  EXPECT_TRUE(eggs.contains("MAJOR*|4")) << testing::PrintToString(eggs);
}
