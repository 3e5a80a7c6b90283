#include "slots/cascade/CascadeReel.h"
#include "support/DealtTable.h"

INSTANTIATE_TEST_SUITE_P(Orlavin, EverySlot, testing::Values("Orlavin"));
INSTANTIATE_TEST_SUITE_P(Orlavin, FeatureAnswers,
                         testing::Values(Answers{"Orlavin",
                                                 {{"two-wins", "Stop ShowResult Reset "},
                                                  {"chest-multiplier", "Stop ShowResult Reset "},
                                                  {"chest-spins", "Stop ShowResult PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(Orlavin, FeatureLeaving, testing::Values(Feature{"Orlavin", "chest-spins", 16}),
                         NameOfFeature);

// What has fallen out or won no longer shows behind what came for it.
TEST(Orlavin, ShowsOneSymbolInEachPlace) {
  SlotTable table("Orlavin");
  table.casino->games->Force("orlavin", "two-wins");
  ASSERT_TRUE(table.Round()) << table.road;
  for (auto* reel : table.view->Host()->GetAllBelow<slots::CascadeReel>()) {
    int shown = 0;
    for (int i = 0; i < reel->CellCount(); ++i) shown += reel->CellAt(i)->Group()->GetAlpha() > 0;
    EXPECT_EQ(shown, reel->RowCount());
  }
}

// A line shows whether or not anything falls after it. Spins that lie in the chest are no multiplier.
TEST(Orlavin, ShowsWhatEachRoundHasWon) {
  DealtTable table("Orlavin");
  const char* won =
      R"({"window": [1, 2, 3, 4, 5, 5, 5, 5, 4, 3, 6, 7, 8, 6, 7], "line_wins": [{"line": 1, "symb": 5, "deg": 3, "win": "0.76"}], "cumul_win": "0.76",
                        "chest_prize": "Mult"})";
  table.Deal({{0.76, won}});
  auto isLit = [&](int cell) {
    auto [reel, row] = table.view->Board().ReelAndRow(cell);
    return reel->GetTwinSymbol(row)->Group()->GetAlpha() > 0;
  };
  EXPECT_TRUE(table.PlayUntil([&] { return isLit(5) && isLit(6) && isLit(7) && !isLit(8); }));
  ASSERT_TRUE(table.Rest());
  EXPECT_EQ(table.game->DataStorage().Win(), Decimal(0.76));

  table.Deal(
      {{0,
        R"({"window": [1, 2, 3, 4, 5, 6, 7, 8, 4, 3, 6, 7, 8, 6, 7], "chest_prize": "Mult", "special": {"fs_win": 8}, "fs_left": 8, "cumul_win": 0})"}});
  std::set<std::string> said;
  table.PlayUntil([&] {
    for (Text* one : table.game->Host()->Child("Features")->GetAllBelow<Text>()) said.insert(one->GetText());
    return table.view->IsFreeSpins();
  });
  EXPECT_TRUE(said.contains("8"));
  EXPECT_FALSE(said.contains("x8"));
}

// A great win counts up once, in its big-win popup.
TEST(Orlavin, NeverTakesBackWhatWinSays) {
  SlotTable table("Orlavin");
  table.casino->games->Force("orlavin", "chest-multiplier");
  table.game->Play(1);
  Decimal most;
  for (int i = 0; i < 4'000 && !(i > 40 && table.canPlay); ++i) {
    table.world.Step(0.05f);
    const Decimal shown = Decimal::Parse(table.Shown()).value_or(0);
    ASSERT_GE(shown, most);
    most = shown;
  }
  EXPECT_EQ(most, Decimal(31.5));
}

// Whoever comes back finds the multiplier that his last round has left.
TEST(Orlavin, KeepsItsMultiplierForWhoComesBack) {
  SlotTable table("Orlavin");
  table.game->Recover(*Json::Parse(
      R"({"betAmount": 1, "playPrize": 0, "output": {"window": [1, 2, 3, 4, 5, 6, 7, 8, 4, 3, 6, 7, 8, 6, 7], "fs_left": 5, "persistent_mult": 3, "cumul_win": 0,
          "cascades_rounds": [{"window": [1, 2, 3, 4, 5, 6, 7, 8, 4, 3, 6, 7, 8, 6, 7], "persistent_mult": 4}]}})"));
  std::string counter;
  for (Text* one : table.game->GetAllBelow<Text>())
    if (one->GetText().starts_with("x")) counter = one->GetText();
  EXPECT_EQ(counter, "x4");
}
