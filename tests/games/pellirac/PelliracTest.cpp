#include "support/DealtTable.h"

INSTANTIATE_TEST_SUITE_P(Pellirac, EverySlot, testing::Values("Pellirac"));
INSTANTIATE_TEST_SUITE_P(Pellirac, FeatureLeaving, testing::Values(Feature{"Pellirac", "free-spins", 16}),
                         NameOfFeature);

// Books bring free spins, and a symbol that covers its reels.
TEST(Pellirac, OpensItsBooks) {
  SlotTable table("Pellirac");
  table.casino->games->Force("pellirac", "three-free-spins");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(table.casino->finishes, 5);
  EXPECT_EQ(table.game->DataStorage().Win(), 124);
  EXPECT_FALSE(table.view->IsFreeSpins());
}

// The symbol of the free spins is the one that the casino names for them, whatever else their first spin has won with.
TEST(Pellirac, ShowsTheSymbolThatWillCoverReels) {
  DealtTable table("Pellirac");
  table.Deal(
      {{4,
        R"({"window": [9, 6, 7, 2, 8, 4, 10, 9, 6, 7, 8, 4, 10, 1, 9], "spec_exp_symb": 2, "cumul_win": "4.00", "fs_left": 1,
                      "special": [{"symb": 9, "fs_win": 1, "win": "2.00"}, {"symb": 4, "win": "2.00"}]})"},
       {40,
        R"({"window": [5, 2, 7, 2, 8, 3, 10, 5, 6, 7, 8, 4, 10, 2, 5], "spec_exp_symb": 2, "cumul_win": "44.00", "fs_left": 0,
                       "special": [{"symb": 2, "win": "40.00"}]})"}});
  ASSERT_TRUE(table.PlayUntil([&] { return table.view->IsFreeSpins(); }));
  Object* badge = table.game->Host()->Child("Features/FsCounter/Symbol/Picture");
  EXPECT_EQ(badge->Get<Image>()->GetPicture(), Picture::Find(table.view->Config()->GetIcon(2)->Icon));
  ASSERT_TRUE(table.Rest());
  EXPECT_EQ(table.game->DataStorage().Win(), 44);
}
