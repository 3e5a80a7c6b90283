#include "services/text/MoneyText.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Zoravel, EverySlot, testing::Values("Zoravel"));
INSTANTIATE_TEST_SUITE_P(Zoravel, FeatureLeaving,
                         testing::Values(Feature{"Zoravel", "raid", 40}, Feature{"Zoravel", "short-raid", 24}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Zoravel, FeatureAnswers,
                         testing::Values(Answers{
                             "Zoravel",
                             {{"lose", "Stop Reset "},
                              {"two-coins", "Anticipate Stop Reset "},
                              {"raid", "Anticipate Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"short-raid", "Anticipate Stop PlayBonusGame Reset "}}}));

// The sack says what the casino says, whatever has happened to it; and what can't be read never holds a round.
TEST(Zoravel, FillsItsSack) {
  SlotTable table("Zoravel");
  auto* sack = table.view->Host()->Child("Loot/Counter/Amount")->Get<Text>();
  std::vector<std::string> shown, told;
  table.view->AllReelsAreStarted.Subscribe(&table.world, [&] {
    LineOutputPtr last = table.view->Output();
    if (!table.view->IsFreeSpins() || !last) return;
    shown.push_back(sack->GetText());
    told.push_back(services::MoneyText(
        engine::ReadValue<engine::Decimal>(table.view->DataStorage()->PlayResponse()->Output["credits"])));
  });
  table.casino->games->Force("zoravel", "raid");
  ASSERT_TRUE(table.Round()) << table.road;
  ASSERT_GT(shown.size(), 3u);
  told.pop_back();
  shown.erase(shown.begin());  // what one spin tells stands there when the next begins
  EXPECT_EQ(shown, told);

  for (const char* odd : {R"({"activator": "sing", "credits": "3.00"})", R"({"activator": "collect"})",
                          R"({"activator": "reset", "credits": "3.00", "windowmisc": []})"}) {
    Json output = *Json::Parse(odd);
    output.Set("game_mode", "BG")
        .Set("window", std::vector<int>{1, 2, 3, 4, 5, 5, 6, 7, 8, 9, 1, 2, 3, 4, 11})
        .Set("cumul_win", "0.00")
        .Set("fs_left", 0);
    table.casino->games->ForceAnswer(
        "zoravel", Json::Object({{"betAmount", 1}, {"playPrize", 0}, {"textGame", false}, {"output", output}}));
    EXPECT_TRUE(table.Round()) << odd;
  }
}
