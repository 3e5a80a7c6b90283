#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Yorvalin, EverySlot, testing::Values("Yorvalin", "Nessarin"));
INSTANTIATE_TEST_SUITE_P(Yorvalin, FeatureLeaving, testing::Values(Feature{"Yorvalin", "all-stars", 16}),
                         NameOfFeature);

// A star fills its reel, which stays while the others turn again, until no new star comes.
TEST(Yorvalin, TurnsAgainBesideItsStars) {
  SlotTable table("Yorvalin");
  const struct {
    const char* answer;
    std::vector<int> turns;  // how often each reel stops
    std::string road;
  } cases[] = {{"star", {2, 1, 2, 2, 2}, "Stop PlayBonusGame Reset "},
               {"two-stars", {3, 1, 2, 3, 3}, "Stop PlayBonusGame Reset "},
               {"from-the-right", {1, 1, 1, 1, 1}, "Stop ShowWinLines ShowResult Reset "},
               {"all-stars", {4, 3, 1, 2, 4}, "Stop ShowWinLines ShowResult PlayBonusGame Reset "}};
  std::vector<int> turns(5);
  table.view->ReelsSpinner()->ReelStopped.Subscribe(&table.world, [&](int reel) { ++turns[reel]; });
  for (const auto& one : cases) {
    std::ranges::fill(turns, 0);
    table.casino->games->Force("yorvalin", one.answer);
    ASSERT_TRUE(table.Round()) << one.answer << ": " << table.road;
    EXPECT_EQ(turns, one.turns) << one.answer;
    EXPECT_EQ(table.road, "Play ReceiveData ShowStopAnimation " + one.road) << one.answer;
    const auto& answer = *table.game->DataStorage().PlayResponse();
    EXPECT_EQ(table.game->DataStorage().Win(), answer.PlayPrize) << one.answer;
    const Json& last = answer.Output.Has("respins") ? answer.Output["respins"].Items().back() : answer.Output;
    for (int cell = 0; cell < 15; ++cell)
      EXPECT_EQ(table.SymbolAt(cell), last["window"][cell].Int()) << one.answer << " " << cell;
  }
}

// What a respin has won lights its own cells, though the spin before it has won with another symbol on the same line.
TEST(Yorvalin, LightsWhatARespinHasWon) {
  SlotTable table("Yorvalin");
  table.casino->change = [](Json& output) {
    output.Set("line_wins", *Json::Parse(R"([{"symb":4,"line":1,"deg":3,"win":"0.10"}])"));
    output.At("respins").Items().front().Set("line_wins",
                                             *Json::Parse(R"([{"symb":3,"line":1,"deg":3,"win":"0.80"}])"));
  };
  table.casino->games->Force("yorvalin", "two-stars");
  int shone = 0;
  table.view->LinesShine.Subscribe(&table.world, [&] { ++shone; });
  table.game->Play(1);
  for (int i = 0; i < 4'000 && shone < 2; ++i) table.world.Step(0.05f);
  ASSERT_EQ(shone, 2);
  for (int row = 0; row < 3; ++row)
    EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(0)->GetTwinSymbol(row)->Group()->GetAlpha(), row == 1) << row;
}
