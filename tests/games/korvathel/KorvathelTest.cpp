#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Korvathel, EverySlot, testing::Values("Korvathel"));

// Whoever is asked about a win finds in the log what the player saw of it. It adds up to what the casino said.
TEST(Korvathel, KeepsAccountOfEachWin) {
  SlotTable table("Korvathel");
  int right = 0, wrong = 0;
  int listener = ListenToLog([&](const LogLine& line) {
    right += line.text.find("  OK match") != std::string::npos;
    wrong += line.text.find("  SYNC") != std::string::npos;
  });
  for (auto [answer, spins] : {std::pair("lose", 1), {"line-win", 1}, {"free-spins", 21}}) {
    right = wrong = 0;
    table.casino->games->Force("korvathel", answer);
    EXPECT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(right, spins) << answer;
    EXPECT_EQ(wrong, 0) << answer;
  }
  StopListeningToLog(listener);
}
