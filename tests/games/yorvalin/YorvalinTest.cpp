#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Yorvalin, EverySlot, testing::Values("Yorvalin", "Nessarin"));

// A star fills its reel, which stays while the others turn again, until no new star comes; also when no reel is left.
TEST(Yorvalin, TurnsAgainBesideItsStars) {
  SlotTable table("Yorvalin");
  const struct {
    const char* answer;
    std::vector<int> turns;  // how often each reel stops
    std::string road;
  } cases[] = {{"star", {2, 1, 2, 2, 2}, "Stop PlayBonusGame Reset "},
               {"two-stars", {3, 1, 2, 3, 3}, "Stop PlayBonusGame Reset "},
               {"from-the-right", {1, 1, 1, 1, 1}, "Stop ShowWinLines ShowResult Reset "},
               {"all-stars", {2, 1, 1, 1, 2}, "Stop ShowWinLines ShowResult PlayBonusGame Reset "}};
  std::vector<int> turns(5);
  table.view->ReelsSpinner()->ReelStopped.Subscribe(&table.world,
                                                    [&](int reel) { ++turns[static_cast<size_t>(reel)]; });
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
      EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(cell % 5)->GetSymbolInfo(cell / 5)->Id, last["window"][cell].Int())
          << one.answer << " " << cell;
  }
}
