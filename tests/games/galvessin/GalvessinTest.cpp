#include "engine/ui/CanvasGroup.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Galvessin, EverySlot, testing::Values("Galvessin"));

// What orbs have given in a series counts on when the player stops the spin, and doesn't wait for the next visit.
TEST(Galvessin, KeepsMultipliersAsLongAsTheSeries) {
  SlotTable table("Galvessin");
  Object* kept = table.game->Host()->Child("Features/Global");
  auto global = [&] {
    const auto& answer = table.game->DataStorage().PlayResponse();
    return answer ? answer->Output["global_multiplier"].Int() : 0;
  };
  table.casino->games->Force("galvessin", "kept-multiplier");
  table.game->Play(1);
  for (int i = 0; i < 4'000 && global() < 4; ++i) table.world.Step(0.05f);
  table.world.Run(0.2f, 0.05f);
  table.game->Stop();
  table.world.Run(1, 0.05f);
  EXPECT_EQ(kept->Child("Text")->Get<Text>()->GetText(), "x4");
  EXPECT_EQ(kept->Get<CanvasGroup>()->GetAlpha(), 1);
  table.Leave();
  EXPECT_EQ(kept->Get<CanvasGroup>()->GetAlpha(), 0);
}
