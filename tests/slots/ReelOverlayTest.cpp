#include "engine/device/Display.h"
#include "slots/kit/cells/ReelOverlay.h"
#include "support/SlotTable.h"

// What stands over reels goes with them from spin to spin: it is over its new place in the end, also when the phone is
// turned on the way, and beyond the last reel it is gone. One over a cell leaves its symbol there when the reel below
// has stopped.
TEST(ReelOverlay, TravelsAndStays) {
  SlotTable table("Gelvorn");
  auto* armour = table.view->Host()->Child("Reels/Armours")->Get<ReelOverlay>();
  auto middle = [&](int reel) {
    return dynamic_cast<Component*>(table.view->ReelsSpinner()->ReelAt(reel))->Host()->WorldCenter();
  };
  armour->Put({1});
  armour->Put({2});
  armour->Put({4});
  EXPECT_EQ(armour->Put({2}), armour->At({2})->object.Get());  // the same one
  armour->Walk(1, 0.3f);
  table.world.Run(0.4f, 0.05f);
  EXPECT_TRUE(armour->IsFlying());
  Display::Shared().SetSize({590, 1280});
  table.world.Run(2, 0.05f);
  EXPECT_FALSE(armour->IsFlying());
  ASSERT_EQ(armour->All().size(), 2u);
  EXPECT_EQ(armour->Host()->Children().size(), 2u);
  for (int reel : {2, 3}) {
    ASSERT_TRUE(armour->At({reel})) << reel;
    EXPECT_LT((armour->At({reel})->object->WorldCenter() - middle(reel)).Length(), 0.5f) << reel;
  }
  Display::Shared().SetSize({1280, 720});
  armour->Clear(0);
  armour->Put({0, 1}, 7);
  armour->OnReelStop(0);
  EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(0)->GetSymbolInfo(1)->Id, 7);
  armour->Walk(1, 0.3f);
  armour->Clear();  // in the middle of its way
  table.world.Run(2, 0.05f);
  EXPECT_TRUE(armour->Host()->Children().empty());
}

// Where each cell has a reel of its own, too.
TEST(ReelOverlay, FindsCellsThatTurnByThemselves) {
  SlotTable table("Jorvath");
  auto* stays =
      Template::FromJson(
          *Json::Parse(
              R"({"rect": {"size": 0}, "components": [{"is": "ReelOverlay", "what": {"rect": {"size": [100, 100]}}}]})"))
          .Build<ReelOverlay>(table.view->Host()->Child("Reels"));
  Object* one = stays->Put(stays->PlaceOf(7), 1);
  ASSERT_TRUE(one);
  EXPECT_NEAR((one->WorldCenter() - table.view->Board().MiddleOf(7)).Length(), 0, 0.5f);
  stays->OnReelStop(7);
  EXPECT_EQ(table.view->ReelsSpinner()->ReelAt(7)->GetSymbolInfo(0)->Id, 1);
}
