#include "slots/reels/FlexReelsSpinner.h"
#include "support/SlotTable.h"

namespace {

Json Answer(const char* window, const char* rest) {
  return *Json::Parse(R"({"betAmount":1,"playPrize":0,"output":{"window":)" + std::string(window) + "," + rest + "}}");
}

constexpr const char *scatters = "[1,6,7,8,1,6,7,1,6,7,8,6,7,8,6]", *giant = "[2,2,2,2,6,7,2,2,2,7,8,2,2,2,8]",
                     *plain = "[6,7,8,6,7,8,2,7,8,6,7,8,6,7,8]";

}  // namespace

// In free spins the middle reels start and land together, and a giant wins in their place; then each is itself again.
TEST(JoinedReels, AreOneWhileFreeSpinsRun) {
  SlotTable table("Ridge");
  auto& spinner = dynamic_cast<FlexReelsSpinner&>(*table.view->ReelsSpinner());
  auto alpha = [&](int reel) {
    return table.view->Host()->Child("Reels/Reel_" + std::to_string(reel))->Get<CanvasGroup>()->GetAlpha();
  };
  struct Stop {
    int reel;
    double time;
  };
  std::vector<Stop> stops;
  double time = 0;
  spinner.ReelStopping.Subscribe(&table.world, [&](int reel) { stops.push_back({reel, time}); });
  auto spin = [&](const char* window, const char* rest) {
    table.casino->games->ForceAnswer("ridge", Answer(window, rest));
    stops.clear();
  };
  auto until = [&](auto happens) {
    for (int i = 0; i < 2'000 && !happens(); ++i) {
      table.world.Step(0.02f);
      time += 0.02;
    }
  };
  spin(scatters, R"("special":{"symb":1,"deg":3,"fs_win":1},"fs_left":1)");
  table.casino->games->ForceAnswer(
      "ridge", Answer(giant, R"("line_wins":[{"symb":2,"line":0,"deg":4,"win":5,"pc":4}],"cumul_win":5,"fs_left":0)"));
  table.game->Play(1);
  until([&] { return stops.size() == 5; });
  EXPECT_LT(stops[1].time, stops[2].time);
  EXPECT_EQ(alpha(2), 1);
  stops.clear();
  until([&] { return stops.size() == 5; });
  EXPECT_LT(stops[0].time, stops[1].time);
  EXPECT_EQ(stops[1].time, stops[3].time);
  EXPECT_LT(stops[3].time, stops[4].time);
  EXPECT_EQ(alpha(2), 0);
  EXPECT_EQ(alpha(5), 1);
  ReelBase* large = spinner.Giant();
  until([&] { return large->GetTwinSymbol(0)->Group()->GetAlpha() == 1; });
  EXPECT_EQ(large->GetSymbolInfo(0)->Id, 2);
  EXPECT_EQ(large->GetTwinSymbol(0)->SymbolId(), 2);
  EXPECT_NEAR(
      (large->GetTwinSymbol(0)->Host()->WorldCenter() - spinner.ReelAt(2)->GetSymbolOnReel(1)->Host()->WorldCenter())
          .Length(),
      0, 0.5f);
  for (int row = 0; row < 3; ++row) EXPECT_EQ(spinner.ReelAt(2)->GetTwinSymbol(row)->Group()->GetAlpha(), 0);
  ASSERT_TRUE(table.Rest());
  spin(plain, R"("fs_left":0)");
  ASSERT_TRUE(table.Round());
  EXPECT_FALSE(spinner.Giant());
  EXPECT_EQ(alpha(2), 1);
  EXPECT_EQ(alpha(5), 0);

  // Who comes back into a series finds it as it was.
  spin(scatters, R"("special":{"symb":1,"deg":3,"fs_win":2},"fs_left":2)");
  table.game->Play(1);
  until([&] { return stops.size() == 5; });
  table.Leave();
  EXPECT_FALSE(spinner.Giant());
}
