#include "engine/ui/Image.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Pirrowen, EverySlot, testing::Values("Pirrowen"));
INSTANTIATE_TEST_SUITE_P(Pirrowen, FeatureLeaving, testing::Values(Feature{"Pirrowen", "monsters", 40}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Pirrowen, FeatureAnswers,
                         testing::Values(Answers{"Pirrowen",
                                                 {{"lose", "Stop Reset "},
                                                  {"tall", "Stop ShowWinLines ShowResult Reset "},
                                                  {"respins", "Stop PlayBonusGame Reset "},
                                                  {"monsters", "Stop PlayBonusGame Reset "},
                                                  {"bell", "Stop PlayBonusGame Reset "}}}));

// The first touch lifts the cover, the eleventh leaves bones; then the next dish comes.
TEST(PirrowenDish, IsEatenInTenBites) {
  SlotTable table("Pirrowen");
  Object* dish = table.view->Host()->Child("Features/Dish");
  auto shown = [&] {
    std::string layers;
    for (const char* one : {"Cover", "Meat", "Bones"})
      if (dish->Child(one)->Get<Image>()->GetAlpha() == 1) layers += one;
    return layers;
  };
  auto touch = [&](int times) {
    for (int i = 0; i < times; ++i) table.Tap(dish);
    table.world.Run(0.5f, 0.05f);
    return shown();
  };
  for (int dishes = 0; dishes < 2; ++dishes) {
    EXPECT_EQ(shown(), "Cover");
    EXPECT_EQ(touch(1), "Meat");
    EXPECT_EQ(touch(9), "Meat");
    EXPECT_EQ(touch(1), "Bones");
    EXPECT_FALSE(dish->Get<Button>()->IsSwitchedOn());
    table.world.Run(5.5f, 0.05f);
  }
  touch(3);
  table.Leave();
  table.Open();
  EXPECT_EQ(shown(), "Cover");
}

// A monster that eats again in a later respin is worth more than before, never less. One that finds nothing to eat is
// worth what it brings.
TEST(Pirrowen, GoesOnFromWhatItHasEaten) {
  SlotTable table("Pirrowen");
  table.casino->games->ForceAnswer(
      "pirrowen",
      *Json::Parse(
          R"({"betAmount":1,"playPrize":17,"output":{"window":[10,10,10,10,10,10,3,4,5,6,7,8,3,4,5],"windowmisc":["1","1","1","1","1","1"],"way_wins":[],"cumul_win":17,"respins_left":3,"special":[{"respin_win":3,"pos":[0,1,2,3,4,5]}],
    "respins":{"respin_total_win":17,"respins":[
      {"non_prize_pos":[6,7,8,9,10,11,12,13,14],"new_prize_pos":[6],"window":[10,10,10,10,10,10,12,15,15,15,15,15,15,15,15],"windowmisc":["1","1","1","1","1","1","6","","","","","","","",""],"respins_left":3,"win1_anim":[{"from":[0,1,2,3,4,5],"to":6}]},
      {"non_prize_pos":[7,8,9,10,11,12,13,14],"new_prize_pos":[7],"window":[10,10,10,10,10,10,12,10,15,15,15,15,15,15,15],"windowmisc":["1","1","1","1","1","1","7","1","","","","","","",""],"respins_left":1,"win1_anim":[{"from":[7],"to":6}]},
      {"non_prize_pos":[8,9,10,11,12,13,14],"new_prize_pos":[8],"window":[10,10,10,10,10,10,12,10,12,15,15,15,15,15,15],"windowmisc":["1","1","1","1","1","1","7","1","3","","","","","",""],"respins_left":0}]}}})"));
  auto* sum = table.game->Host()->Child("Features/Sum/Amount")->Get<Text>();
  auto* lamps = table.game->Host()->Child("Frame/Lamps")->Get<TweenAnimation>();
  bool areLit = false;
  std::vector<std::string> shown;
  table.game->Play(1);
  for (int i = 0; i < 4000 && !(i > 40 && table.canPlay); ++i) {
    table.world.Step(0.05f);
    table.ClosePopups();
    if (shown.empty() || shown.back() != sum->GetText()) shown.push_back(sum->GetText());
    areLit |= lamps->IsPlaying("respins");
  }
  EXPECT_TRUE(areLit && !lamps->IsPlaying("respins"));
  ASSERT_GE(shown.size(), 5u);
  EXPECT_EQ(std::vector<std::string>(shown.end() - 4, shown.end()), (std::vector<std::string>{"12", "13", "14", "17"}));
}
