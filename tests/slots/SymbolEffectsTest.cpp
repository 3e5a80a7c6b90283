#include <gtest/gtest.h>

#include "engine/files/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "slots/spare/StackedSymbolsAnimations.h"
#include "slots/symbols/SymbolsGroupEffectController.h"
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
    "children": [{"name": "A", )" +
                     std::string(part) + R"(}, {"name": "B", )" + part + "}]}";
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

TEST(SymbolsGroupEffect, ANewGroupReplacesTheOneShown) {
  World world;
  auto* effect = Template::FromJson(*Json::Parse(R"({"components": [{"is": "SymbolsGroupEffectController",
      "reelsAmount": 2, "symbolsPerReel": 1, "pathPoints": ["A", "B", "C", "D", "E", "F"],
      "effect": {"components": [{"is": "SymbolsGroupEffect", "symbolEdgeFX": {"components": [{"is": "Particles", "speed": 0}]}}]}}],
    "children": [{"name": "A"}, {"name": "B"}, {"name": "C"}, {"name": "D"}, {"name": "E"},
                 {"name": "F", "rect": {"position": [100, -100]}}]})"))
                     .Build<SymbolsGroupEffectController>(nullptr);
  for (int i = 0; i < 5; ++i)
    effect->Host()->Child(std::string(1, static_cast<char>('A' + i)))->SetPosition({i % 3 * 50.0f, i / 3 * -100.0f});
  effect->Activate({0});
  effect->Activate({1});
  world.Run(2);
  auto shown = effect->GetAllBelow<SymbolsGroupEffect>();
  ASSERT_EQ(shown.size(), 1);
  auto edges = shown[0]->GetAllBelow<Particles>();
  ASSERT_EQ(edges.size(), 4);
  for (const auto& spark : edges[0]->Flying()) {  // along the left edge, from its lower end
    Vec2 place = edges[0]->Host()->World()(spark.place);
    EXPECT_NEAR(place.x, 50, 0.1f);
    EXPECT_TRUE(place.y <= 0.1f && place.y >= -100.1f);
  }
  effect->Deactivate();
  world.Run(2);
  EXPECT_TRUE(effect->GetAllBelow<SymbolsGroupEffect>().empty());
}

// A stack moves by pictures, or by tweens when the player wants less of it; either way it ends and hides.
TEST(StackedSymbols, PlayInFullOrLightlyAndEnd) {
  const char* text = R"({"components": [{"is": "StackedSymbolsAnimations",
      "animations": [{"type": "Double", "animation": ["Full"], "tweenAnimation": ["Light"]}]}], "children": [
    {"name": "Full", "components": [{"is": "CanvasGroup", "alpha": 0}, {"is": "FrameAnimationSequence", "animations": ["./Sheet"]}],
     "children": [{"name": "Sheet", "components": [{"is": "Image"}, {"is": "FrameAnimation", "sprite": ".:Image",
       "spritesContainer": {"sprites": ["effects/coin_1", "effects/coin_2"]}}]}]},
    {"name": "Light", "components": [{"is": "StackSymbolTweenAnimation", "tweenAnimation": ".:TweenAnimation", "icon": ".:Image"},
       {"is": "Image"}, {"is": "TweenAnimation", "tweens": [{"what": "scale", "to": 2, "duration": 0.2}]}]}]})";
  for (int lessMotion : {0, 1}) {
    engine::Preferences::Shared().Set("UseFullAnimations", lessMotion);
    World world;
    auto* stack = Template::FromJson(*Json::Parse(text)).Build<StackedSymbolsAnimations>(nullptr);
    auto* group = stack->Host()->Child("Full")->Get<CanvasGroup>();
    Object* light = stack->Host()->Child("Light");
    world.Step(0.01f);
    stack->Play(StackedSymbolType::Quintuple, 0, 0);  // unknown here: a log line
    EXPECT_FALSE(stack->IsPlay());
    for (bool stopped : {false, true}) {
      stack->Play(StackedSymbolType::Double, 30, 0);
      world.Run(0.05f);
      EXPECT_TRUE(stack->IsPlay());
      EXPECT_EQ(group->GetAlpha(), 1);
      EXPECT_EQ(light->Get<Image>()->IsEnabled(), lessMotion == 1);
      if (stopped) stack->Stop();
      else world.Run(0.5f);
      EXPECT_FALSE(stack->IsPlay());
      EXPECT_EQ(group->GetAlpha(), 0);
      EXPECT_FALSE(light->Get<Image>()->IsEnabled());
    }
  }
}
