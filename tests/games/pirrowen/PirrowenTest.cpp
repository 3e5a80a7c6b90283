#include "engine/ui/Image.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Pirrowen, EverySlot, testing::Values("Pirrowen"));
INSTANTIATE_TEST_SUITE_P(Pirrowen, FeatureLeaving, testing::Values(Feature{"Pirrowen", "monsters", 40}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Pirrowen, FeatureAnswers,
                         testing::Values(Answers{"Pirrowen",
                                                 {{"lose", "Stop Reset "},
                                                  {"tall", "Stop ShowWinLines ShowResult Reset "},
                                                  {"respins", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"monsters", "Anticipate Stop PlayBonusGame Reset "},
                                                  {"bell", "Anticipate Stop PlayBonusGame Reset "}}}));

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
    for (int i = 0; i < times; ++i) dish->Get<Button>()->Clicked.Raise();
    table.world.Run(0.5f, 0.05f);
    return shown();
  };
  for (int dishes = 0; dishes < 2; ++dishes) {
    EXPECT_EQ(shown(), "Cover");
    EXPECT_EQ(touch(1), "Meat");
    EXPECT_EQ(touch(9), "Meat");
    EXPECT_EQ(touch(1), "Bones");
    EXPECT_FALSE(dish->Get<Button>()->GetInteractable());
    table.world.Run(5.5f, 0.05f);
  }
  touch(3);
  table.Leave();
  table.Open();
  EXPECT_EQ(shown(), "Cover");
}
