#include "games/cazzorin/Cazzorin.h"

#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Cazzorin, EverySlot, testing::Values("Cazzorin"));

// Whatever the last reel does before it rests, the window and the win are those of the answer.
TEST(Cazzorin, EndsAsItsAnswersSay) {
  SlotTable table("Cazzorin");
  for (const char* answer : {"lose", "almost", "lemons", "bars", "bars-and-multiplier", "two-cherries", "consolation"})
    for (int again = 0; again < 4; ++again) {
      table.casino->games->Force("cazzorin", answer);
      ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
      const auto& response = *table.game->DataStorage().PlayResponse();
      EXPECT_EQ(table.game->DataStorage().Win(), response.PlayPrize) << answer;
      for (int cell = 0; cell < 9; ++cell)
        EXPECT_EQ(table.SymbolAt(cell), response.Output["window"][cell].Int()) << answer << " " << cell;
    }
}

// Each win has its own multiplier, and a single symbol has none.
TEST(Cazzorin, MultipliesEachWinByItsOwn) {
  auto output = ReadRecord<games::cazzorin::PlayCazzorinOutputParam>(*Json::Parse(
      R"({"window": [0, 0, 0, 9, 9, 14, 0, 0, 0], "stops": [0, 8, 10], "cherry_wins": [{"win": 4, "multiplier": 2, "cherry_positions": [3, 4]}],
          "consolation_wins": [{"win": 1, "position": 5}]})"));
  ASSERT_EQ(output.LineWins.size(), 2u);
  EXPECT_EQ(output.LineWins[0].Times, 2);
  EXPECT_EQ(output.LineWins[1].Times, 1);
}
