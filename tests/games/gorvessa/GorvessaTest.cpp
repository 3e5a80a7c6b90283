#include "engine/ui/Touch.h"
#include "games/gorvessa/Gorvessa.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Gorvessa, EverySlot, testing::Values("Gorvessa"));

// Flasks that were drunk long ago are out of sight. A finger draws them back for a moment.
TEST(Gorvessa, ShowsAllFlasksToWhoDrawsThemAlong) {
  SlotTable table("Gorvessa");
  Object* place = table.game->Host()->Child("Features/Flasks");
  games::gorvessa::GorvessaFreeSpinsCounter::Flasks all;
  for (int left : {0, 0, 0, 5, 5, 5}) {
    Json flask = Json::Object({{"activator_pay", 2}, {"fspins_left", left}});
    all.push_back(ReadRecord<games::gorvessa::SlotJackpotFsQueueItem>(flask));
  }
  place->Get<games::gorvessa::GorvessaFreeSpinsCounter>()->Complete(all, true);
  table.world.Run(0.3f);
  auto first = [&] { return place->Child("Flask")->Get<CanvasGroup>()->GetAlpha(); };
  EXPECT_EQ(first(), 0);
  Touch::Current().Drag(place->Child("Touch"), {0, -320});
  table.world.Run(0.3f);
  EXPECT_GT(first(), 0);
  table.world.Run(2);
  EXPECT_EQ(first(), 0);
}
