#include "slots/cascade/CascadeReel.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Orlavin, EverySlot, testing::Values("Orlavin"));

// What has fallen out or won no longer shows behind what came for it.
TEST(Orlavin, ShowsOneSymbolInEachPlace) {
  SlotTable table("Orlavin");
  table.casino->games->Force("orlavin", "two-wins");
  ASSERT_TRUE(table.Round()) << table.road;
  for (auto* reel : table.view->Host()->GetAllBelow<slots::CascadeReel>()) {
    int shown = 0;
    for (int i = 0; i < reel->CellCount(); ++i) shown += reel->CellAt(i)->Group()->GetAlpha() > 0;
    EXPECT_EQ(shown, reel->RowCount());
  }
}
