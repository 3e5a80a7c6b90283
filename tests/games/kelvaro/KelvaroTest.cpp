#include "games/kelvaro/Kelvaro.h"

#include "support/SlotTable.h"
#include "support/WheelAtRest.h"

INSTANTIATE_TEST_SUITE_P(Kelvaro, EverySlot, testing::Values("Kelvaro"));
INSTANTIATE_TEST_SUITE_P(Kelvaro, FeatureLeaving, testing::Values(Feature{"Kelvaro", "wheel", 16}), NameOfFeature);

// A bottle says by how much it multiplies once something has won, and goes on saying it while the ways shine.
TEST(Kelvaro, MultipliesOnceSomethingHasWon) {
  SlotTable table("Kelvaro");
  table.casino->games->Force("kelvaro", "elixir");
  ReelBase* reel = table.view->ReelsSpinner()->ReelAt(1);
  std::string seen, said;
  auto see = [&] { seen += reel->GetSymbolOnReel(2)->SymbolIconWithMeta()->SlotMeta + "|"; };
  table.view->Celebrates.Subscribe(&table.world, [&](bool on) {
    if (on) see();
  });
  table.view->LinesShine.Subscribe(&table.world, see);
  auto listen = [&] {
    table.world.Step(0.05f);
    for (Text* one : table.view->GetAllBelow<Text>())
      for (const std::string sum : {"4.80", "×2", "9.60"})
        if (one->GetText() == sum && said.find(sum) == said.npos) said += sum + "|";
  };
  table.game->Play(1);
  for (int i = 0; i < 1'000 && !(table.canPlay && !table.game->IsBusy()); ++i) listen();
  EXPECT_EQ(seen.substr(0, 4), "|x2|");
  EXPECT_EQ(said, "4.80|×2|9.60|") << "two ways lead through the bottle: their sum, and how it grows";
  said.clear();
  for (int i = 0; i < 100; ++i) listen();
  EXPECT_EQ(said, "9.60|") << "until the next spin it only says what it has come to";
}

// The wheel turns until it stops at a kettle. What it gave, and the gold that lands later, ends in the alchemist's;
// gold leaves him on the reels.
TEST(Kelvaro, FillsItsKettle) {
  SlotTable table("Kelvaro");
  auto* wheel = table.view->GetBelow<shell::PrizeWheel>(Inactive::Include);
  auto* kettle = table.view->GetBelow<Meter>(Inactive::Include);
  std::string landed;
  wheel->Landed.Subscribe(&table.world, [&] { landed += TextAtTop(*wheel) + "|"; });
  int counted = 0;
  table.view->ResultPopupValueChanged.Subscribe(&table.world, [&](Decimal) { counted = kettle->Count(); });
  table.casino->change = [](Json& output) {  // of gold only whole pieces count
    if (output["fs_wheel"].IsArray()) {
      output.At("fs_wheel").Items().front().Set("goldValue", 3.4);
      output.At("fs_wheel").Items().back().Set("gold", 5.9);
    }
  };
  table.casino->games->Force("kelvaro", "wheel");
  ASSERT_TRUE(table.Round()) << table.road;
  EXPECT_EQ(landed, "+3|2|Major||");
  EXPECT_EQ(counted, 5);
  EXPECT_EQ(kettle->Count(), 0) << "the next series begins with nothing";
  EXPECT_FALSE(table.view->IsFreeSpins());
}
