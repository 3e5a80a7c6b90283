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

// Each holds five free spins, and pays what its line has won.
TEST(Gorvessa, BringsFlasksThatTheCasinoDoesNotList) {
  SlotTable table("Gorvessa");
  Json answer = (*ReadDataFile("games/gorvessa/answers/two-flasks.json"))[size_t(0)];
  answer.At("output").Set("fs_queue", {});
  table.casino->games->ForceAnswer("gorvessa", answer);
  table.game->Play(1);
  std::vector<std::string> flasks;
  for (int i = 0; i < 1'000 && flasks.size() < 2; ++i) {
    table.world.Step(0.05f);
    flasks.clear();
    for (Object* one : table.game->Host()->Child("Features/Flasks")->Children())
      if (one->Name() == "Flask")
        flasks.push_back(one->Child("Left")->Get<Text>()->GetText() + one->Child("Pay")->GetBelow<Text>()->GetText());
  }
  EXPECT_EQ(flasks, (std::vector<std::string>{"51.46", "50.50"}));
}
