#include "shell/widgets/PrizeWheel.h"
#include "support/SlotTable.h"
#include "support/Told.h"

INSTANTIATE_TEST_SUITE_P(Istrova, EverySlot, testing::Values("Istrova"));
INSTANTIATE_TEST_SUITE_P(Istrova, FeatureLeaving,
                         testing::Values(Feature{"Istrova", "wilds", 5}, Feature{"Istrova", "jackpot", 14},
                                         Feature{"Istrova", "night", 30}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(
    Istrova, ToldByAnswers,
    testing::Values(
        Told{
            "Istrova",
            "ReelsAndClock",
            R"([{"initial_window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "wheel_triggered": true, "credit_prize": "1.00", "cumul_win": 1}])",
            {.said = {"You have won"}, .shows = {{0, 1}, {14, 7}}}},
        Told{
            "Istrova",
            "JackpotByItsName",
            R"([{"window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7], "wheel_triggered": true, "jackpot": {"type": "Minor"}, "cumul_win": 37}])",
            {.said = {"37"}, .unsaid = {"0.00 BYN"}}}),
    NameOfTold);

// Each prize of the clock counts once, and with the ways, whether the player lets the dial run out or stops it at once.
TEST(Istrova, TheClockPaysWhatItShows) {
  SlotTable table("Istrova");
  auto* wheel = table.view->GetBelow<shell::PrizeWheel>(Inactive::Include);
  int landed = 0;
  wheel->Landed.Subscribe(&table.world, [&] { ++landed; });
  for (const char* answer : {"times", "wilds", "money", "jackpot"})
    for (bool isHasty : {false, true}) {
      SCOPED_TRACE(answer);
      landed = 0;
      table.casino->games->Force("istrova", answer);
      table.game->Play(1);
      if (isHasty) table.Tap(wheel->Host()->Child("Stop"));
      ASSERT_TRUE(table.Rest()) << table.road;
      EXPECT_EQ(landed, 1);
      EXPECT_EQ(table.game->DataStorage().Win(), table.view->Output()->CumulWin);
      const std::vector<int>& window = table.view->Output()->LastWindow();
      for (int cell = 0; cell < 15; ++cell) {
        auto [reel, row] = table.view->Board().ReelAndRow(cell);
        EXPECT_EQ(reel->GetSymbolInfo(row)->Id, window[cell]) << cell;
      }
    }
}

// Until the casino has sent a clock, nobody knows what lies on it.
TEST(Istrova, TheClockPromisesNothingByItself) {
  SlotTable table("Istrova");
  auto* wheel = table.view->GetBelow<shell::PrizeWheel>(Inactive::Include);
  auto written = [&] {
    std::string all;
    for (int i = 0; i < wheel->Count(); ++i) all += wheel->Sector(i)->GetBelow<Text>()->GetText();
    return all;
  };
  EXPECT_EQ(wheel->Count(), 5);
  EXPECT_EQ(written(), "");
  ASSERT_TRUE(table.Round());
  EXPECT_NE(written(), "");
}

// The kind of free spins is asked for as the game opens, goes to the casino with each play, and comes back with a
// series.
TEST(Istrova, ThePlayerChoosesDayOrNight) {
  SlotTable table("Istrova");
  auto* choice = table.view->Host()->Child("Choice")->Get<CanvasGroup>();
  auto input = [&] { return table.game->DataStorage().Input().Int(); };
  table.world.Run(1, 0.05f);
  ASSERT_TRUE(choice->IsInteractable());
  slots::ReplayData watched;  // it decides nothing for him
  watched.BetAmount = 1;
  const Json night = *ReadDataFile("games/istrova/answers/night.json");
  Json series = night[size_t(0)]["output"], spins = Json::List();
  for (const Json& one : night.Items())
    if (&one != &night.Items().front()) spins.Add(one["output"]);
  series.Set("fs", spins);
  for (const Json& output : {*Json::Parse(R"({"window": [1,2,3,4,5, 6,7,8,1,2, 3,4,5,6,7]})"), series}) {
    watched.Output = output;
    ASSERT_TRUE(table.game->ReplayGame(watched));
    EXPECT_FALSE(choice->IsInteractable());
    ASSERT_TRUE(table.Rest()) << table.road;
    table.world.Run(1, 0.05f);
    EXPECT_NE(choice->IsInteractable(), table.view->ShowsTotal()) << output.Write();  // one after the other
    table.world.Run(12, 0.05f);
    ASSERT_TRUE(choice->IsInteractable()) << output.Write();
  }
  table.Tap(table.view->Host()->Child("Choice/Night"));
  EXPECT_EQ(input(), 2);
  EXPECT_FALSE(choice->IsInteractable());

  table.casino->games->Force("istrova", "night");
  table.game->Play(1);
  for (int i = 0; i < 4'000 && !table.view->IsFreeSpins(); ++i) table.world.Step(0.05f);
  ASSERT_TRUE(table.view->IsFreeSpins());
  ASSERT_TRUE(table.Rest());

  table.Leave();
  table.Open();
  table.world.Run(1, 0.05f);
  EXPECT_TRUE(choice->IsInteractable());
  ASSERT_TRUE(table.Round());  // without a choice
  EXPECT_FALSE(choice->IsInteractable());
  EXPECT_EQ(input(), 1);
}

// In its other dress a trail flies to the clock in place of the cuckoo.
TEST(Istrova, SendsATrailInItsOtherDress) {
  SlotTable table("Istrova");
  table.Leave();
  auto* game = Template("games/istrova/Dress").Build<SlotGame>(nullptr);
  game->Init(core::GameOf("istrova").number, [](bool) {}, nullptr);
  table.world.Step(0.05f);
  table.casino->games->Force("istrova", "times");  // three cuckoos
  game->Play(1);
  bool isTrail = false, isCuckoo = false;
  for (int i = 0; i < 400; ++i) {
    table.world.Step(0.05f);
    isTrail |= game->Host()->Child("Sky/Trail") != nullptr;
    isCuckoo |= game->Host()->Child("Sky/Cuckoo") != nullptr;
  }
  EXPECT_TRUE(isTrail && !isCuckoo);
}
