#include "support/SlotTable.h"

// What each feature of these games shows: the road of its first spin, and in the end the win and the window of the last.
TEST(FeatureAnswers, EndWithWhatTheyTell) {
  const std::string spin = "Play ReceiveData ShowStopAnimation ";
  const struct {
    const char* game;
    std::vector<std::pair<const char*, std::string>> answers;
  } games[] = {
      {"Lunvarro", {{"lose", "Stop Reset "}, {"cascades", "Stop ShowResult Reset "}, {"multipliers", "Stop ShowResult Reset "}, {"bomb", "Stop ShowResult Reset "}, {"picks", "Stop ShowResult PlayBonusGame Reset "}}},
      {"Galvessin", {{"multiplier-without-win", "Stop Reset "}, {"many-multipliers", "Stop ShowResult Reset "}, {"scatters-with-refill", "Stop ShowResult Reset "}, {"free-spins", "Stop ShowResult PlayBonusGame Reset "}}},
      {"Orlavin", {{"two-wins", "Stop ShowResult Reset "}, {"chest-multiplier", "Stop ShowResult Reset "}, {"chest-spins", "Stop ShowResult PlayBonusGame Reset "}}},
      {"Gorvessa", {{"moon-beside", "Anticipate ReturnToStopAnimation Stop ShowWinLines ShowResult Reset "}, {"balls", "Stop ShowWinLines ShowResult Reset "}, {"two-flasks", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "}}},
      {"Dunmarrow", {{"ice", "Stop ShowWinLines ShowResult Reset "}, {"nature", "Stop ShowWinLines ShowResult Reset "}, {"fire", "Stop ShowWinLines ShowResult Reset "}, {"free-spins", "Anticipate Stop PlayBonusGame Reset "}}},
  };
  for (const auto& [name, answers] : games) {
    SlotTable table(name);
    for (const auto& [answer, road] : answers) {
      SCOPED_TRACE(std::string(name) + "/" + answer);
      table.casino->games->Force(table.casino->game, answer);
      ASSERT_TRUE(table.Round()) << table.road;
      EXPECT_EQ(table.road.substr(0, table.road.find("Reset ") + 6), spin + road);
      LineOutputPtr last = table.view->Output();
      EXPECT_EQ(last->FsLeft, 0);
      EXPECT_NEAR(table.game->DataStorage().Win(), last->CumulWin, 0.001);
      int reels = table.view->Config()->reelsAmount;
      for (int cell = 0; cell < static_cast<int>(last->LastWindow().size()); ++cell)
        EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(cell % reels)->GetSymbolInfo(cell / reels)->Id, last->LastWindow()[static_cast<size_t>(cell)]) << cell;
    }
  }
}
