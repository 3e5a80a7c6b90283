#include "slots/kit/respins/RespinReels.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Cindrel, EverySlot, testing::Values("Cindrel", "Ossavel"));
INSTANTIATE_TEST_SUITE_P(Cindrel, FeatureLeaving,
                         testing::Values(Feature{"Cindrel", "respins", 24}, Feature{"Cindrel", "full-columns", 16}),
                         NameOfFeature);

// Wilds multiply, prizes fall and pay, and so do full columns.
TEST(Cindrel, PaysForWhatHasFallen) {
  SlotTable table("Cindrel");
  struct Plate : Component {
    Text* text = nullptr;
    Decimal most;
    void OnFrame() override {
      if (text->GetInParents<CanvasGroup>()->GetAlpha() > 0)
        most = std::max(most, Decimal::Parse(text->GetText()).value_or(0));
    }
  };
  auto* sum = table.game->Host()->Add<Plate>();
  sum->text = table.game->Host()->Child("Features/Sum/Amount")->Get<Text>();
  std::string shown;
  for (auto [answer, win] : {std::pair("wilds", 6.2), {"stacks", 2.4}, {"respins", 19.6}, {"full-columns", 16.0}}) {
    table.casino->games->Force("cindrel", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win)) << answer;
    shown += std::exchange(sum->most, 0).Text() + " ";
  }
  EXPECT_EQ(shown, "0 0 19.60 16 ") << "what lay on the board, full columns included";
}

// Prizes that come to rest where a tall wild stood show each on its own cell.
TEST(Cindrel, ShowsEachPrizeWhereAWildHasGone) {
  SlotTable table("Cindrel");
  table.casino->games->Force("cindrel", "wilds");
  ASSERT_TRUE(table.Round());
  std::vector<int> window(20, 13);
  for (int cell : {7, 12, 14, 17, 19}) window[cell] = 11;
  table.view->Board().ShowWindow(window, {});
  for (int cell = 0; cell < 20; ++cell) EXPECT_EQ(table.SymbolAt(cell), window[cell]) << cell;
}

// Who comes back finds no stack over the reels, and the cells of the board in their places.
TEST(Cindrel, LeavesNothingBehind) {
  SlotTable table("Cindrel");
  auto start = [&](const char* answer) {
    table.casino->games->Force("cindrel", answer);
    table.game->Play(1);
  };
  Object* stacks = table.game->Host()->Child("Reels/Stacks");
  start("stacks");
  for (int i = 0; i < 400 && !stacks->ChildCount(); ++i) table.world.Step(0.05f);
  ASSERT_GT(stacks->ChildCount(), 0);
  table.Leave();
  EXPECT_EQ(stacks->ChildCount(), 0);
  table.casino->games->Finish("cindrel", table.casino->player);

  auto* board = table.game->GetBelow<RespinReels>(Inactive::Include);
  auto places = [&] {
    std::vector<Vec2> all;
    for (int cell = 0; cell < board->ReelsCount(); ++cell)
      all.push_back(board->ReelAt(cell)->GetTwinSymbol(0)->Host()->Rect().position);
    return all;
  };
  std::vector<Vec2> before = places();
  table.Open();
  start("respins");
  for (int i = 0; i < 800 && places() == before; ++i) table.world.Step(0.05f);
  ASSERT_NE(places(), before);
  table.Leave();
  EXPECT_EQ(places(), before);
}
