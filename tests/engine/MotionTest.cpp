#include <gtest/gtest.h>

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/DrawPath.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Polyline.h"

using namespace engine;

namespace {

struct Motion : testing::Test {
  World world;
  Object* object = Object::New("Thing", nullptr);
  std::string said;
  std::function<void()> Say(std::string what) {
    return [this, what] { said += what; };
  }
  float X() const { return object->Rect().position.x; }
};

}  // namespace

TEST_F(Motion, EveryEasingBeginsAndEndsWhereItShould) {
  for (const auto& entry : NamesOf(Ease::Linear)) {
    EXPECT_NEAR(Eased(entry.value, 0), 0, 1e-3) << entry.name;
    EXPECT_NEAR(Eased(entry.value, 1), 1, 1e-3) << entry.name;
  }
  EXPECT_GT(Eased(Ease::OutBack, 0.7f), 1);
  Curve curve = ReadValue<Curve>(*Json::Parse("[[0,0],[0.5,1.2],[1,1]]"));
  EXPECT_FLOAT_EQ(curve(0.5f), 1.2f);
  EXPECT_FLOAT_EQ(curve(3), 1);
}

TEST_F(Motion, TweensDelayLoopCompleteAndDie) {
  MoveXTo(object, 100, 1)
      .SetEase(Ease::Linear)
      .SetDelay(0.5f)
      .SetLoops(2, Loops::Yoyo)
      .OnStart(Say("s"))
      .OnLoop(Say("l"))
      .OnComplete(Say("c"))
      .OnKill(Say("k"));
  object->SetPosition({20, 0});  // the start is read after the delay
  world.Run(1, 0.25f);
  EXPECT_NEAR(X(), 60, 1);
  world.Run(2, 0.25f);
  EXPECT_NEAR(X(), 20, 1e-3);
  EXPECT_EQ(said, "sllck");

  said.clear();
  MoveXTo(object, 100, 1).OnComplete(Say("c")).OnKill(Say("k"));
  world.Step(0.1f);
  KillTweens(object);
  EXPECT_EQ(said, "k");
  MoveXTo(object, 100, 1).OnComplete(Say("c"));
  KillTweens(object, true);
  EXPECT_EQ(X(), 100);
  EXPECT_EQ(said, "kc");

  // One that ends with its owner touches nothing any more.
  Object* gone = Object::New("Gone", nullptr);
  MoveXTo(gone, 5, 1).OnComplete(Say("!"));
  gone->Destroy();
  world.Run(2);
  EXPECT_EQ(said, "kc");
}

TEST_F(Motion, SequencesPlayInOrderAndAgain) {
  Sequence all(object);
  all.AppendCallback(Say("1"))
      .Append(MoveXTo(object, 10, 1).OnComplete(Say("2")))
      .AppendInterval(1)
      .AppendCallback(Say("3"));
  all.SetAutoKill(false).OnComplete(Say("4"));
  world.Run(2.5f, 0.25f);
  EXPECT_EQ(said, "1234");
  EXPECT_EQ(X(), 10);
  all.Restart();
  EXPECT_EQ(X(), 0);
  world.Run(1.5f, 0.25f);
  EXPECT_EQ(said, "123412");
  all.Complete();
  EXPECT_EQ(said, "12341234");
  all.PlayBackwards();
  world.Run(3, 0.25f);
  EXPECT_NEAR(X(), 0, 1e-3);
}

TEST_F(Motion, ASequenceLetsGoOfWhatIsGoneOrTakenOver) {
  Object *gone = Object::New("Gone", nullptr), *taken = Object::New("Taken", nullptr);
  Sequence(object)
      .Append(MoveXTo(gone, 5, 1).OnComplete(Say("!")))
      .Join(MoveXTo(taken, 10, 1).SetEase(Ease::Linear))
      .Append(MoveXTo(object, 10, 1).OnComplete(Say("end")));
  world.Run(0.5f, 0.25f);
  gone->Destroy();
  KillTweens(taken);
  taken->SetPosition({77, 0});
  world.Run(2, 0.25f);
  EXPECT_EQ(taken->Rect().position.x, 77);
  EXPECT_EQ(said, "end");

  // What is kept has it back the next time.
  Sequence kept(object);
  kept.Append(MoveXTo(taken, 10, 1)).SetAutoKill(false);
  world.Run(0.5f, 0.25f);
  KillTweens(taken);
  kept.Restart();
  world.Run(1.5f, 0.25f);
  EXPECT_EQ(taken->Rect().position.x, 10);
}

TEST_F(Motion, WhatWasCalledOffStaysOff) {
  Sequence all(object);
  all.AppendCallback(Say("a")).AppendCallback([&] { all.Kill(); }).AppendCallback(Say("b")).OnComplete(Say("c"));
  world.Run(1, 0.5f);
  EXPECT_EQ(said, "a");

  Object* gone = Object::New("Gone", nullptr);
  CallLater(gone, 0.1f, Say("!")).OnStep([&] { gone->Destroy(); });
  world.Run(1, 0.5f);
  EXPECT_EQ(said, "a");

  // A panel that is opened again while it closes isn't switched off.
  auto* panel = Template::FromJson(*Json::Parse(R"({"components": [{"is": "TweenAnimation", "tweens": [
    {"id": "show", "what": "moveX", "to": 10, "duration": 1}]}]})"))
                    .Build<TweenAnimation>(nullptr);
  panel->Play("show");
  world.Run(1, 0.25f);
  panel->PlayBackwards("show", Say("closed"));
  world.Run(0.5f, 0.25f);
  panel->Play("show");
  world.Run(2, 0.25f);
  EXPECT_EQ(said, "a");
}

// Cut off in the middle, it is back at once. Moved meanwhile, it comes to rest where that has brought it.
TEST_F(Motion, WhatSwingsComesHome) {
  for (int i = 0; i < 3; ++i) {
    ShakePosition(object, 1, {30, 30});
    PunchPosition(object, {20, 0}, 1);
    world.Run(0.4f);
    EXPECT_NE(object->Rect().position, Vec2());
    KillTweens(object);
    EXPECT_EQ(object->Rect().position, Vec2());
  }
  MoveXTo(object, 100, 0.5f);
  world.Run(0.2f);
  ShakePosition(object, 1, {30, 30});
  PunchPosition(object, {20, 0}, 0.6f);
  world.Run(2);
  EXPECT_EQ(object->Rect().position, Vec2(100, 0));
}

TEST_F(Motion, PassesEndAtAnyPace) {
  int passes = 0;
  Tween pictures =
      TweenValue(object, 0, 1, 0.04f, [](float) {}).SetLoops(25).OnLoop([&] { ++passes; }).OnComplete(Say("end"));
  world.Run(1.1f, 1.0f / 60);
  EXPECT_EQ(passes, 25);
  EXPECT_EQ(said, "end");

  passes = 0;
  Tween blinking =
      TweenValue(object, 0, 1, 0.5f, [](float) {}).SetLoops(-1).SetAutoKill(false).OnLoop([&] { ++passes; });
  world.Run(1.1f, 0.1f);
  blinking.Complete();
  blinking.Restart();
  passes = 0;
  world.Run(5.1f, 0.1f);
  EXPECT_EQ(passes, 10);
}

// Whatever stands at its end already still starts from where the data says, in the very frame that plays it.
TEST_F(Motion, DataSaysWhereMotionStarts) {
  auto json = Json::Parse(R"({"components": [{"is": "TweenAnimation", "tweens": [
    {"id": "show", "what": "scale", "from": 0.5, "to": 1, "duration": 1}, {"id": "show", "what": "moveX", "at": 0.5, "from": 8, "to": 0, "duration": 1}]}]})");
  auto* popup = Template::FromJson(*json).Build<TweenAnimation>(nullptr);
  const RectTransform& rect = popup->Host()->Rect();
  for (int play = 0; play < 2; ++play) {
    popup->Play("show");
    EXPECT_EQ(rect.scale.x, 0.5f);
    world.Run(0.5f, 0.125f);
    EXPECT_NEAR(rect.scale.x, 0.75f, 0.01f);
    world.Run(0.5f, 0.125f);
    EXPECT_NEAR(rect.position.x, 4, 0.01f);
    world.Run(1, 0.125f);
    EXPECT_EQ(rect.scale.x, 1);
    EXPECT_EQ(rect.position.x, 0);
  }
}

TEST_F(Motion, WhatMovesForEverRestsWhileItIsHidden) {
  Object* pages = Template::FromJson(*Json::Parse(R"({"children": [
    {"name": "Left", "components": [{"is": "Canvas", "enabled": false}, {"is": "CanvasGroup"}], "children": [
      {"name": "Star", "components": [{"is": "TweenAnimation", "auto": "turn", "tweens": [{"id": "turn", "what": "rotate", "from": 0, "to": 360, "duration": 50, "loops": -1}]}]}]},
    {"name": "Shown", "components": [{"is": "Canvas"}]}]})"))
                      .Build(nullptr);
  Object *left = pages->Child("Left"), *star = left->Child("Star");
  auto moves = [&] {
    world.Run(0.1f);
    float before = star->Rect().rotation;
    world.Run(0.5f);
    return star->Rect().rotation != before;
  };
  EXPECT_FALSE(moves());
  left->Get<Canvas>()->SetEnabled(true);
  EXPECT_TRUE(moves());
  left->Get<CanvasGroup>()->SetAlpha(0);
  EXPECT_FALSE(moves());
  star->SetParent(pages->Child("Shown"));
  EXPECT_TRUE(moves());
  star->SetActive(false);
  star->SetParent(left);
  star->SetActive(true);
  EXPECT_FALSE(moves());
}

TEST_F(Motion, ClipsEndPassMarksAndNeverHang) {
  auto json = Json::Parse(R"({"components": [{"is": "ClipPlayer", "clips": [
    {"name": "jump", "marks": {"top": 0.5}, "tweens": [{"what": "moveY", "from": 5, "to": 50, "duration": 1}]}]}]})");
  auto* player = Template::FromJson(*json).Build<ClipPlayer>(nullptr);
  player->Passed.Subscribe(player, [&](const std::string& mark) { said += mark; });
  player->Play("jump", false, Say(" done"));
  world.Run(0.3f);
  EXPECT_GT(player->Host()->Rect().position.y, 5);
  player->SetTimeScale(0);
  world.Run(3);
  EXPECT_EQ(said, "");
  player->SetTimeScale(1);
  world.Run(1);
  EXPECT_EQ(said, "top done");
  player->Play("missing", true, Say(" anyway"));
  EXPECT_EQ(said, "top done");  // never within the call
  world.Step(0.01f);
  world.Step(0.01f);
  EXPECT_EQ(said, "top done anyway");
}

TEST_F(Motion, DesignersSeeTheWayOfWhatFliesWhileItDoes) {
  Object* layer = Object::New("Layer", nullptr);
  layer->SetPivot({0, 1});
  layer->SetPosition({30, -20});
  Object* coin = Object::New("Coin", layer);
  auto fly = [&] { FollowPath(coin, {{0, 0}, {50, 80}, {100, 0}}, PathKind::CatmullRom, 1).SetEase(Ease::Linear); };
  fly();
  EXPECT_FALSE(layer->Child("Path"));
  SetPathsShown(true);
  fly();
  SetPathsShown(false);
  auto* line = layer->GetBelow<Polyline>();
  ASSERT_TRUE(line);
  for (size_t i : {size_t{0}, line->Points().size() / 2, line->Points().size() - 1}) {
    Vec2 drawn = line->Host()->World()(line->Points()[i]);
    Vec2 wanted = i == 0 ? Vec2{0, 0} : i + 1 == line->Points().size() ? Vec2{100, 0} : Vec2{50, 80};
    EXPECT_LT((drawn - wanted).Length(), 1) << i;
  }
  EXPECT_EQ(line->Host()->ChildCount(), 3);  // its points
  world.Run(1.2f);
  EXPECT_FALSE(layer->Child("Path"));
}
