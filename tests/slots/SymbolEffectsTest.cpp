#include <gtest/gtest.h>

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "slots/symbols/FrameAnimationSequence.h"
#include "slots/symbols/SymbolsGroupEffectModel.h"

using namespace slots;

// Numbers are corners of cells in a window of 5 x 3: six in a row, from the upper left.
TEST(SymbolsGroupEffect, OutlinesEachGroup) {
  using Outlines = std::vector<std::vector<int>>;
  SymbolsGroupEffectModel model({}, 5, 3);
  EXPECT_EQ(model.GetOutlines({}), Outlines{});
  EXPECT_EQ(model.GetOutlines({0, 1}), (Outlines{{6, 0, 1, 2, 8, 7, 6}}));
  EXPECT_EQ(model.GetOutlines({0, 6}), (Outlines{{6, 0, 1, 7, 6}, {13, 7, 8, 14, 13}}));  // they only touch
  EXPECT_EQ(model.GetOutlines({1, 5}), (Outlines{{7, 1, 2, 8, 7}, {12, 6, 7, 13, 12}}));
  EXPECT_EQ(model.GetOutlines({0, 1, 2, 5, 7, 10, 11, 12}),
            (Outlines{{6, 0, 1, 2, 3, 9, 15, 21, 20, 19, 18, 12, 6}, {8, 7, 13, 14, 8}}));  // with a hole
}

TEST(FrameAnimation, SequencePlaysEachOnceAndSaysSo) {
  World world;
  const char* part = R"("components": [{"is": "Image"}, {"is": "FrameAnimation", "sprite": "./:Image",
    "spritesContainer": {"sprites": ["effects/coin_1", "effects/coin_2", "effects/coin_3", "effects/coin_4"]}}])";
  std::string text = R"({"components": [{"is": "FrameAnimationSequence", "animations": ["A", "B"]}],
    "children": [{"name": "A", )" + std::string(part) + R"(}, {"name": "B", )" + part + "}]}";
  auto* sequence = Template::FromJson(*Json::Parse(text)).Build<FrameAnimationSequence>(nullptr);
  std::vector<std::string> shown;
  int completed = 0;
  sequence->SequenceCompleted.Subscribe(&world, [&] { ++completed; });
  for (int round = 0; round < 2; ++round) {
    shown.clear();
    sequence->Play();
    for (int i = 0; i < 60; ++i) {  // a picture lasts a twentieth of a second
      world.Step(0.01f);
      for (const char* name : {"A", "B"}) {
        Image* image = sequence->Host()->Child(name)->Get<Image>();
        if (!image->IsEnabled() || !image->GetPicture()) continue;
        std::string now = name + image->GetPicture()->Name().substr(13);
        if (shown.empty() || shown.back() != now) shown.push_back(now);
      }
    }
    EXPECT_EQ(completed, round + 1);
  }
  EXPECT_EQ(shown, (std::vector<std::string>{"A1", "A2", "A3", "A4", "B1", "B2", "B3", "B4"}));
}
