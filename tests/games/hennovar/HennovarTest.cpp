#include "slots/reels/FlexReelsSpinner.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Hennovar, EverySlot, testing::Values("Hennovar"));
INSTANTIATE_TEST_SUITE_P(Hennovar, FeatureLeaving,
                         testing::Values(Feature{"Hennovar", "respins", 30}, Feature{"Hennovar", "wilds", 8}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Hennovar, FeatureAnswers,
                         testing::Values(Answers{"Hennovar", {{"wilds", "Stop ShowWinLines ShowResult Reset "}}}));
INSTANTIATE_TEST_SUITE_P(
    Hennovar, ToldByAnswers,
    testing::Values(
        Told{
            "Hennovar",
            "HatBehindALine",
            R"([{"base_reels": "Wild_Mult_Reels", "window": [5,5,5,1,2, 3,4,6,7,8, 1,2,6,3,4, 6,7,1,2,3], "windowmisc": ["-1","-1","-1","Multiplier|3","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1"],
  "line_wins": [{"symb": 5, "pos": [0,1,2,3,4], "deg": 3, "win": 1.2}], "spin_line_win": 1.2, "cumul_win": 1.2}])",
            {.said = {"1.20"}, .unsaid = {"0.40"}}},
        Told{"Hennovar",
             "HalfAHat",
             R"([{"base_reels": "Prize_Only_Reels", "sum_credits": 15, "cumul_win": 15,
  "window": [11,12,11,12,12, 12,12,45,12,12, 12,12,-1,12,12, 12,12,12,12,12], "respin_special": {"respins_triggered": 3, "pos": [0,2,7]},
  "windowmisc": ["Credits|4","-1","Credits|2","-1","-1","-1","-1","Multiplier|2.5","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1"],
  "respins": [{"respin_left": 0, "windowmisc": ["Credits|4","-1","Credits|2","-1","-1","-1","-1","Multiplier|2.5","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1","-1"]}]}])",
             {.said = {"10"}, .counts = {15}}},
        Told{"Hennovar",
             "BelowTheCabinet",
             R"([{"base_reels": "Prize_Only_Reels", "sum_credits": 9, "cumul_win": 9,
  "window": [11,12,12,12,12, 12,12,11,12,12, 12,12,11,12,12, 12,12,-1,12,12], "respin_special": {"respins_triggered": 3, "pos": [0,7,12]},
  "windowmisc": ["Credits|1","-1","-1","-1","-1","-1","-1","Credits|3","-1","-1","-1","-1","Credits|5","-1","-1","-1","-1","-1","-1","-1"],
  "respins": [{"respin_left": 0, "windowmisc": ["Credits|1","-1","-1","-1","-1","-1","-1","Credits|3","-1","-1","-1","-1","Credits|5","-1","-1","-1","-1","-1","-1","-1"]}]}])",
             {.counts = {9}}}),
    NameOfTold);

// The cabinet turns on while all reels stand, also when the player is in a hurry or the casino refuses; and a hat in it
// multiplies what the cards are worth.
TEST(Hennovar, TheCabinetOpensLast) {
  SlotTable table("Hennovar");
  auto& spinner = dynamic_cast<FlexReelsSpinner&>(*table.view->ReelsSpinner());
  for (bool isHasty : {false, true}) {
    table.casino->games->Force("hennovar", "respins");
    table.game->Play(1);
    table.world.Run(0.6f, 0.05f);
    if (isHasty) table.game->Stop();
    for (int i = 0; i < 400 && spinner.SpinningReels(); ++i) table.world.Step(0.02f);
    EXPECT_NE(spinner.Giant()->State(), ReelState::Stop);
    ASSERT_TRUE(table.Rest()) << table.road;
    EXPECT_EQ(spinner.Giant()->State(), ReelState::Stop);
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(21.9));
  }
  table.casino->refuses = true;
  table.game->Play(1);
  table.Refuse();
  ASSERT_TRUE(table.Rest());
  table.world.Run(1, 0.05f);
  EXPECT_EQ(spinner.Giant()->State(), ReelState::Stop);
}

// With nothing in the cabinet as respins begin each of its cells may bring a prize, and each one counts.
TEST(Hennovar, CountsWhatLandsBehindItsCabinet) {
  SlotTable table("Hennovar");
  auto board = [](std::map<int, std::string> prizes) {
    Json texts = Json::List();
    for (int cell = 0; cell < 20; ++cell) texts.Add(prizes.contains(cell) ? "Credits|" + prizes[cell] : "-1");
    return texts;
  };
  Json output = *Json::Parse(
      R"({"window":[11,11,12,11,11,11,11,12,12,12,12,12,-1,12,12,12,12,12,12,12],"line_wins":[],"cumul_win":15,"base_reels":"Prize_Only_Reels","sum_credits":15,
    "respin_special":{"respins_triggered":3,"pos":[0,1,3,4,5,6]}})");
  std::map<int, std::string> prizes = {{0, "1"}, {1, "1"}, {3, "1"}, {4, "1"}, {5, "1"}, {6, "1"}};
  output.Set("windowmisc", board(prizes));
  prizes.merge(std::map<int, std::string>{{7, "2"}, {12, "3"}, {17, "4"}});
  Json respins = Json::List();
  respins.Add(Json::Object({{"windowmisc", board(prizes)}, {"respin_left", 0}}));
  output.Set("respins", std::move(respins));
  table.casino->games->ForceAnswer("hennovar",
                                   Json::Object({{"betAmount", 1}, {"playPrize", 15}, {"output", std::move(output)}}));
  EXPECT_EQ(table.CountRound(), (std::vector<double>{1, 2, 3, 4, 5, 6, 8, 11, 15}));
}
