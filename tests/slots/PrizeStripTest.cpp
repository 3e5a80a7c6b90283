#include "slots/kit/prizes/CellStrips.h"
#include "support/SlotTable.h"

// Whoever starts it, lets it turn for a while or is in a hurry: what was decided stands in the middle, and only there.
TEST(PrizeStrip, StopsOnWhatWasDecided) {
  SlotTable table("Farrowin");
  auto* strip =
      Template::FromJson(
          *Json::Parse(
              R"({"from": "slots/CellStrip", "with": {"game": "farrowin"}, "set": {"View:PrizeStrip.passing": [9]}})"))
          .Build<PrizeStrip>(table.view->Host());
  auto stands = [&](const StripItem& item) {
    return strip->Shown()->SymbolId() == item.symbol && strip->Shown()->SymbolIconWithMeta()->SlotMeta == item.prize;
  };
  int number = 0;
  for (bool turns : {false, true, false}) {
    StripItem decided{13 + number++, "FG0|77"};
    if (turns) {
      strip->Turn();
      table.world.Run(1.3f, 0.05f);
    }
    Routine run = strip->CoRun(decided);
    EXPECT_FALSE(stands(decided));
    for (int i = 0; i < 100 && run.IsRunning(); ++i) table.world.Step(0.05f);
    EXPECT_FALSE(run.IsRunning());
    EXPECT_TRUE(stands(decided)) << number;
    Routine tease = strip->CoTease();
    table.world.Run(3, 0.05f);
    EXPECT_TRUE(stands(decided)) << number;
  }
}

// Neighbours differ, also from what it stops at, wherever there is a choice.
TEST(PrizeStrip, NeverShowsTheSameTwice) {
  Random::Shared() = Random(3);
  SlotTable table("Eskavel");
  auto* strip = Template::FromJson(*Json::Parse(R"({"from": "slots/CellStrip", "with": {"game": "eskavel"},
    "set": {"View:PrizeStrip.passing": [17, 17, 18, 19], "View:PrizeStrip.apart": [[17], [18, 19]]}})"))
                    .Build<PrizeStrip>(table.view->Host());
  strip->Fill();
  strip->CoRun({19, ""});
  std::vector<int> shown;
  SymbolContainer* last = nullptr;
  for (int i = 0; i < 200; ++i) {
    table.world.Step(0.02f);
    if (std::exchange(last, strip->Shown()) != strip->Shown()) shown.push_back(strip->Shown()->SymbolId());
  }
  ASSERT_GT(shown.size(), 10u);
  for (size_t i = 1; i < shown.size(); ++i) EXPECT_NE(shown[i] == 17, shown[i - 1] == 17) << i;
}

// Several at once leave what they stopped on; those that are cleared change nothing any more.
TEST(CellStrips, LeaveOnTheReelsWhatTheyStoppedOn) {
  SlotTable table("Farrowin");
  auto* strips =
      Template::FromJson(
          *Json::Parse(
              R"({"components": [{"is": "CellStrips", "strip": {"from": "slots/CellStrip", "with": {"game": "farrowin"}}}]})"))
          .Build<CellStrips>(table.view->Host()->Child("Reels"));
  strips->CoReveal(3, {14, "FG1|8"});
  strips->CoReveal(7, {14, "FG1|8"}, {0});
  strips->CoReveal(77, {14, "FG1|8"});  // there is no such cell
  table.world.Run(5, 0.05f);
  EXPECT_EQ(table.SymbolAt(3), 14);
  EXPECT_EQ(table.SymbolAt(7), 0);
  int before = table.SymbolAt(12);
  strips->CoReveal(12, {before == 14 ? 13 : 14});
  table.world.Run(1, 0.05f);
  strips->Clear();
  table.world.Run(5, 0.05f);
  EXPECT_EQ(table.SymbolAt(12), before);
  EXPECT_EQ(strips->GetBelow<PrizeStrip>(), nullptr);  // none shows
}
