#include <fmt/format.h>
#include <gtest/gtest.h>

#include <unistd.h>

#include <fstream>

#include "engine/data/Assets.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

std::vector<std::string> told;

struct Teller : Component {
  std::string text = field("text");
  Ref<Teller> partner = field("partner");
  Ref<Object> place = field("place");
  int deep = field("deep", 7);

  void Tell(const char* what) { told.push_back(std::string(what) + " " + (text.empty() ? Host()->Name() : text)); }
  void OnCreate() override { Tell("create"); }
  void OnEnable() override { Tell("enable"); }
  void OnStart() override { Tell("start"); }
  void OnDisable() override { Tell("disable"); }
  void OnDestroy() override { Tell("destroy"); }
};
struct LoudTeller : Teller {
  void OnCreate() override { Tell("CREATE"); }
};

struct Runner : Component {
  Routine stored;
  std::string trail;

  Routine Simple() {
    trail += 'a';
    co_await NextFrame();
    trail += 'b';
    co_await Seconds(0.5);
    trail += 'c';
  }
  Routine StopsItself() {
    co_await NextFrame();
    trail += '1';
    StopRoutines();
    stored = Simple();  // what starts in the same call lives
    trail += '2';
    co_await NextFrame();
    trail += '!';
  }
  Routine Throws() {
    co_await NextFrame();
    throw std::runtime_error("on purpose");
  }
  Routine Holds(std::shared_ptr<int> thing) { co_await NextFrame(); }
  Routine Waits() {
    co_await Throws();
    trail += 'w';
  }
  void OnDestroy() override { Simple(); }  // too late: it must not outlive its memory
  void OnFrame() override {
    if (trail == "boom") {
      trail = "done";
      throw std::runtime_error("on purpose");
    }
  }
};

// Gives back what was lent to it.
struct Borrower : Component {
  Object* lent = nullptr;
  Object* home = nullptr;
  void OnDisable() override { lent->SetParent(home); }
  void OnDestroy() override { Host()->Child("Own")->SetParent(home); }  // too late
};

const Component::Known<Teller> teller;
const Component::Known<LoudTeller> loud;
const Component::Known<Runner> runner;

struct Scene : testing::Test {
  World world;
  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("marquell-scene-" + std::to_string(getpid()));
  void SetUp() override {
    told.clear();
    std::filesystem::create_directories(folder / "scenes");
    AddAssetFolder(folder);
  }
  void TearDown() override {
    RemoveAssetFolder(folder);
    std::filesystem::remove_all(folder);
    Template::ForgetAll();
  }
  void Write(const char* name, const char* text) { std::ofstream(folder / name) << text; }
};

}  // namespace

TEST_F(Scene, HooksRunInOrderOverAWholeScene) {
  Write("scenes/one.json", R"({"children": [
    {"name": "Keep", "survives": true, "components": [{"is": "Teller"}]},
    {"name": "A", "components": [{"is": "Teller"}], "children": [{"name": "A1", "components": [{"is": "Teller"}]}]},
    {"name": "Off", "active": false, "components": [{"is": "Teller"}]},
    {"name": "B", "components": [{"is": "Teller"}]}]})");
  world.LoadScene("one");
  world.Step(0.1f);
  EXPECT_EQ(told, (std::vector<std::string>{"create Keep", "create A", "create A1", "create B", "enable Keep",
                                            "enable A", "enable A1", "enable B"}));
  told.clear();
  world.Step(0.1f);
  EXPECT_EQ(told, (std::vector<std::string>{"start Keep", "start A", "start A1", "start B"}));

  told.clear();
  world.SceneUnloaded.Subscribe(&world, [](const std::string& name) { told.push_back("unloaded " + name); });
  world.LoadScene("one");  // again: the old one is gone before the first hook of the new one
  world.Step(0.1f);
  auto at = std::find(told.begin(), told.end(), "unloaded one");
  ASSERT_NE(at, told.end());
  EXPECT_EQ(std::count(told.begin(), at, "destroy A"), 1);
  EXPECT_EQ(std::count(told.begin(), told.end(), "destroy Keep"), 0);
  EXPECT_EQ(*(at + 1), "create Keep");
  EXPECT_EQ(world.FindAll<Teller>().size(), 5u);
}

TEST_F(Scene, TemplatesGrowSwapSetAndRefer) {
  Write("base.json", R"({"name": "Base", "components": [{"is": "Teller", "partner": "Row/Ok:Teller"}],
    "children": [{"name": "Row", "children": [{"name": "Ok", "rect": {"size": [10, 20]}, "components": [{"is": "Teller", "text": "ok"}]}]}]})");
  Write("grown.json", R"({"from": "base", "name": "Grown", "swap": {"Teller": "LoudTeller"},
    "set": {"Row/Ok:Teller.text": "changed", "Row/Ok.rect.size": [30, 40], ":Teller.deep": "9", ":Teller.place": "Extra"},
    "components": [{"is": "NoSuchThing"}], "children": [{"name": "Extra"}]})");
  Object* built = Template("grown").Build(nullptr);
  auto* top = built->Get<Teller>();
  ASSERT_TRUE(top && top->partner);
  EXPECT_EQ(top->partner->text, "changed");
  EXPECT_EQ(top->partner->Host()->Size(), (Vec2{30, 40}));
  EXPECT_EQ(top->deep, 9);
  EXPECT_EQ(top->place, built->Child("Extra"));
  EXPECT_EQ(told[0], "CREATE Grown");

  Object* copy = built->Copy(nullptr);
  EXPECT_EQ(copy->Get<Teller>()->partner, copy->Child("Row/Ok")->Get<Teller>());  // its own, not the original's
  Ref<Teller> partner = top->partner;
  built->Destroy();
  EXPECT_FALSE(partner);
  EXPECT_THROW(partner->Tell("?"), AbsentReference);
  EXPECT_EQ(Template("nowhere").Build(nullptr)->Name(), "nowhere");
}

// What is large is read and built in parts: nothing of it lives before it is whole, nor when that is given up.
TEST_F(Scene, LargeTemplatesComeInParts) {
  std::string rows;
  for (int i = 0; i < 99; ++i)
    rows += fmt::format(R"({{"name": "{}", "components": [{{"is": "Teller", "partner": "{}:Teller"}}]}},)", i, 98 - i);
  Write("rows.json", (R"({"name": "{name}", "children": [)" + rows + R"({"name": "End"}]})").c_str());
  Write("many.json", R"({"from": "rows", "with": {"name": "Many"}, "set": {"98:Teller.text": "last"}})");
  Write("more.json", R"({"from": "rows", "with": {"name": "More"}})");
  EXPECT_FALSE(Template::Preload("many"));
  EXPECT_FALSE(Template::Preload("more"));  // in turns
  Template::Forget("many");
  EXPECT_FALSE(Template::Preload("many"));
  EXPECT_TRUE(Template::Preload("more") && Template::Preload("many"));
  EXPECT_EQ(Template("more").Name(), "more");

  Template::Building(Template("many")).GoOn(0);
  Template::Building building(Template("many"));
  int parts = 1;
  for (; !building.GoOn(0); ++parts) world.Step(0.1f);
  EXPECT_GT(parts, 2);
  EXPECT_TRUE(told.empty() && world.Roots().empty());
  Object* built = building.Place(nullptr);
  EXPECT_EQ(built->Name(), "Many");
  EXPECT_EQ(built->Child("0")->Get<Teller>()->partner->text, "last");
  EXPECT_EQ(std::ranges::count(told, "create 50"), 1);
}

TEST_F(Scene, RoutinesWaitStopThemselvesAndFail) {
  auto* run = Object::New("Run", nullptr)->Add<Runner>();
  auto simple = run->Simple();
  EXPECT_EQ(run->trail, "a");  // at once, up to the first wait
  world.Step(0.1f);
  world.Step(0.1f);
  EXPECT_EQ(run->trail, "ab");
  world.time.scale = 0;
  world.Run(2);
  EXPECT_EQ(run->trail, "ab");  // the game's clock stands still
  world.time.scale = 1;
  world.Run(0.7f);
  EXPECT_EQ(run->trail, "abc");
  EXPECT_FALSE(simple.IsRunning());

  run->trail.clear();
  run->StopsItself();
  world.Run(1);
  EXPECT_EQ(run->trail, "1a2bc");

  run->trail.clear();
  run->Waits();
  world.Step(0.1f);
  EXPECT_EQ(run->trail, "w");

  run->Simple();
  run->Host()->SetActive(false);
  run->Host()->SetActive(true);
  world.Run(1);
  EXPECT_EQ(run->trail, "wa");

  auto thing = std::make_shared<int>();
  run->Holds(thing);
  world.Run(0.1f);
  EXPECT_EQ(thing.use_count(), 1) << "an ended routine keeps its memory";

  run->trail = "boom";
  world.Step(0.1f);
  world.Step(0.1f);
  EXPECT_EQ(run->trail, "done");  // the frame went on
  run->Host()->Destroy();
  world.Run(1);
}

TEST_F(Scene, EventsSurviveTheirHandlers) {
  struct Listener : Owner {
    Event<int>* event;
    std::unique_ptr<Listener>* victim = nullptr;
    int heard = 0;
    void Hear(int n) {
      heard += n;
      event->Unsubscribe(this, &Listener::Hear);
      if (victim) victim->reset();
    }
  };
  Event<int> event;
  Listener first;
  auto second = std::make_unique<Listener>();
  Listener third;
  first.event = second->event = third.event = &event;
  first.victim = &second;
  event.Subscribe(&first, &Listener::Hear);
  event.Subscribe(&first, &Listener::Hear);
  event.Subscribe(second.get(), &Listener::Hear);
  event.Subscribe(&third, &Listener::Hear);
  event.Raise(1);
  event.Raise(1);
  EXPECT_EQ(first.heard, 1);
  EXPECT_FALSE(second);
  EXPECT_EQ(third.heard, 1);
}

TEST_F(Scene, PlacesAgreeWhicheverWayTheyAreSaid) {
  Object* canvas = Object::New("Canvas", nullptr);
  canvas->SetRootArea({1280, 720});
  Object* panel = Object::New("Panel", canvas);
  panel->SetAnchors({0, 0}, {1, 1});
  panel->SetOffsets({10, 20}, {-30, -40});
  EXPECT_EQ(panel->Size(), (Vec2{1240, 660}));
  EXPECT_EQ(panel->OffsetMin(), (Vec2{10, 20}));
  panel->SetPivot({0, 1});
  Object* child = Object::New("Child", panel);
  child->SetAnchors({1, 0}, {1, 0});
  child->SetPosition({-100, 50});
  Vec2 place = child->WorldPosition();
  EXPECT_NEAR(place.x, panel->World()(panel->LocalArea().Max()).x - 100, 0.01f);
  child->SetParent(canvas, true);
  EXPECT_NEAR(child->WorldPosition().x, place.x, 0.01f);
  child->SetWorldPosition({640, 360});
  EXPECT_EQ(child->LocalPosition(), (Vec2{0, 0}));
}

TEST_F(Scene, WhatAViewGivesBackOutlivesIt) {
  Object *home = Object::New("Home", nullptr), *view = Object::New("View", nullptr);
  auto* borrower = view->Add<Borrower>();
  borrower->home = home;
  borrower->lent = Object::New("Lent", view);
  auto* teller = borrower->lent->Add<Teller>();
  Ref<Object> own = Object::New("Own", view);
  world.Step(0.1f);
  told.clear();
  view->Destroy();
  world.Step(0.1f);
  ASSERT_EQ(home->Children().size(), 1u);
  EXPECT_TRUE(teller->IsActive());
  EXPECT_EQ(told.back(), "enable Lent");
  EXPECT_FALSE(own);
}
