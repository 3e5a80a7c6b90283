#include "slots/kit/cells/Flight.h"
#include "support/SlotTable.h"

// Whoever waits goes on with the last arrival; a game that closes takes along what is still in the air.
TEST(Flights, ArriveOrAreGone) {
  SlotTable table("Brellow");
  Object* trailParent = Object::New("Sky", table.view->Host());
  Template star = Template::FromJson(*Json::Parse(R"({"name": "Star", "rect": {"size": 20}})"));
  Fly(star, trailParent, {}, {100, 0}, 0.5f);
  Fly(star, trailParent, {}, {100, 0}, 1.5f, 40, 0.5f);
  Routine waiting = Flights::Below(trailParent).CoArrive();
  table.world.Run(1, 0.05f);
  EXPECT_EQ(trailParent->ChildCount(), 1);
  EXPECT_TRUE(waiting.IsRunning());
  table.world.Run(1, 0.05f);
  EXPECT_EQ(trailParent->ChildCount(), 0);
  EXPECT_FALSE(waiting.IsRunning());
  Fly(star, trailParent, {}, {100, 0}, 5);
  table.Leave();
  table.world.Step(0.05f);
  EXPECT_EQ(trailParent->ChildCount(), 0);
}
