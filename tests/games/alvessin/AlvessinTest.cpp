#include "games/alvessin/Alvessin.h"

#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Alvessin, EverySlot, testing::Values("Alvessin"));
INSTANTIATE_TEST_SUITE_P(Alvessin, FeatureLeaving,
                         testing::Values(Feature{"Alvessin", "five", 20}, Feature{"Alvessin", "free-spins", 60}),
                         NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Alvessin, FeatureAnswers,
                         testing::Values(Answers{"Alvessin",
                                                 {{"lose", "Stop Reset "},
                                                  {"windows", "Stop Reset "},
                                                  {"four", "Anticipate Stop ShowWinLines ShowResult Reset "},
                                                  {"five", "Anticipate Stop ShowWinLines ShowResult Reset "}}}));

// Whatever the shutters were doing, they leave open what the casino said, also for who stops the reels or comes back.
TEST(Alvessin, OpensTheWindowsThatWereDealt) {
  SlotTable table("Alvessin");
  auto open = [&] {
    std::string all;
    for (Object* one : table.view->Host()->Child("Reels/Windows")->Children())
      all += one->Child("Shutter")->Rect().scale.y < 0.5f ? 'o' : '-';
    return all;
  };
  for (float stop : {0.0f, 0.9f, 1.9f, 3.1f}) {
    SCOPED_TRACE(stop);
    table.casino->games->Force("alvessin", "windows");
    table.game->Play(1);
    table.world.Run(stop, 0.05f);
    if (stop > 0) table.view->ForcedStopReels();
    ASSERT_TRUE(table.Rest());
    EXPECT_EQ(open(), "----o--ooo");
  }
  table.casino->games->Force("alvessin", "free-spins");
  ASSERT_TRUE(table.Round());
  EXPECT_EQ(open(), "----------") << "the street sleeps again";
}

// A second panel stands in place of the main one only as long as it is active.
TEST(Alvessin, ShowsOneOfTwoPanels) {
  SlotTable table("Alvessin");
  auto* panels = Template::FromJson(*Json::Parse(R"({"name": "Panels", "components": [{"is": "AlvessinBonusFiveMask",
      "mainCanvasGroup": "./Main:CanvasGroup", "canvasGroup": "./Five:CanvasGroup"}], "children": [
      {"name": "Main", "components": [{"is": "CanvasGroup"}]},
      {"name": "Five", "components": [{"is": "CanvasGroup", "alpha": 0}]}]})"))
                     .Build<games::alvessin::AlvessinBonusFiveMask>(table.view->Host());
  const auto shown = [&](const char* name) { return panels->Host()->Child(name)->Get<CanvasGroup>()->GetAlpha(); };
  panels->Activate({});
  EXPECT_EQ(shown("Main") + 2 * shown("Five"), 2);
  panels->Deactivate();
  EXPECT_EQ(shown("Main") + 2 * shown("Five"), 1);
}
