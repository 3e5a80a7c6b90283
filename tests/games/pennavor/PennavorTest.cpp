#include "games/pennavor/Dice.h"
#include "support/SlotTable.h"

INSTANTIATE_TEST_SUITE_P(Pennavor, EverySlot, testing::Values("Pennavor"));
INSTANTIATE_TEST_SUITE_P(Pennavor, FeatureLeaving, testing::Values(Feature{"Pennavor", "money", 24}, Feature{"Pennavor", "chest-light", 70}, Feature{"Pennavor", "island-giant", 60}), NameOfFeature);
INSTANTIATE_TEST_SUITE_P(Pennavor, FeatureAnswers,
                         testing::Values(Answers{"Pennavor", {{"lose", "Stop Reset "}, {"lighthouse", "Stop ShowWinLines ShowResult Reset "}, {"money", "Anticipate Stop PlayBonusGame Reset "}, {"chest-light", "Anticipate Stop PlayBonusGame Reset "}, {"chest-mirror", "Anticipate Stop PlayBonusGame Reset "}, {"island-giant", "Anticipate Stop PlayBonusGame Reset "}}}));

// Whatever the way to her next find, the dice tell it.
TEST(PennavorDice, ShowEachWayOfTheChart) {
  engine::Random random(4);
  for (int steps = 1; steps <= 18; ++steps)
    for (int i = 0; i < 100; ++i) {
      std::vector<int> faces = games::pennavor::Dice::FacesFor(steps, random);
      EXPECT_EQ(std::accumulate(faces.begin(), faces.end(), 0), steps);
      EXPECT_TRUE(faces.size() <= 3 && std::ranges::all_of(faces, [](int face) { return face >= 1 && face <= 6; })) << steps;
    }
}
