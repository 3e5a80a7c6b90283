#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRectFaster.h"
#include "engine/ui/Touch.h"
#include "engine/ui/UIExtensions.h"

using namespace engine;

namespace {

std::vector<std::string> heard;

struct Listener : Component, IPointerClick {
  void OnPointerClick(PointerEvent&) override { heard.push_back("click " + Host()->Name()); }
};
struct Counter : Component {
  int frames = 0;
  void OnFrame() override { ++frames; }
};
const Component::Known<Listener> listener("TouchListener");
const Component::Known<Counter> counter("FrameCounter");

struct Door : Component {
  bool open = false;
  void Open(bool on) { open = on; }
};
const Component::Known<Door> door("TestDoor");
const Action::Known openDoor("Open", &Door::Open);

struct TouchTest : testing::Test {
  World world;
  Object* screen = nullptr;
  void SetUp() override { heard.clear(); }
  void Build(const std::string& json) {
    screen = Template::FromJson(*Json::Parse(json)).Build(nullptr);
    world.Run(0.05f);
  }
  std::vector<std::string> Tap(Vec2 place) {
    heard.clear();
    Touch::Current().Tap(place);
    world.Run(0.1f);
    return std::exchange(heard, {});
  }
  std::vector<std::string> Tap(const char* path) {
    heard.clear();
    Touch::Current().Tap(screen->Child(path));
    world.Run(0.1f);
    return std::exchange(heard, {});
  }
};
using Heard = std::vector<std::string>;

}  // namespace

TEST_F(TouchTest, TheTopmostIsTouchedAndItsNearestTakerHears) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Below", "rect": {"size": 400}, "components": [{"is": "Image"}, {"is": "TouchListener"}]},
    {"name": "Tile", "rect": {"size": 200}, "components": [{"is": "Image"}, {"is": "TouchListener"}], "children": [
      {"name": "Picture", "rect": {"size": 100}, "components": [{"is": "Image"}]},
      {"name": "Quiet", "rect": {"size": 100}, "components": [{"is": "Image", "raycast": false}]}]},
    {"name": "High", "rect": {"position": [0, 180], "size": 100}, "components": [{"is": "Canvas", "order": 3}, {"is": "Image"}, {"is": "TouchListener"}]},
    {"name": "Late", "rect": {"position": [0, 180], "size": 100}, "components": [{"is": "Image"}, {"is": "TouchListener"}]}]})");
  EXPECT_EQ(Tap("Tile/Picture"), Heard{"click Tile"});
  EXPECT_EQ(Tap(Vec2{640 + 150, 360}), Heard{"click Below"});
  EXPECT_EQ(Tap("High"), Heard{"click High"});
  screen->Child("High")->Get<Canvas>()->SetOverridesOrder(false);
  EXPECT_EQ(Tap(Vec2{640, 540}), Heard{"click Late"});
  screen->Child("Late")->SetScale({0, 1});  // nothing of it shows
  EXPECT_EQ(Tap(Vec2{640, 540}), Heard{"click High"});
  screen->Child("Tile")->SetAsFirst();
  std::string missed;
  Touch::Current().Missed.Subscribe(screen, [&](std::string text) { missed = text; });
  EXPECT_EQ(Tap("Tile"), Heard{"click Below"});
  EXPECT_NE(missed.find("Below"), missed.npos);
}

TEST_F(TouchTest, ACanvasThatIsOffHidesAndLivesOn) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Floor", "rect": {"stretch": 0}, "components": [{"is": "Image"}, {"is": "TouchListener"}]},
    {"name": "Page", "rect": {"stretch": 0}, "components": [{"is": "Canvas", "enabled": false}], "children": [
      {"name": "Plate", "rect": {"stretch": 0}, "components": [{"is": "Image"}, {"is": "TouchListener"}, {"is": "FrameCounter"}]}]}]})");
  auto* page = screen->Child("Page")->Get<Canvas>();
  EXPECT_EQ(Tap("Floor"), Heard{"click Floor"});
  EXPECT_GT(page->GetBelow<Counter>()->frames, 5);
  page->SetEnabled(true);
  EXPECT_EQ(Tap("Floor"), Heard{"click Plate"});
}

// Who taps twice means the same thing twice, whatever has opened over it meanwhile.
TEST_F(TouchTest, WhatHasJustComeTakesNoTapYet) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Floor", "rect": {"stretch": 0}, "components": [{"is": "Image"}, {"is": "TouchListener"}]},
    {"name": "Window", "rect": {"stretch": 0}, "components": [{"is": "CanvasGroup", "alpha": 0, "blocksRaycasts": false}, {"is": "Image"}, {"is": "Settling", "betweenTaps": 0.35}], "children": [
      {"name": "Ok", "rect": {"size": 200}, "components": [{"is": "Image"}, {"is": "TouchListener"}]}]}]})");
  auto* window = screen->Child("Window")->Get<CanvasGroup>();
  for (int i = 0; i < 2; ++i) {  // it opens again and again
    SetActive(window, false);
    world.Run(1);
    EXPECT_EQ(Tap("Floor"), Heard{"click Floor"});
    SetActive(window, true);
    for (int more = 0; more < 4; ++more) {  // he goes on as fast as he began
      EXPECT_EQ(Tap("Floor"), Heard{});
      world.Run(0.2f);
    }
    world.Run(0.2f);
    EXPECT_EQ(Tap("Floor"), Heard{"click Ok"});
  }
}

TEST_F(TouchTest, GroupsSayWhatAButtonMay) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Back", "rect": {"stretch": 0}, "components": [{"is": "Image"}, {"is": "TouchListener"}]},
    {"name": "Outer", "components": [{"is": "CanvasGroup"}], "children": [
      {"name": "Inner", "components": [{"is": "CanvasGroup"}], "children": [
        {"name": "Ok", "components": [{"is": "Image"}, {"is": "Button", "onClick": {"call": "Door:TestDoor.Open", "with": true}}]}]}]},
    {"name": "Door", "components": [{"is": "TestDoor"}]}]})");
  auto* outer = screen->Child("Outer")->Get<CanvasGroup>();
  auto* button = screen->GetBelow<Button>();
  auto* way = screen->GetBelow<Door>();
  outer->SetInteractable(false);
  EXPECT_EQ(button->CurrentState(), Selectable::State::Disabled);
  world.Run(0.2f);
  EXPECT_EQ(button->Target()->GetTint(), button->GetColors().disabled);
  EXPECT_EQ(Tap("Outer/Inner/Ok"), Heard{});  // and nothing behind it either
  EXPECT_FALSE(way->open);

  outer->SetInteractable(true);
  outer->SetBlocksRaycasts(false);
  EXPECT_EQ(Tap("Outer/Inner/Ok"), Heard{"click Back"});
  screen->Child("Outer/Inner")->Get<CanvasGroup>()->SetIgnoreParents(true);
  Touch::Current().Tap(button->Host());
  world.Step(0.01f);
  EXPECT_EQ(button->Target()->GetTint(), button->GetColors().pressed);  // in the frame of the touch
  world.Run(0.1f);
  EXPECT_TRUE(way->open);
}

// Asleep it has another picture. Awake it keeps its own: the one that it has been given last, too.
TEST_F(TouchTest, AButtonKeepsThePictureThatItIsGiven) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [{"name": "Choice", "components": [
    {"is": "Image", "picture": "plates/pill_dark"},
    {"is": "Button", "transition": "scale", "pictures": {"disabled": "plates/pill_off"}}]}]})");
  auto* image = screen->GetBelow<Image>();
  auto* button = screen->GetBelow<Button>();
  auto shown = [&] { return image->GetPicture()->Name(); };
  Tap("Choice");
  image->SetPictureName("plates/pill_chosen");
  Touch::Current().Select(nullptr);  // he has tapped beside it
  EXPECT_EQ(shown(), "plates/pill_chosen");
  button->SetInteractable(false);
  EXPECT_EQ(shown(), "plates/pill_off");
  button->SetInteractable(true);
  EXPECT_EQ(shown(), "plates/pill_chosen");
}

namespace {
const char* const list = R"({"components": [{"is": "Canvas"}], "children": [
  {"name": "View", "rect": {"size": [300, 400]}, "components": [{"is": "Image"}, {"is": "RectMask"}, {"is": "KIND", "horizontal": false, "content": "View/Content"}], "children": [
    {"name": "Content", "rect": {"anchors": [0, 1, 1, 1], "pivot": [0.5, 1], "size": [0, 2000]}, "children": [
      {"name": "Tile", "rect": {"anchors": [0.5, 1], "pivot": [0.5, 1], "size": [300, 500]}, "components": [{"is": "Image"}, {"is": "TouchListener"}]}]}]}]})";
}

TEST_F(TouchTest, AListIsDraggedThrownAndSpringsBack) {
  Build(Replace(list, "KIND", "ScrollView"));
  auto* scroll = screen->GetBelow<ScrollView>();
  Object* content = scroll->Content();
  Vec2 last;
  scroll->Changed.Subscribe(screen, [&](Vec2 part) { last = part; });
  Touch& touch = Touch::Current();

  touch.Drag({640, 300}, {640, 400}, 0.1f);  // the tile is dragged with the list, and not clicked
  world.Run(0.12f);
  EXPECT_NEAR(content->Rect().position.y, 100, 20);
  float thrown = content->Rect().position.y;
  EXPECT_GT(scroll->GetVelocity().y, 100);
  world.Run(5);
  EXPECT_GT(content->Rect().position.y, thrown + 50);
  EXPECT_EQ(scroll->GetVelocity(), Vec2{});
  EXPECT_EQ(heard, Heard{});
  EXPECT_NEAR(last.y, 1 - content->Rect().position.y / 1600, 0.001);

  // On a slow phone he lets go in the very frame in which he moves.
  touch.Press({640, 300});
  world.Step(0.07f);
  touch.Move({640, 400});
  touch.Release({640, 400});
  world.Step(0.07f);
  EXPECT_GT(scroll->GetVelocity().y, 500);
  scroll->StopMovement();

  scroll->SetNormalizedPosition({0, 1});
  EXPECT_NEAR(content->Rect().position.y, 0, 0.01);
  touch.Press({640, 400});
  touch.Move({640, 200});
  world.Run(0.05f);
  EXPECT_NEAR(content->Rect().position.y, -(1 - 1 / (200 * 0.55f / 400 + 1)) * 400, 1);  // it resists beyond its edge
  touch.Release({640, 200});
  world.Run(1);
  EXPECT_NEAR(content->Rect().position.y, 0, 0.5);

  EXPECT_EQ(Tap("View"), Heard{"click Tile"});
  scroll->draggable = false;  // as if it weren't there
  touch.Drag({640, 300}, {640, 400}, 0.1f);
  world.Run(0.2f);
  EXPECT_NEAR(content->Rect().position.y, 0, 0.5);
  scroll->draggable = true;
  touch.Scroll({640, 360}, {0, -1});
  world.Run(0.05f);
  EXPECT_NEAR(content->Rect().position.y, 60, 0.5);
}

TEST_F(TouchTest, ASwipeAcrossAListTurnsThePagesBelowIt) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Book", "rect": {"size": [600, 400]}, "components": [{"is": "Image"}, {"is": "ScrollView", "content": "Book/Pages", "vertical": false}], "children": [
      {"name": "Pages", "rect": {"size": [1800, 400]}, "children": [
        {"name": "List", "rect": {"stretch": 0}, "components": [{"is": "Image"}, {"is": "ScrollView", "content": "Book/Pages/List/Rows", "horizontal": false}], "children": [
          {"name": "Rows", "rect": {"size": [1800, 2000]}}]}]}]}]})");
  Object *pages = screen->Child("Book/Pages"), *rows = screen->Child("Book/Pages/List/Rows");
  float row = rows->Rect().position.y, page = pages->Rect().position.x;
  Touch::Current().Drag({640, 360}, {540, 380}, 0.1f);
  world.Run(0.12f);
  EXPECT_LT(pages->Rect().position.x, page - 60);
  EXPECT_EQ(rows->Rect().position.y, row);
  world.Run(3);
  Touch::Current().Drag({640, 360}, {650, 420}, 0.1f);
  world.Run(0.12f);
  EXPECT_GT(rows->Rect().position.y, row + 30);
}

TEST_F(TouchTest, SwipesInARowSpeedUpAndHoldingStops) {
  Build(Replace(list, "KIND", "ScrollRectFaster"));
  auto* scroll = screen->GetBelow<ScrollRectFaster>();
  scroll->swipeThresholdVelocity = 200;
  scroll->maxSwipeCount = 2;
  PointerEvent event;
  for (float factor : {1.5f, 2.0f, 2.0f}) {
    scroll->SetVelocity({0, 1000});
    scroll->OnEndDrag(event);
    EXPECT_FLOAT_EQ(scroll->GetVelocity().y, 1000 * factor);
  }
  scroll->SetVelocity({0, 500});
  Touch::Current().Press({640, 360});
  world.Run(0.1f);
  EXPECT_GT(scroll->GetVelocity().y, 0);
  world.Run(0.2f);
  EXPECT_EQ(scroll->GetVelocity().y, 0);
  Touch::Current().Release({640, 360});
  Touch::Current().Drag(Vec2{640, 300}, Vec2{640, 360}, 0.08f);  // a short flick is no holding
  world.Run(0.4f);
  EXPECT_GT(scroll->GetVelocity().y, 0);
}

TEST_F(TouchTest, TypingCountsCharacters) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Field", "rect": {"size": [300, 50]}, "components": [{"is": "Image"}, {"is": "InputField", "limit": 6, "placeholder": "Field/Hint"}], "children": [
      {"name": "Hint", "components": [{"is": "Text", "text": "Имя"}]},
      {"name": "Label", "rect": {"stretch": 0}, "components": [{"is": "Text"}]}]}]})");
  auto* input = screen->GetBelow<InputField>();
  Heard told;
  input->Changed.Subscribe(input, [&](std::string text) { told.push_back(text); });
  input->EndEdit.Subscribe(input, [&](std::string text) { told.push_back("end " + text); });
  input->Submitted.Subscribe(input, [&] { told.push_back("done"); });
  Touch& touch = Touch::Current();
  auto press = [&](const char* key, bool shift = false, bool control = false) {
    touch.KeyDown({key, shift, control});
    touch.KeyUp(key);
  };
  Tap("Field");
  touch.Type("Ан");
  touch.Type("на-Мария");  // only so much fits
  world.Step(0.01f);
  EXPECT_EQ(input->GetText(), "Анна-М");
  EXPECT_FALSE(screen->Child("Field/Hint")->IsActive());
  press("Backspace");
  press("Backspace");
  press("Left");
  press("Left", true);
  world.Step(0.01f);
  EXPECT_EQ(input->SelectedText(), "н");
  press("C", false, true);
  press("End");
  press("V", false, true);
  press("Return");
  press("Backspace");  // what he has to mend he mends at once
  world.Step(0.01f);
  EXPECT_EQ(told, (Heard{"Ан", "Анна-М", "Анна-", "Анна", "Аннан", "end Аннан", "done", "Анна"}));
  press("Return");
  Tap(Vec2{10, 10});
  EXPECT_FALSE(input->IsFocused());
  EXPECT_EQ(told.size(), 10u);
  input->SetTextSilently("");
  EXPECT_EQ(told.size(), 10u);

  input->SetContent(InputField::Content::Decimal);
  Tap("Field");
  touch.Type("1a.5.");
  Tap(Vec2{10, 10});  // leaving ends it
  EXPECT_EQ(told.back(), "end 1.5");

  // A form takes out what it doesn't take: the next letter still lands where the player types.
  input->SetContent(InputField::Content::Standard);
  input->SetTextSilently("");
  input->Changed.Subscribe(input, [&](std::string text) { input->SetText(Replace(text, "x", "")); });
  Tap("Field");
  touch.Type("Иван");
  press("Left");
  press("Left");
  touch.Type("x");
  touch.Type("у");
  world.Step(0.01f);
  Tap(Vec2{10, 10});
  EXPECT_EQ(input->GetText(), "Ивуан");
}

// Address, Tab, password: so people sign in, and password managers type.
// Back again, what he types replaces the address.
TEST_F(TouchTest, TabLeadsThroughAForm) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Covered", "rect": {"position": [0, 200], "size": [300, 50]}, "components": [{"is": "Image"}, {"is": "InputField"}]},
    {"name": "Cover", "rect": {"position": [0, 200], "size": [400, 90]}, "components": [{"is": "Image"}]},
    {"name": "Address", "rect": {"position": [0, 80], "size": [300, 50]}, "components": [{"is": "Image"}, {"is": "InputField"}]},
    {"name": "Password", "rect": {"size": [300, 50]}, "components": [{"is": "Image"}, {"is": "InputField", "content": "password"}]}]})");
  auto written = [&](const char* name) { return screen->Child(name)->Get<InputField>()->GetText(); };
  Touch& touch = Touch::Current();
  Tap("Address");
  touch.Type("a@b.c");
  touch.KeyDown({"Tab"});
  touch.Type("secret");
  touch.KeyDown({"Tab"});  // it repeats, and no field follows
  touch.KeyUp("Tab");
  world.Step(0.01f);
  EXPECT_EQ(written("Address") + " " + written("Password"), "a@b.c secret");
  touch.KeyDown({"Tab", true});
  touch.Type("d");
  world.Step(0.01f);
  EXPECT_EQ(written("Address") + " " + written("Password"), "d secret");
  touch.KeyDown({"Tab", true});
  touch.Type("e");
  world.Step(0.01f);
  EXPECT_EQ(written("Address") + written("Covered"), "de");
}

// He holds Enter on the sum a little too long: the bank's page that it opens mustn't take it for a "pay".
TEST_F(TouchTest, AHeldKeyIsNotForWhatItOpens) {
  struct Listener : Component, ITyping {
    Object* opens = nullptr;
    int heard = 0;
    void OnTyped(const std::string&) override {}
    void OnKey(const KeyPress&) override {
      if (++heard == 2 && opens) Touch::Current().Select(opens);
    }
  };
  auto *page = Object::New("Page", nullptr)->Add<Listener>(), *sum = Object::New("Sum", nullptr)->Add<Listener>();
  sum->opens = page->Host();
  Touch& touch = Touch::Current();
  touch.Select(sum->Host());
  for (int i = 0; i < 5; ++i) touch.KeyDown({"Return"});
  world.Step(0.01f);
  EXPECT_EQ(std::pair(sum->heard, page->heard), std::pair(2, 0));
  touch.KeyUp("Return");
  touch.KeyDown({"Return"});
  world.Step(0.01f);
  EXPECT_EQ(page->heard, 1);
}

// Whatever is pasted into a field that names no limit: the frame goes on, and the end of it shows.
TEST_F(TouchTest, AFieldTakesNoWholeBook) {
  Build(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Field", "rect": {"size": [300, 50]}, "components": [{"is": "Image"}, {"is": "InputField"}], "children": [
      {"name": "Label", "rect": {"stretch": 0}, "components": [{"is": "Text"}]}]}]})");
  auto* input = screen->GetBelow<InputField>();
  Tap("Field");
  Touch::Current().Type(std::string(100'000, 'i') + "end");
  world.Step(0.01f);
  EXPECT_EQ(input->GetText(), std::string(1000, 'i'));
  const std::string shown = input->Label()->GetText();
  EXPECT_GT(shown.size(), 10u);
  EXPECT_LT(shown.size(), 200u);
  EXPECT_LE(TextLayout::Measure(shown, input->Label()->Settings()).x, 300);
  EXPECT_GT(TextLayout::Measure(shown + "i", input->Label()->Settings()).x, 300);
}
