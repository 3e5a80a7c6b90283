#include "engine/ui/Canvas.h"
#include "play/panel/SlotGameSpinCounter.h"
#include "support/SlotTable.h"

// The panel of a jackpot stands where free spins are counted, too: meanwhile only its sum stays, above the counter,
// also when the panel comes in the middle of them and unfolds.
TEST(JackpotPlace, LeavesRoomForTheFreeSpinsLeft) {
  SlotTable table("Brellow");
  Object* root = table.view->Host();
  root->Add<Canvas>();
  auto* counter = root->Child("Features/FsCounter")->Get<play::SlotGameSpinCounter>();
  counter->Activate(7);
  table.world.Step(0.05f);
  Object* panel = Template::FromJson(*Json::Parse(R"({"name": "Panel",
    "rect": {"anchors": [0, 1], "pivot": [0, 1], "position": [12, -92], "size": [184, 262]}, "children": [
      {"name": "Title", "rect": {"anchors": [0.5, 1], "pivot": [0.5, 1], "size": [184, 150]}},
      {"name": "Chances", "rect": {"anchors": [0.5, 0], "pivot": [0.5, 0], "size": [184, 50]}}]})"))
                      .Build(root->Child("JackpotPlace"));
  auto edge = [](const Object* object, float at) {  // 0: the lower one
    const Area area = object->LocalArea();
    return object->World()(area.min + area.size * at).y;
  };
  Object *sum = panel->Child("Title"), *chances = panel->Child("Chances");
  table.world.Step(0.05f);
  chances->SetScale(1);  // as the panel's own motion does
  table.world.Step(0.05f);
  EXPECT_GE(edge(sum, 0), edge(counter->Host(), 1) - 0.5f);
  EXPECT_GT(sum->World()({1, 0}).x - sum->WorldPosition().x, 0.6f);  // it can be read
  EXPECT_EQ(chances->Rect().scale.x, 0);
  counter->Deactivate();
  table.world.Step(0.05f);
  EXPECT_EQ(panel->Rect().scale.x, 1);
  EXPECT_EQ(chances->Rect().scale.x, 1);
}
