#include "core/Analytic.h"
#include "engine/device/Tilt.h"
#include "slots/kit/prizes/Meter.h"
#include "slots/popups/BigWinPopup.h"
#include "support/Witness.h"

INSTANTIATE_TEST_SUITE_P(Quillorn, EverySlot, testing::Values("Quillorn"));
INSTANTIATE_TEST_SUITE_P(Quillorn, FeatureLeaving,
                         testing::Values(Feature{"Quillorn", "respins", 30}, Feature{"Quillorn", "trough", 12}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Quillorn, FeatureAnswers,
                         testing::Values(Answers{
                             "Quillorn",
                             {{"lose", "Stop Reset "},
                              {"trough", "Stop PlayBonusGame Reset "},
                              {"lines-and-respins", "Stop ShowWinLines ShowResult PlayBonusGame Reset "},
                              {"grand", "Stop PlayBonusGame Reset "}}}));

TEST(Quillorn, WhoeverComesNextFindsTheTroughEmpty) {
  SlotTable table("Quillorn");
  table.casino->games->Force("quillorn", "trough");
  ASSERT_TRUE(table.Round());
  EXPECT_GT(table.game->GetBelow<Meter>()->Count(), 0);
  table.Leave();
  table.Open();
  EXPECT_EQ(table.game->GetBelow<Meter>()->Count(), 0);
}

// However many buckets have come: the water passes the prizes that are won, and no other.
TEST(Quillorn, ItsWaterReachesWhatIsWon) {
  const struct {
    int buckets;
    const char* won;
    float least, most;  // the second prize hangs over the fourth of nine corks
  } cases[] = {{4, R"(["0.50"])", 2 / 9.0f, 2.5f / 9}, {2, R"(["0.50", "1.00"])", 4 / 9.0f, 4.5f / 9}};
  for (const auto& one : cases) {
    SlotTable table("Quillorn");
    table.casino->change = [&](Json& output) {
      for (size_t cell = 0; cell < 15; ++cell) {
        const bool isBucket = static_cast<int>(cell) < one.buckets;
        output.At("window").Items()[cell] = isBucket ? 10 : 4 + static_cast<int>(cell) % 5;
        output.At("windowmisc").Items()[cell] = isBucket ? "prize2|Credits|80" : "";
      }
      output.Set("win_bonuses", *Json::Parse(one.won));
    };
    table.casino->games->Force("quillorn", "trough");
    ASSERT_TRUE(table.Round()) << table.road;
    const float depth = table.game->GetBelow<Meter>()->Host()->Child("Water")->Get<Image>()->GetFill();
    EXPECT_GE(depth, one.least) << one.buckets;
    EXPECT_LE(depth, one.most) << one.buckets;
  }
}

// Respins take long: what the trough pays after them is celebrated by itself.
TEST(Quillorn, CelebratesItsLinesBeforeRespins) {
  SlotTable table("Quillorn");
  table.casino->change = [](Json& output) {
    output.At("line_wins").Items()[0].Set("win", "19.80");
    output.Set("cumul_win", "26.80");
  };
  std::vector<Decimal> feasts;
  table.HearBigWins([&](const std::string& says) { feasts.push_back(table.SumIn(says)); });
  table.casino->games->Force("quillorn", "lines-and-respins");
  ASSERT_TRUE(table.Round()) << table.road;
  ASSERT_EQ(feasts.size(), 1u);
  EXPECT_EQ(feasts[0], 20);
}

// A phone that lies still tells nothing. One that is tilted to and fro lets the mandarin bump into its tub.
TEST(Quillorn, TellsHowOftenTheMandarinBumps) {
  std::vector<long long> told;
  SlotTable table("Quillorn");
  Analytic::Sent.Subscribe(&table.world, [&](const AnalyticEvent& event) {
    if (event.name == "mq_secrets_activates") told.push_back(event.DataJson()["count"].Int());
  });
  std::optional<Tilt::Push>& held = Tilt::Shared().held;
  held = Tilt::Push{};
  table.world.Run(2, 0.02f);
  table.Leave();
  EXPECT_TRUE(told.empty());
  table.Open();
  for (float side : {1.0f, -1.0f, 1.0f}) {
    held = Tilt::Push{.x = side};
    table.world.Run(3, 0.02f);
  }
  table.Leave();
  held.reset();
  ASSERT_EQ(told.size(), 1u);
  EXPECT_GE(told[0], 3);
  EXPECT_LE(told[0], 15);  // what leans on the wood doesn't bump into it
}

// What no key tells is worth what the others leave: the GRAND of a full board, a jackpot over the trough. A multiplier
// names the sum that it leads to.
TEST(Quillorn, TellsWhatTheCasinoPays) {
  Json full = Json::List(), places = Json::List();
  for (int cell = 0; cell < 15; ++cell) full.Add(cell < 14 ? "prize1|Credits|100" : "prize1|Credits|600");
  for (int cell = 0; cell < 14; ++cell) places.Add(cell);
  const std::string board =
      R"({"window": [10,10,10,10,10,10,10,10,10,10,10,10,10,10,1], "win_bonuses": null, "if15": true, "sum_prizes": "120.00", "sum_credits": "120.00", "windowmisc": )" +
      full.Write() + R"(, "special_respins": {"respins_triggered": 3, "pos": )" + places.Write() +
      R"(}, "respins": [{"respins_left": 0, "new_prizes_pos": [14], "respin_window": )" + full.Write() + "}]}";
  struct Case {
    const char* answer;
    Decimal paid;
    std::string keys;
    Decimal passes;  // where WIN has stood
    const char *reads, *never;
  };
  for (
      const Case& one : std::initializer_list<Case>{
          {"quillorn/grand", 120, board, 20, "120", "520"},
          {"quillorn/grand", Decimal(1081.6), "{}", Decimal(540.8), "540.80 × 2",
           "553.30"},  // what no popup has told yet would be a second sum
          {"quillorn/trough", Decimal(5.8),
           R"({"win_bonuses": ["0.80", "Mini"], "show_bonuses": ["0.80", "Mini", "2.00", "x2"], "sum_credits": "5.80"})",
           Decimal(0.8), "5.80", "10.80"},
          {"quillorn/trough", Decimal(6.6),
           R"({"win_bonuses": ["0.80", "x2"], "show_bonuses": ["0.80", "x2", "2.00", "x3"], "sum_credits": "0.80", "line_wins": [{"line": 0, "symb": 4, "deg": 3, "win": "5.00"}]})",
           Decimal(5.8), "0.80 × 2 = 1.60", "5.80 × 2 = 11.60"}}) {
    SlotTable table("Quillorn");
    const auto& seen = Witness::Of(table, Changed(one.answer, one.paid, one.keys));
    EXPECT_TRUE(seen.Won(one.passes)) << one.reads << testing::PrintToString(seen.wins);
    EXPECT_TRUE(seen.Reads(one.reads)) << testing::PrintToString(seen.texts);
    EXPECT_FALSE(seen.texts.contains(one.never)) << one.never;
    EXPECT_EQ(seen.wins.back(), one.paid);
  }
}
