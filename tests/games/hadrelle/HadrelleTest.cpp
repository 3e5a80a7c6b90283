#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Hadrelle, EverySlot, testing::Values("Hadrelle"));
INSTANTIATE_TEST_SUITE_P(Hadrelle, FeatureLeaving,
                         testing::Values(Feature{"Hadrelle", "respins", 24}, Feature{"Hadrelle", "giant-respins", 50}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Hadrelle, FeatureAnswers,
                         testing::Values(Answers{"Hadrelle", {{"towers", "Stop ShowWinLines ShowResult Reset "}}}));

// What the board holds is paid, and a full one pays its grand prize.
TEST(Hadrelle, RespinsPayWhatTheyHold) {
  SlotTable table("Hadrelle");
  for (auto [answer, win] : {std::pair("respins", 22.3), {"grand", 1128.1}, {"free-spins", 108.4}}) {
    table.casino->games->Force("hadrelle", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win)) << answer;
  }
}

// In free spins the board has a giant as well: it is worth its amount once, and what is paid is what was promised.
TEST(Hadrelle, AGiantIsOnePrizeOnTheBoard) {
  SlotTable table("Hadrelle");
  std::set<Decimal> wins;
  table.casino->games->Force("hadrelle", "giant-respins");
  table.game->Play(1);
  size_t most = 0;
  for (int i = 0; i < 40'000 && !(table.canPlay && !table.game->IsBusy()); ++i) {
    table.world.Step(0.05f);
    wins.insert(table.game->DataStorage().Win());
    size_t shown = 0;
    for (int cell : {1, 2, 3, 6, 8, 11, 12, 13})
      shown +=
          table.view->Host()->Child("Reels/Board/Reel_" + std::to_string(cell))->Get<CanvasGroup>()->GetAlpha() == 0;
    most = std::max(most, shown);
  }
  EXPECT_EQ(most, 8u);
  EXPECT_TRUE(wins.contains(Decimal(13.4)));
  EXPECT_EQ(*wins.rbegin(), Decimal(163.5));
}

// Another casino lets the giant's cells turn one by one, and sugar lands in one of them.
TEST(Hadrelle, SugarInOneCellOfTheGiantIsSeenAndPaid) {
  SlotTable table("Hadrelle");
  table.casino->games->Force("hadrelle", "giant-respins");
  table.casino->change = [](Json& output) {
    if (output["respins"].IsNull()) return;
    std::vector<int> window = {11, 3, 3, 3, 11, 11, 3, 3, 3, 11, 11, 3, 3, 3, 11};
    std::vector<std::string> beside = {"1", "", "", "", "1", "1", "", "", "", "1", "1", "", "", "", "1"};
    output.Set("window", window).Set("windowmisc", beside).Set("cumul_win", "8.00");
    window[8] = 11;
    beside[8] = "2";
    Json respin = Json::Object({{"window", window},
                                {"windowmisc", beside},
                                {"new_prize_symbols", std::vector{8}},
                                {"non_prize_symbols", std::vector{1, 2, 3, 6, 7, 8, 11, 12, 13}},
                                {"respins_left", 0}});
    Json respins = Json::List();
    respins.Add(respin);
    output.Set("respins", Json::Object({{"respin_total_win", "8.00"}, {"respins", respins}, {"grand", "0.00"}}));
  };
  const auto* board = table.game->Host()->Child("Features/Sum/Amount")->Get<Text>();
  table.game->Play(1);
  std::set<std::string> promised;
  for (int i = 0; i < 10'000 && table.game->DataStorage().Win() != 8; ++i) {
    table.world.Step(0.05f);
    promised.insert(board->GetText());
  }
  EXPECT_EQ(table.game->DataStorage().Win(), 8);
  EXPECT_TRUE(promised.contains("6") && promised.contains("8") && !promised.contains("7"));  // it brings its 2 at once
}

// MINI and MINOR are worth 70 together, and nobody knows how much of it each is: the board counts the other 6, then
// both bring the rest.
TEST(Hadrelle, CountsJackpotsThatHaveOneSum) {
  SlotTable table("Hadrelle");
  const std::string board =
      R"("window": [6,0,11,10,11,2,11,11,3,11,2,11,5,3,6], "windowmisc": ["","","MINI","","MINOR","","3","1.5","","1","","0.5","","",""])";
  const auto& seen = Witness::Of(
      table,
      Changed("hadrelle/respins", 76,
              "{" + board + R"(, "respins": {"respin_total_win": "76.00", "grand": 0, "respins": [{)" + board +
                  R"(, "non_prize_symbols": [0,1,3,5,8,10,12,13,14], "new_prize_symbols": [], "respins_left": 0}]}})"));
  EXPECT_TRUE(seen.texts.contains("6"));
  EXPECT_EQ(seen.wins, (std::vector<Decimal>{0, 76}));
  EXPECT_FALSE(seen.texts.contains("46"));
}

// Each of the giant's cells says what he is worth. The sum tells whether that is one lump, or nine; and where no sugar
// comes at all nobody speaks of him.
TEST(Hadrelle, TakesTheGiantForWhatHePays) {
  const std::string turning = R"("non_prize_symbols": [0,4,5,9,10,14], "new_prize_symbols": [], "respins_left": 0)";
  struct Case {
    const char *window, *labels;
    Decimal pays;
    bool isGiant;
  };
  const char *whole = "[1,11,11,11,2,3,11,11,11,4,5,11,11,11,6]", *around = "[11,3,3,3,11,11,3,3,3,11,11,3,3,3,11]";
  const char *twos = R"(["","2","2","2","","","2","2","2","","","2","2","2",""])",
             *ones = R"(["1","","","","1","1","","","","1","1","","","","1"])";
  for (const Case& one : {Case{whole, twos, 2, true}, {whole, twos, 18, false}, {around, ones, 6, false}}) {
    SlotTable table("Hadrelle");
    const std::string board = std::string(R"("window": )") + one.window + R"(, "windowmisc": )" + one.labels;
    table.casino->games->ForceAnswer("hadrelle",
                                     *Json::Parse(Changed("hadrelle/giant-respins", 0, R"({"fs_left": 1})")));
    table.casino->games->ForceAnswer(
        "hadrelle",
        *Json::Parse(R"({"betAmount": 1, "output": {"line_wins": [], "fs_left": 0, "respins_left": 1, "cumul_win": )" +
                     one.pays.Text() + ", " + board + R"(, "respins": {"respin_total_win": )" + one.pays.Text() +
                     R"(, "respins": [{)" + board + ", " + turning + "}]}}}"));
    const auto& seen = Witness::OfNext(table);
    EXPECT_EQ(seen.wins.back(), one.pays) << table.road;
    EXPECT_EQ(seen.Reads("pays once"), one.isGiant) << one.pays.Text();
  }
}

// In free spins a single one of a third kind of symbol keeps the last reel waiting.
TEST(Hadrelle, WaitsForAThirdKindOfSymbol) {
  SlotTable table("Hadrelle");
  ASSERT_TRUE(table.Round());
  auto* rules = Template::FromJson(*Json::Parse(R"({"name": "Rules", "components": [
    {"is": "HadrelleRules", "game": "games/hadrelle/game", "thirdAnticipationSymbol": 4}]})"))
                    .Build<LineRules>(table.view->Host());
  LineOutput output = *table.view->Output();
  auto waits = [&](int cell, int spins, int reel) {
    output.Window.assign(15, 1);
    output.Window[cell] = 4;
    output.FsLeft = spins;
    return rules->HasAnticipation(output, reel, false);
  };
  EXPECT_TRUE(waits(2, 1, 4));
  EXPECT_FALSE(waits(2, 1, 3) || waits(2, 0, 4) || waits(4, 1, 4));
}
