#include "games/korvathel/Effects.h"
#include "games/korvathel/Korvathel.h"
#include "slots/reels/ReelFlex.h"
#include "support/DealtTable.h"
#include "support/LogEar.h"
#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Korvathel, EverySlot, testing::Values("Korvathel"));
INSTANTIATE_TEST_SUITE_P(Korvathel, FeatureLeaving, testing::Values(Feature{"Korvathel", "free-spins", 24}),
                         NameOfFeature);

// Whoever is asked about a win finds in the log what the player saw of it. It adds up to what the casino said.
TEST(Korvathel, KeepsAccountOfEachWin) {
  SlotTable table("Korvathel");
  int right = 0, wrong = 0, resets = 0;
  LogEar ear([&](const std::string& line) {
    right += line.find("  OK match") != std::string::npos;
    wrong += line.find("  SYNC") != std::string::npos;
    resets += line.find("SET 0  [paid_spin_reset]") != std::string::npos;
  });
  // Respins have played already: some answers count them in their sum, others don't.
  struct Case {
    const char* answer;
    int spins;
    std::optional<double> win;
  };
  for (auto [answer, spins, win] : {Case{"lose", 1, 0},
                                    {"line-win", 1, 11.2},
                                    {"classic-respins", 1, 23.2},
                                    {"top-prize-respins", 1, 60},
                                    {"respins", 1, 85},
                                    {"free-spins", 21, {}}}) {
    right = wrong = 0;
    table.casino->games->Force("korvathel", answer);
    EXPECT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(right, spins) << answer;
    EXPECT_EQ(wrong, 0) << answer;
    if (win) {
      EXPECT_EQ(table.game->DataStorage().Win(), Decimal(*win)) << answer;
    }
  }
  EXPECT_EQ(resets, 4);  // one for each win that stood there as the next paid spin began
}

// The casino has paid less than the lines and respins in its answer add up to: its own sum counts.
TEST(Korvathel, WinsWhatTheCasinoPays) {
  SlotTable table("Korvathel");
  EXPECT_EQ(Witness::Of(table, Changed("korvathel/classic-respins", 20)).wins.back(), 20);
}

// Behind each reel that the symbol of the free spins covers hangs its banner with it, also where columns have changed
// places.
TEST(Korvathel, HangsABannerBehindEachCoveredReel) {
  SlotTable table("Korvathel");
  int checked = 0;
  table.view->LinesShine.Subscribe(&table.world, [&] {
    std::set<int64_t> covered;
    for (const Json& one : table.game->DataStorage().PlayResponse()->Output["field_manipulations"].Items())
      if (one["type"].Text() == "change_symbol") covered.insert(one["position"].Int() % 5);
    size_t hanging = 0;
    for (int reel = 0; reel < 5; ++reel)
      hanging += table.view->Host()->Child("Reels/Banners/" + std::to_string(reel) + "/Cloth")->Rect().scale.y > 0.99f;
    if (hanging == 0) return;  // these lines came before
    EXPECT_EQ(hanging, covered.size());
    // Each of them shows one tall symbol, the others what the casino has left there.
    const Json& field = table.game->DataStorage().PlayResponse()->Output["game_field"];
    for (int reel = 0; reel < 5; ++reel) {
      bool isCovered =
          table.view->Host()->Child("Reels/Banners/" + std::to_string(reel) + "/Cloth")->Rect().scale.y > 0.99f;
      for (int row = 0; row < (isCovered ? 1 : 3); ++row)
        EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(row)->Id,
                  field[reel + row * 5].Int() + (isCovered ? 300 : 0))
            << reel << " " << row;
    }
    ++checked;
  });
  int hidden = 0;  // nothing that a tall symbol has pushed aside is missing from the next spin
  for (auto* reel : table.view->Host()->GetAllBelow<slots::ReelFlex>())
    reel->MovementStarted.Subscribe(&table.world, [&](auto* moving) {
      for (int i = 0; i < moving->CellCount(); ++i) hidden += moving->CellAt(i)->Group()->GetAlpha() == 0;
    });
  table.casino->games->Force("korvathel", "free-spins");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_GT(checked, 2);
  EXPECT_EQ(hidden, 0);
}

// What special games have won is one win with the lines, and one big-win popup; also without any line.
TEST(Korvathel, CelebratesSpecialGamesWithTheLines) {
  for (auto [answer, sum] : {std::pair("line-win", 71.2), std::pair("lose", 60.0)}) {
    SlotTable table("Korvathel");
    table.casino->change = [sum = sum](Json& output) {
      output.Set("cumul_win", sum);
      output.Set("special_game_wins", *Json::Parse(R"([{"name": "eggs", "win": [{"win": 20}, {"win": 40}]}])"));
    };
    table.casino->games->Force("korvathel", answer);
    table.game->Play(1);
    int feasts = 0;
    for (bool isOpen = false; !(table.canPlay && !table.game->IsBusy()); table.world.Step(0.05f)) {
      const bool was = std::exchange(isOpen, table.view->IsBigWinOpen());
      feasts += isOpen && !was;
    }
    EXPECT_EQ(feasts, 1) << answer;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(sum)) << answer;
  }
}

// Whoever comes back into free spins that he has bought plays them on as such.
TEST(Korvathel, KeepsTheInputOfBoughtFreeSpins) {
  SlotTable table("Korvathel");
  table.casino->games->Force("korvathel", "free-spins");
  table.game->Play(1);
  for (int i = 0; i < 4'000 && !table.view->IsFreeSpins(); ++i) table.world.Step(0.05f);
  table.Leave();
  Json state = table.casino->games->Recover("korvathel", table.casino->player);
  table.casino->games->Finish("korvathel", table.casino->player);
  for (auto [paid, input] : {std::pair(60, 2), std::pair(1, 1)}) {
    state.Set("betAmount", paid);
    table.Open();
    table.game->Recover(state);
    EXPECT_EQ(SlotDataStorage::ToIntOrDefault(table.game->DataStorage().Input()), input);
    table.Leave();
  }
}

// Respins win prizes in cells of their own, also above one that stands already. How many are left nobody knows before.
TEST(Korvathel, PlaysEachOfItsRespins) {
  DealtTable table("Korvathel");
  table.casino->games->Force("korvathel", "respins-and-more");
  std::string told, money;
  auto look = [&] {
    for (Text* words : table.game->Host()->Child("Respins")->GetAllBelow<Text>())
      if (std::string now = words->GetText(); !now.empty() && !told.ends_with(now + "\n")) told += now + "\n";
    if (std::string now = table.game->DataStorage().Win().Text(); !money.ends_with(now + " ")) money += now + " ";
    return false;
  };
  auto at = [&](int cell) { return table.view->ReelsSpinner()->ReelAt(cell % 5)->GetSymbolOnReel(cell / 5); };
  auto says = [&](int cell) { return at(cell) && at(cell)->Symbol() ? at(cell)->SymbolIconWithMeta()->SlotMeta : ""; };
  ASSERT_TRUE(table.PlayUntil([&] { return look() || table.game->DataStorage().Win() > 0; }));
  EXPECT_EQ(says(1), "2.5");
  EXPECT_EQ(says(13), "MAJOR");
  ASSERT_TRUE(table.RunUntil([&] { return look() || says(6) == "MINI"; }));
  EXPECT_EQ(at(1)->Symbol()->Id, 12);
  EXPECT_EQ(at(11)->Symbol()->Id, 3);
  table.RunUntil(look);
  EXPECT_EQ(money, "0 1.6 4.1 14.1 17.1 ");
  EXPECT_NE(told.find("3 respins"), told.npos) << told;
  std::string left;
  for (size_t i = told.find("left: "); i != told.npos; i = told.find("left: ", i + 1)) left += told[i + 6];
  EXPECT_EQ(left, "232321010");
}

// The spin that wins free spins says which symbol will cover reels.
TEST(Korvathel, StopsAtTheSymbolOfItsFreeSpins) {
  DealtTable table("Korvathel");
  table.Deal(
      {{1,
        R"({"game_field": [10, 5, 6, 7, 8, 1, 2, 10, 4, 5, 6, 7, 8, 9, 10], "cumul_win": 0, "freespins_left": 10, "symbol_to_expand": 9,
                      "fs_activation_info": {"start_amount_of_freespins": 10, "symbol_to_expand": 3}})"}});
  Object* flyer = table.game->Host()->Child("Choice/Flyer");
  ASSERT_TRUE(table.PlayUntil([&] { return flyer->IsActive(); }));
  EXPECT_EQ(flyer->Get<Image>()->GetPicture(), Picture::Find(table.view->Config()->GetIcon(3)->Icon));
}

// A win line ends at each frame and goes on behind it, also where its corner lies in one.
TEST(Korvathel, CutsItsLinesAtTheFrames) {
  using games::korvathel::KorvathelWinFrameOverlay;
  const std::vector<Vec2> line{{-100, 0}, {0, 0}, {100, 100}};
  const Area corner{{-10, -10}, {20, 20}}, end{{90, 90}, {40, 40}}, far{{0, 200}, {50, 50}};
  using Pieces = std::vector<std::vector<Vec2>>;
  EXPECT_EQ(KorvathelWinFrameOverlay::Outside(line, {far}), Pieces{line});
  EXPECT_EQ(KorvathelWinFrameOverlay::Outside(line, {corner, end}),
            (Pieces{{{-100, 0}, {-10, 0}}, {{10, 10}, {90, 90}}}));
}

// Labelled symbols sink in the order in which they lie; those without a label take no room.
TEST(Korvathel, LetsLabelledSymbolsSink) {
  using games::korvathel::PlayKorvathelOutputParam;
  auto moves = [](std::vector<std::string> first, size_t last) {
    std::string text;
    for (const auto& move :
         PlayKorvathelOutputParam::BuildManipulationsFromStringFields(first, std::vector<std::string>(last)))
      text += std::to_string(move.From) + ">" + std::to_string(move.To) + " ";
    return text;
  };
  const std::vector<std::string> labels = {"1", "MINI", "",  "",  "5",  //
                                           "2", "",     "",  "4", "",   //
                                           "",  "",     "3", "",  "6"};
  EXPECT_EQ(moves(labels, 15), "5>10 0>5 1>11 8>13 4>9 ");
  EXPECT_EQ(moves(labels, 12), "5>10 0>5 1>11 ");
  EXPECT_EQ(moves(labels, 0), "");
}
