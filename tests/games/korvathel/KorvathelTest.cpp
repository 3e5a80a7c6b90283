#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Korvathel, EverySlot, testing::Values("Korvathel"));

// Whoever is asked about a win finds in the log what the player saw of it. It adds up to what the casino said.
TEST(Korvathel, KeepsAccountOfEachWin) {
  SlotTable table("Korvathel");
  std::string checked;
  int listener = ListenToLog([&](const LogLine& line) {
    if (line.text.find("  OK match") != std::string::npos) checked += "ok ";
    if (line.text.find("  SYNC") != std::string::npos) checked += "differs ";
  });
  for (auto [answer, all] : {std::pair("lose", "ok "), {"line-win", "ok "}, {"free-spins", "ok ok ok ok ok ok ok ok ok ok ok "}}) {
    checked.clear();
    table.casino->games->Force("korvathel", answer);
    EXPECT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(checked, all) << answer;
  }
  StopListeningToLog(listener);
}
