#include "slots/kit/wheels/WheelPrizes.h"
#include "support/SlotTable.h"
#include "support/Told.h"
#include "support/WheelAtRest.h"

INSTANTIATE_TEST_SUITE_P(Wellindra, EverySlot, testing::Values("Wellindra"));
INSTANTIATE_TEST_SUITE_P(Wellindra, FeatureLeaving, testing::Values(Feature{"Wellindra", "free-spins", 18}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Wellindra, FeatureAnswers,
                         testing::Values(Answers{"Wellindra",
                                                 {{"lose", "Stop Reset "},
                                                  {"line-win", "Stop ShowWinLines ShowResult Reset "},
                                                  {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Wellindra, ToldByAnswers,
    testing::Values(
        Told{
            "Wellindra",
            "ScattersOfALargeBet",
            R"([{"game_mode": "BG", "window": [9,1,2,3,9, 4,5,6,7,8, 9,1,2,3,4], "base_bet": 200, "special": {"symb": 9, "scatters_win": 250, "pos": [0,4,10]}, "cumul_win": 500}])",
            {.said = {"500"}, .unsaid = {"250"}}},
        Told{
            "Wellindra",
            "WheelWithoutMore",
            R"([{"game_mode": "BG", "window": [9,1,2,3,9, 4,5,6,7,8, 9,1,2,3,4], "bonus": true, "fs_left": 1}, {"game_mode": "FG", "window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7]}])",
            {.said = {"FREE SPINS"}}}),
    NameOfTold);

// The casino says what was won, not where it stands. What stands nowhere is written on a sector.
TEST(Wellindra, TurnsTheWheelToWhatWasWon) {
  SlotTable table("Wellindra");
  auto* wheel = table.view->GetBelow<shell::PrizeWheel>(Inactive::Include);
  std::string seen;
  wheel->Landed.Subscribe(&table.world, [&] { seen += TextAtTop(*wheel) + " "; });
  for (int spins : {12, 8, 77}) {
    Json answer = *Json::Parse(
        R"({"betAmount":1,"playPrize":0,"output":{"game_mode":"BG","window":[1,6,7,8,1,6,7,1,6,7,8,6,7,8,6],"bonus":true,"cumul_win":0}})");
    answer.At("output").Set("special",
                            Json::Object({{"symb", 1}, {"deg", 3}, {"fs_win", spins}, {"pos", std::vector{0, 4, 7}}}));
    table.casino->games->ForceAnswer("wellindra", answer);
    ASSERT_TRUE(table.Round()) << table.road;
  }
  EXPECT_EQ(seen, "12 8 77 ");
}
