#include "support/SlotTable.h"

// Games that hold other games: what an answer brings is walked through in its order, and all that it pays is won in the
// end.
TEST(PrizeGames, AreWalkedThroughAndPaid) {
  struct Case {
    const char *game, *id, *answer;
    double win;
    int rounds;
  };
  for (auto [game, id, answer, win, rounds] :
       std::initializer_list<Case>{{"Korvathel", "korvathel", "free-spins", 145.5, 21},
                                   {"Ulvarest", "ulvarest", "lamps", 22.5, 1},
                                   {"Ulvarest", "ulvarest", "free-spins", 41.52, 11},
                                   {"Xandrel", "xandrel", "fg0", 548, 1},
                                   {"Xandrel", "xandrel", "fg1", 25, 1},
                                   {"Xandrel", "xandrel", "fg2", 20, 1},
                                   {"Xandrel", "xandrel", "fg3", 15.5, 1},
                                   {"Xandrel", "xandrel", "free-spins", 34, 9},
                                   {"Rastivel", "rastivel", "respins", 12, 1},
                                   {"Rastivel", "rastivel", "jars", 35, 1}}) {
    SCOPED_TRACE(std::string(game) + "/" + answer);
    SlotTable table(game);
    int finishes = table.casino->finishes;
    table.casino->games->Force(id, answer);
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_NE(table.road.find("PlayBonusGame Reset "), std::string::npos) << table.road;
    EXPECT_EQ(table.casino->finishes, finishes + rounds);
    EXPECT_EQ(table.game->DataStorage().Win(), Decimal(win));
  }
}
