#include <tuple>

#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Vessomar, EverySlot, testing::Values("Vessomar"));
INSTANTIATE_TEST_SUITE_P(Vessomar, FeatureLeaving,
                         testing::Values(Feature{"Vessomar", "respins", 24}, Feature{"Vessomar", "free-spins", 16}),
                         NameOfFeature);

// Its features come in their order, and all that they pay is in the win in the end. The grand prize may come with a
// place.
TEST(Vessomar, WalksThroughItsFeatures) {
  SlotTable table("Vessomar");
  int grands = 0;
  for (auto& popup : table.waiting) popup->ActiveStateChanged.Subscribe(&table.world, [&](bool on) { grands += on; });
  table.casino->change = [](Json& output) {
    if (output.Has("show_prize_pay"))
      for (Json& paid : output.At("show_prize_pay").Items())
        if (paid["prize"].Text() == "Grand") paid.Set("pos", 0);
  };
  for (auto [answer, win, rounds] : {std::tuple("respins", 41.6, 1), {"grand", 1127.8, 1}, {"free-spins", 647.2, 7}}) {
    int finishes = table.casino->finishes;
    table.casino->games->Force("vessomar", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_TRUE(table.road.starts_with("Play ReceiveData ShowStopAnimation Anticipate Stop PlayBonusGame Reset "))
        << answer << ": " << table.road;
    EXPECT_EQ(table.casino->finishes, finishes + rounds) << answer;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win)) << answer;
  }
  EXPECT_EQ(grands, 1);
}

// "Grand" alone says that a full board has won it: it is worth what the prizes leave, though no list names it.
TEST(Vessomar, TellsTheGrandPrizeOfAFullBoard) {
  SlotTable table("Vessomar");
  Json pays = Json::List();
  const Json usual = *Json::Parse(Changed("vessomar/grand", 0));
  for (const Json& paid : usual["output"]["show_prize_pay"].Items())
    if (paid["prize"].Text() != "Grand") pays.Add(paid);
  const auto& seen = Witness::Of(table, Changed("vessomar/grand", Decimal(327.8),
                                                Json::Object({{"Grand", "200.00"}, {"show_prize_pay", pays}}).Write()));
  EXPECT_TRUE(seen.Reads("200")) << testing::PrintToString(seen.texts);
  EXPECT_TRUE(seen.Won(Decimal(127.8)));
  EXPECT_EQ(seen.wins.back(), Decimal(327.8));
}

// A later free spin may draw another symbol, and brings no more spins than it says.
TEST(Vessomar, FollowsWhatEachFreeSpinSays) {
  SlotTable table("Vessomar");
  auto spin = [](int left, const char* more) {
    return *Json::Parse(
        R"({"betAmount": 1, "output": {"game_mode": "BG", "window": [12,7,8,9,10,3,6,12,8,9,10,4,6,2,12], "line_wins": [], "cumul_win": 0, "fs_left": )" +
        std::to_string(left) + more + "}}");
  };
  table.casino->games->ForceAnswer(
      "vessomar", *Json::Parse(Changed("vessomar/free-spins", 0, R"({"fs_left": 2, "fs_expanding_symbol": 4})")));
  table.casino->games->ForceAnswer(
      "vessomar",
      spin(
          1,
          R"(, "fs_expanding_symbol": 3, "special": [{"symb": 12, "deg": 3, "pos": [0, 7, 14], "fs_win": 10, "fs_triggered": 0, "fs_retriggered": 5}])"));
  table.casino->games->ForceAnswer(
      "vessomar",
      spin(
          0,
          R"(, "fs_expanding_symbol": 3, "special": [{"symb": 12, "fs_win": 10, "fs_triggered": 0, "fs_retriggered": 0}])"));
  Witness::OfNext(table);
  const auto* badge = table.game->Host()->Child("Features/FsCounter/Symbol/Picture")->Get<Image>();
  EXPECT_TRUE(badge->GetPicture()->Name().ends_with("high2")) << badge->GetPicture()->Name();
  EXPECT_EQ(table.game->Host()->Child("Popups/FsExtra/Window/Number")->Get<Text>()->GetText(), "5");
}
