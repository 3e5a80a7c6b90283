#include "games/quarvel/Quarvel.h"

#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Quarvel, EverySlot, testing::Values("Quarvel"));
INSTANTIATE_TEST_SUITE_P(Quarvel, FeatureLeaving,
                         testing::Values(Feature{"Quarvel", "pictures", 14}, Feature{"Quarvel", "ladder", 16},
                                         Feature{"Quarvel", "rings-multiplied", 14},
                                         Feature{"Quarvel", "free-spins", 16}),
                         NameOfFeature);

using namespace games::quarvel;

// A picture runs as far as it stands on each reel from the first. A wild counts as each, and so do a god and the
// ladder.
TEST(Quarvel, KnowsWhichPicturesRun) {
  const struct {
    const char* answer;
    std::vector<int> four, five;
  } cases[] = {{R"({"window": [2, 2, 2, 2, 5, 2, 9, 9, 9, 9, 9, 9]})", {2}, {}},
               {R"({"window": [3, 3, 9, 3, 3, 9, 4, 4, 0, 4, 9, 9]})", {3, 4}, {3}},
               {R"({"window": [11, 1, 9, 1, 1, 9], "bonus_type": 3, "multiplier": 2})", {1}, {1}},
               {R"({"window": [11, 1, 9, 1, 1, 9], "bonus_type": 2})", {}, {}},
               {R"({"window": [9, 4, 4, 4, 4, 4]})", {}, {}}};
  for (const auto& one : cases) {
    auto output = ReadRecord<PlayQuarvelOutputParam>(*Json::Parse(one.answer));
    EXPECT_EQ(output.InARow(4), one.four) << one.answer;
    EXPECT_EQ(output.InARow(5), one.five) << one.answer;
  }
}

// Each god does his work and lets the reels land on what the casino said, also for a player who taps all the time.
TEST(Quarvel, LetsItsGodsWork) {
  const std::string start = "Play ReceiveData ShowStopAnimation ", lines = "Stop ShowWinLines ShowResult Reset ";
  const std::pair<const char*, std::string> cases[] = {{"lose", "Stop Reset "},
                                                       {"six", "Anticipate " + lines},
                                                       {"pictures", ""},
                                                       {"wilds", ""},
                                                       {"rings", lines},
                                                       {"rings-multiplied", lines},
                                                       {"ladder", ""},
                                                       {"six-pictures", ""},
                                                       {"free-spins", "Stop PlayBonusGame Reset "}};
  for (bool isHasty : {false, true}) {
    SlotTable table("Quarvel");
    if (isHasty) table.Hurry();
    for (const auto& [answer, road] : cases) {
      SCOPED_TRACE(std::string(answer) + (isHasty ? " in haste" : ""));
      table.casino->games->Force("quarvel", answer);
      ASSERT_TRUE(table.Round()) << table.road;
      if (!isHasty && !road.empty()) EXPECT_EQ(table.road.substr(0, table.road.find("Reset ") + 6), start + road);
      const auto& last = Of<PlayQuarvelOutputParam>(*table.view->Output());
      EXPECT_EQ(table.game->DataStorage().Win(), last.CumulWin);
      for (int cell = 0; cell < 24; ++cell) {
        int sent = last.Window[cell], shown = table.SymbolAt(cell);
        if (sent == symbol::bonusMark) EXPECT_EQ(shown, symbol::God(last.Bonus)) << cell;
        else if (sent >= 0)
          EXPECT_TRUE(shown == sent || shown == sent + symbol::toTall) << cell << ": " << shown << " for " << sent;
      }
    }
  }
}
