#include "services/text/NumberFormatHelper.h"
#include "support/Memory.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Brellow, EverySlot, testing::Values("Brellow"));
INSTANTIATE_TEST_SUITE_P(Meadow, EverySlot, testing::Values("Meadow"));

// What the casino paid, what the game keeps and what the player reads are the same in every round, and a long evening
// of coming and going costs no memory.
TEST_P(EverySlot, AgreesOnEveryRoundOfALongEvening) {
  SlotTable table(GetParam());
  size_t after = 0;
  for (int round = 0; round < 1000; ++round) {
    standin::Cents before = table.casino->player.balance;
    ASSERT_TRUE(table.Round(0.25f)) << round << ": " << table.road;
    Decimal won = Decimal(table.casino->player.balance - before + 100).DividedBy(100, 2);
    ASSERT_EQ(table.game->DataStorage().Win(), won) << round << ": " << table.road;
    ASSERT_EQ(table.Shown(), services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(won)) << round;
    if (round % 50 == 0) table.Leave(), table.Open();
    if (round == 499) after = MemoryTaken();
  }
  EXPECT_EQ(table.casino->plays, table.casino->finishes);
  size_t most = after + 256 * 1024;
  EXPECT_LT(MemoryTaken(most), most);
}

// A refusal may come before the reels have started, while they do, or late: they land where they stood, and turn again.
TEST_P(EverySlot, ComesToRestWheneverItIsRefused) {
  SlotTable table(GetParam());
  table.casino->refuses = true;  // the very first one, before the game has seen any result
  table.game->Play(1);
  table.world.Run(0.3f, 0.05f);
  table.Refuse();
  ASSERT_TRUE(table.Rest());
  auto window = [&] {
    std::string ids;
    if (!table.view) return ids;  // no reels
    for (int reel = 0; reel < table.view->ReelsSpinner()->ReelsCount(); ++reel)
      for (int row = 0; row < table.view->RowsOn(reel); ++row) {
        const SlotIcon* symbol = table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(row);
        ids += (symbol ? std::to_string(symbol->Id) : "covered") + " ";  // by a tall one
      }
    return ids;
  };
  for (int frames = 0; frames < 40; ++frames) {
    ASSERT_TRUE(table.Round(0.1f)) << frames;
    std::string before = window();
    table.casino->refuses = true;
    table.game->Play(1);
    for (int i = 0; i < frames; ++i) table.world.Step(0.05f);
    table.Refuse();
    ASSERT_TRUE(table.Rest()) << frames;
    EXPECT_TRUE(!table.view || table.view->ReelsSpinner()->State() == ReelState::Stop) << frames;
    EXPECT_EQ(window(), before) << frames;
  }
  EXPECT_EQ(table.casino->plays, table.casino->finishes);
}
