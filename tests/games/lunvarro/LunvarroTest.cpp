#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Lunvarro, EverySlot, testing::Values("Lunvarro"));
INSTANTIATE_TEST_SUITE_P(Lunvarro, FeatureAnswers,
                         testing::Values(Answers{"Lunvarro",
                                                 {{"lose", "Stop Reset "},
                                                  {"cascades", "Stop ShowResult Reset "},
                                                  {"multipliers", "Stop ShowResult Reset "},
                                                  {"bomb", "Stop ShowResult Reset "},
                                                  {"picks", "Stop ShowResult PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(Lunvarro, FeatureLeaving,
                         testing::Values(Feature{"Lunvarro", "picks", 16}, Feature{"Lunvarro", "multipliers", 12}),
                         NameOfFeature);

// The machine that the player taps holds what the casino gives, wherever it stands. A second tap opens no other.
TEST(Lunvarro, OpensTheMachineThatIsTapped) {
  for (int tapped : {0, 1, 2}) {
    SlotTable table("Lunvarro");
    table.casino->games->Force("lunvarro", "picks");
    table.game->Play(1);
    Object* picks = table.game->Host()->Child("Picks");
    auto machine = [=](int at) { return picks->Child(std::to_string(at)); };
    table.Tap(machine(tapped));
    Touch::Current().Tap(machine((tapped + 1) % 3));
    table.world.Run(3.5f, 0.05f);
    const Json& answer = table.game->DataStorage().PlayResponse()->Output;
    std::string shown;
    for (int at = 0; at < 3; ++at)
      if (at != tapped) shown += machine(at)->Child("Result/Number")->Get<Text>()->GetText() + " ";
    EXPECT_EQ(machine(tapped)->Child("Result/Number")->Get<Text>()->GetText(), answer["win_scatter_picks"][0].Text());
    EXPECT_EQ(shown, answer["show_scatter_picks"][0].Text() + " " + answer["show_scatter_picks"][1].Text() + " ");
  }
}

// Whoever plays in the player's place is asked for each coin.
TEST(Lunvarro, AsksForEachCoin) {
  SlotTable table("Lunvarro");
  auto* machines = table.game->GetBelow<IPickGameImplementing>(Inactive::Include);
  int asked = 0;
  machines->Activated.Subscribe(&table.world, [&](IPickGameImplementing* picks) {
    EXPECT_EQ(picks->ItemsCount(), 3 - asked++);
    picks->PickItem(picks->ItemsCount() - 1);
  });
  table.casino->games->Force("lunvarro", "two-picks");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(asked, 2);
}
