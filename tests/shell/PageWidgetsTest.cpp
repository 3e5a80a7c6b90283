#include <gtest/gtest.h>

#include <tuple>

#include "core/market/InfoMQContainer.h"
#include "core/time/ServerClock.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/data/Localization.h"
#include "engine/device/Clipboard.h"
#include "engine/scene/Template.h"
#include "engine/ui/Touch.h"
#include "services/device/ClipboardController.h"
#include "shell/carousel/SnapCarousel.h"
#include "shell/fields/UniversalNumericPad.h"
#include "shell/loading/LoadingOverlay.h"
#include "shell/pages/PageParameter.h"
#include "shell/spare/PasteButtons.h"
#include "shell/tabs/MarquellRulesPage.h"
#include "shell/timers/CountdownText.h"
#include "shell/timers/DigitalTimerAnimation.h"
#include "shell/widgets/TextCounter.h"
#include "support/Clock.h"
#include "support/Pages.h"

using namespace shell;

namespace {

struct PageWidgets : testing::Test {
  World world;
  Object* screen = nullptr;
  void Build(const std::string& children) {
    ControllersManager::Instance().RemoveAllControllers();
    screen = Template::FromJson(*Json::Parse(R"({"components": [{"is": "Canvas"}, {"is": "Raycaster"}], "children": )" +
                                             children + "}"))
                 .Build(nullptr);
    world.Step(0.02f);
  }
  template <class T> T* The() { return screen->GetBelow<T>(Inactive::Include); }
};

// ---- the keypad

struct Pad : PageWidgets {
  UniversalNumericPad* pad = nullptr;
  Pad() {
    Build(R"([{"from": "shell/NumericPad"}])");
    pad = UniversalNumericPad::Instance();
  }
  // What stands there after these keys ("<" deletes), and whether it may be used.
  std::string Type(std::string_view keys) {
    for (char key : keys)
      pad->Press(key == '<'   ? NumericPadKeyType::delete_
                 : key == '.' ? NumericPadKeyType::point
                              : static_cast<NumericPadKeyType>(key - '0'));
    return pad->InputValue() + (pad->ValidateInput(pad->InputValue()) ? " ok" : "");
  }
};

TEST_F(Pad, TakesWhatItsKindAllows) {
  using enum NumericPadInputType;
  struct Case {
    NumericPadInputType type;
    long long min;
    std::optional<long long> max;
    int limit;
    const char *keys, *stands;
  };
  const Case cases[] = {{Integer, 5, 100, 9, "05", "5 ok"},
                        {Integer, 5, 100, 9, "99999", "9999"},
                        {Integer, 0, {}, 0, "12345678901", "12345678901 ok"},
                        {Integer, 5, 100, 9, "4", "4"},
                        {Integer, 1, 100, 9, "1.5", "15 ok"},
                        {Decimal, 1, 5000, 9, ".5", "0.5"},
                        {Decimal, 1, 5000, 9, "12.345.6", "12.34 ok"},
                        {Decimal, 1, 5000, 9, "5000.99", "5000.99"},
                        {Decimal, 1, 5000, 9, "50001", "50001"},
                        {Decimal, 0, {}, 9, "0.<<7", "7 ok"},
                        {Custom, 0, {}, 5, "123456", "12345 ok"},
                        {Custom, 0, {}, 5, "0123", "0123"},
                        {Custom, 0, {}, 0, "0123", "123 ok"},
                        {Phone, 0, {}, 9, "291234567", "291234567 ok"},
                        {Phone, 0, {}, 9, "991234567", "991234567"}};
  for (const Case& one : cases) {
    pad->Open(pad, {.type = one.type, .min = one.min, .max = one.max, .charLimit = one.limit});
    EXPECT_EQ(Type(one.keys), one.stands) << one.keys;
  }
  pad->Open(pad, {.type = Custom, .value = "11111", .charLimit = 5});  // a code that was refused
  EXPECT_EQ(Type("2"), "2");
}

// The same sum typed key by key and pasted, in Nigeria and in Belarus, with and without cents.
TEST_F(Pad, ASumIsNeverLargerThanHeMeant) {
  const struct {
    const char *written, *nigeria, *nigeriaWhole, *belarus, *belarusWhole;
  } cases[] = {{"30", "30", "30", "30", "30"},
               {"2000.00", "2000.00", "2000", "2000.00", "2000"},
               {"2 000", "2000", "2000", "2000", "2000"},
               {"1500,50", "1500.50", "1500", "1500.50", "1500"},
               {"12ю50", "12.50", "12", "12.50", "12"},
               {"1500-50", "1500.50", "1500", "1500.50", "1500"},
               {"1.5", "1.5", "1", "1.5", "1"},
               {"1,5", "1.5", "1", "1.5", "1"},
               {".5", "0.5", "0", "0.5", "0"},
               {"ю50", "0.50", "0", "0.50", "0"},
               {"007", "7", "7", "7", "7"},
               {"0,500", "0.50", "0", "0.50", "0"},
               {"1,500", "1500", "1500", "1.50", "1"},
               {"1.500", "1.50", "1", "1.50", "1"},
               {"1500,500", "1500.50", "1500", "1500.50", "1500"},
               {"1,5000", "1.50", "1", "1.50", "1"},
               {"2,000.00", "2000.00", "2000", "2000.00", "2000"},
               {"2.000,50", "2000.50", "2000", "2000.50", "2000"},
               {"1 234 567.89", "1234567.89", "1234567", "1234567.89", "1234567"},
               {"2 000 5", "2000", "2000", "2000", "2000"},
               {"12,", "12.", "12", "12.", "12"},
               {"20 BYN", "20", "20", "20", "20"}};
  const struct {
    const char *copied, *nigeria, *belarus;
  } pasted[] = {{"2,000,5", "2000", ""},
                {"\t2\u00A0000,00\u202Fруб.\r\n", "", "2000.00"},
                {"₦5,000", "5000", ""},
                {"NGN 1,000,000", "1000000", ""},
                {"₦.50", "0.50", ""},
                {"20 BYN", "", "20"},
                {"100₽", "", ""},
                {"-50", "", ""},
                {"50\n60", "", ""},
                {"1,50,000", "", ""},
                {"1.500.000", "", ""},
                {"Order 500", "", ""},
                {"9999999999999999999999999999999999999999999999", "", ""},
                {"", "", ""}};
  auto stands = [&](const char* text, bool isWhole, bool isPasted) {
    pad->Open(pad, {.type = isWhole ? NumericPadInputType::Integer : NumericPadInputType::Decimal,
                    .value = "20",
                    .min = 5,
                    .max = 9'999'999});
    world.Step(0.02f);
    WriteClipboard(text);
    if (isPasted) pad->OnKey({.key = "V", .control = true});
    else
      for (const std::string& key : Characters(text)) pad->OnTyped(key);
    return pad->InputValue();
  };
  auto& words = Localization::Instance();
  for (bool isNigeria : {false, true}) {
    if (isNigeria) {
      core::InfoMQContainer::Use(std::make_shared<core::InfoMQContainer>(
          ReadRecord<core::InfoMQContainer>(*Json::Parse(R"({"typeServer": "Custom", "customPort": "localhost"})"))));
      words.ImportCsv(*ReadAssetText("Localizations/nigeria.words"), Localization::Import::Replace);
    }
    for (const auto& one : cases)
      for (bool isPasted : {false, true}) {
        if (isPasted && std::string_view(one.written) == "20 BYN") continue;
        EXPECT_EQ(stands(one.written, false, isPasted), isNigeria ? one.nigeria : one.belarus) << one.written;
        EXPECT_EQ(stands(one.written, true, isPasted), isNigeria ? one.nigeriaWhole : one.belarusWhole) << one.written;
      }
    for (const auto& one : pasted) EXPECT_EQ(stands(one.copied, false, true), isNigeria ? one.nigeria : one.belarus);
  }
  core::InfoMQContainer::Use(nullptr);
  words.ImportCsv("", Localization::Import::Replace);
}

TEST_F(Pad, ItsSumIsAFieldForTheKeyboard) {
  int paid = 0;
  pad->Open(pad,
            {.type = NumericPadInputType::Decimal, .value = "20", .min = 5, .max = 500, .onContinue = [&] { ++paid; }});
  world.Run(0.5f);
  auto& touch = Touch::Current();
  auto press = [&](KeyPress key, int frames = 1) {
    for (; frames > 0; --frames) {  // a held key repeats
      touch.KeyDown(key);
      world.Step(0.02f);
    }
    touch.KeyUp(key.key);
    world.Step(0.02f);
    return pad->InputValue();
  };
  auto type = [&](std::string_view text) {
    for (char one : text) touch.Type(std::string(1, one));
    world.Step(0.02f);
    return pad->InputValue();
  };
  Object* panel = pad->Host()->Child("Panel");
  EXPECT_EQ(type("30"), "30");
  EXPECT_FALSE(panel->Child("Amount/Text/Mark")->IsActive());
  press({.key = "A", .control = true});
  EXPECT_TRUE(panel->Child("Amount/Text/Mark")->IsActive());
  EXPECT_EQ(type("20.5"), "20.5");
  touch.Tap(panel->Child("Amount"));
  world.Run(0.2f);
  EXPECT_EQ(type("45"), "45");
  EXPECT_EQ(press({"Delete"}), "4");
  EXPECT_EQ(type("0"), "40");
  press({"Return"}, 5);
  EXPECT_EQ(paid, 1);
  Template::FromJson(*Json::Parse(R"({"rect": {"stretch": 0}, "components": [{"is": "Canvas", "order": 9},
      {"is": "Raycaster"}, {"is": "Image"}]})"))
      .Build(screen);  // a question
  press({"Return"});
  EXPECT_EQ(paid, 1);
}

TEST_F(Pad, OnlyWhoAskedLastHearsOfIt) {
  auto* first = screen->Add<Component>();
  auto* second = screen->Add<Component>();
  std::string heard;
  pad->Open(first, {.onChange = [&](const std::string& value) { heard += "first " + value + "; "; }});
  pad->Open(second, {.type = NumericPadInputType::Integer,
                     .value = "7",
                     .min = 5,
                     .max = 50,
                     .onChange = [&](const std::string& value) { heard += value + "; "; },
                     .onContinue = [&] { heard += "go; "; }});
  world.Run(0.5f);
  EXPECT_TRUE(pad->IsActive());
  Touch::Current().Tap(screen->Child("NumericPad/Panel/Keys/Five") ? screen->Child("NumericPad/Panel/Keys/Five")
                                                                   : screen->ChildAt(0)->Child("Panel/Keys/Five"));
  world.Run(0.2f);
  Type("5");        // the first key took the place of what stood there
  pad->Continue();  // 55 is too much, whoever says so
  Type("<");
  pad->Continue();
  EXPECT_EQ(heard, "5; 55; 5; go; ");
  second->Destroy();  // his page is gone
  world.Run(0.5f);
  EXPECT_FALSE(pad->IsActive());
}

}  // namespace

// ---- countdowns

TEST_F(PageWidgets, ACountdownFollowsTheClockAndEndsOnce) {
  DateTime now = DateTime(2026, 5, 1, 12, 0, 0, DateKind::Utc);
  Clock clock([&] { return now; });
  Build(
      R"([{"name": "Timer", "components": [{"is": "Text"}, {"is": "BasicCountdownTimer"}, {"is": "CountdownText"}]}, {"from": "shell/FlipTimer"}])");
  auto* timer = The<BasicCountdownTimer>();
  int ends = 0;
  timer->Completed.Subscribe(timer, [&] { ++ends; });
  auto pass = [&](double seconds) {
    now = now.AddSeconds(seconds);
    world.Run(1.1f);
  };
  timer->Init(now.AddSeconds(90061));
  timer->StartCountdown();
  EXPECT_EQ(The<Text>()->GetText(), "1 day 01:01:01");
  pass(86400);  // the phone slept
  EXPECT_EQ(The<Text>()->GetText(), "01:01:01");
  timer->Host()->SetActive(false);
  pass(4000);
  EXPECT_EQ(ends, 0);  // nobody sees it
  timer->Host()->SetActive(true);
  EXPECT_EQ(ends, 1);
  timer->Host()->SetActive(false);
  timer->Host()->SetActive(true);
  EXPECT_EQ(ends, 1);
  for (const char* none : {"", "soon", "99999999999999999"}) {
    timer->Init(std::string(none));
    timer->StartCountdown();
    EXPECT_EQ(The<Text>()->GetText(), "00:00:00");
  }

  // The casino's clock counts, not the phone's.
  SyncServerTime("Fri, 01 May 2026 12:00:00 GMT");
  timer->Init(DateTime(2026, 5, 1, 12, 1, 0, DateKind::Utc));
  EXPECT_NEAR(timer->SecondsLeft(), 60, 1);
  SyncServerTime("nonsense");
  now = DateTime(2026, 5, 1, 12, 0, 0, DateKind::Utc);
  SyncServerTime("Fri, 01 May 2026 12:00:00 GMT");
  EXPECT_EQ(ServerNow(), now);

  auto* flip = The<DigitalTimerAnimation>();
  auto shown = [&] {
    std::string digits;
    for (auto* digit : flip->GetAllBelow<DigitalAnimationTimerPart>()) digits += digit->CurrentText();
    return digits + (flip->GetBelow<DayPartTimer>() ? " +" + flip->GetBelow<DayPartTimer>()->DayAmount() : "");
  };
  for (auto [limit, days, digits] : {std::tuple(0, 2.125, "030000 +2"), {5, 2.125, "510000"}, {5, 4.25, "060000 +4"}}) {
    flip->InitTimer(limit);
    flip->SetDigitalTimer(now.AddDays(days));
    EXPECT_EQ(shown(), digits);
  }
}

// ---- amounts

TEST_F(PageWidgets, ACountThatWaitsIsNotEndedByTheOneBefore) {
  Build(
      R"([{"name": "Sum", "components": [{"is": "Text"}, {"is": "TextDelayedCounter", "text": "Sum:Text", "delayBeforeStart": 0.5, "countDuration": 1}]}])");
  auto* counter = The<TextDelayedCounter>();
  std::string heard;
  counter->StartChangingPrize.Subscribe(counter, [&] { heard += "start "; });
  counter->FinishChangingPrize.Subscribe(counter, [&] { heard += "end" + The<Text>()->GetText() + " "; });
  counter->UpdateValue(0, 10, false);
  world.Run(0.8f);
  counter->UpdateValue(10, 25, false);  // while the first one still counts
  world.Run(0.7f);
  EXPECT_EQ(heard, "start end10 start ");
  world.Run(1);
  EXPECT_EQ(heard, "start end10 start end25 ");
}

// Each count ends with a small pulse, also while the pulse of the one before it still runs.
TEST_F(PageWidgets, AmountsThatGrowInQuickSuccessionKeepTheirSize) {
  Build(
      R"([{"name": "Sum", "components": [{"is": "Text"}, {"is": "TextCounter", "text": "Sum:Text", "countDuration": 0.05}]}])");
  auto* counter = The<TextCounter>();
  for (int won = 0; won < 6; ++won) {
    counter->UpdateValue(won, won + 1, false);
    world.Run(0.15f, 0.02f);
  }
  world.Run(1, 0.05f);
  EXPECT_FLOAT_EQ(counter->Host()->Rect().scale.x, 1);
}

TEST_F(PageWidgets, AnAmountThatGrowsNeverLooksSmaller) {
  Build(R"([{"name": "Sum", "components": [{"is": "Text"}, {"is": "TextCounter", "text": "Sum:Text"}]}])");
  Decimal most = *Decimal::Parse("29.1");
  The<TextCounter>()->UpdateValue(most, 44, false);
  for (int frame = 0; frame < 60; ++frame) {
    world.Step(0.02f);
    auto shown = Decimal::Parse(The<Text>()->GetText());
    ASSERT_TRUE(shown && *shown >= most) << The<Text>()->GetText();
    most = *shown;
  }
  EXPECT_EQ(most, Decimal(44));
}

// ---- waiting

TEST_F(PageWidgets, ThePageIsCoveredAsLongAsAnybodyWaits) {
  Build(R"([{"from": "shell/LoadingOverlay"}])");
  auto* overlay = The<LoadingOverlay>();
  auto* group = The<CanvasGroup>();
  auto first = overlay->Show(), second = overlay->Show();
  EXPECT_TRUE(group->BlocksRaycasts());
  world.Run(0.1f);
  EXPECT_EQ(group->GetAlpha(), 0);  // most answers are quicker than that
  world.Run(0.5f);
  EXPECT_EQ(group->GetAlpha(), 1);
  first.reset();
  EXPECT_TRUE(overlay->IsShown());
  bool givenUp = false;
  first = overlay->Show([&] { givenUp = true; });
  second.reset();
  world.Run(31, 0.1f);
  EXPECT_TRUE(givenUp);
  EXPECT_FALSE(group->BlocksRaycasts());
  auto third = overlay->Show();
  first.reset();  // the late one ends nobody else's
  EXPECT_TRUE(overlay->IsShown());
}

// ---- carousels

TEST_F(PageWidgets, StepsPassOverWhatIsExcluded) {
  Build(R"([{"name": "All", "components": [{"is": "PagesCarousel"}], "children": [
    {"components": [{"is": "DefaultCarouselPage"}]}, {"components": [{"is": "DefaultCarouselPage"}]}, {"components": [{"is": "DefaultCarouselPage"}]}, {"components": [{"is": "DefaultCarouselPage"}]}]}])");
  auto* carousel = The<PagesCarousel>();
  std::string shown;
  carousel->PageChanges.Subscribe(carousel, [&](int index) { shown += std::to_string(index); });
  carousel->ExcludePage(1);
  carousel->NextPage();
  carousel->ExcludePage(3);
  EXPECT_FALSE(carousel->CanStep(1));
  carousel->NextPage();  // nothing is left on that side
  carousel->GoToPage(99);
  carousel->CheckExcludedIds();
  EXPECT_EQ(shown, "2230");
}

TEST_F(PageWidgets, ASwipeBringsTheNextCardToTheMiddle) {
  Build(
      R"([{"from": "shell/SnapCarousel", "name": "Snap", "set": {":SnapCarousel.endless": true, ":SnapCarousel.oneByOne": true, ":SnapCarousel.distance": 200}, "children": [{"name": "More", "children": [
    {"name": "A", "rect": {"size": 150}, "components": [{"is": "DefaultCarouselPage"}]}, {"name": "B", "rect": {"size": 150}, "components": [{"is": "DefaultCarouselPage"}]}, {"name": "C", "rect": {"size": 150}, "components": [{"is": "DefaultCarouselPage"}]}]}]}])");
  auto* snap = The<SnapCarousel>();
  Object* cards = screen->Child("Snap/More");
  auto drag = [&](float way, float rest = 0.2f) {
    Vec2 from = screen->Child("Snap")->WorldCenter();
    Touch::Current().Press(from);
    for (int i = 1; i <= 5; ++i) {
      Touch::Current().Move(from + Vec2{way * static_cast<float>(i) / 5, 0});
      world.Step(0.03f);
    }
    if (rest > 0) world.Run(rest);
    Touch::Current().Release(from + Vec2{way, 0});
    world.Run(0.6f);
  };
  drag(-150);
  EXPECT_EQ(snap->CurrentPageIndex(), 1);
  EXPECT_NEAR(cards->Child("B")->Rect().position.x, 0, 0.5f);
  EXPECT_GT(cards->Child("B")->Rect().scale.x, cards->Child("A")->Rect().scale.x);
  drag(-40);
  EXPECT_EQ(snap->CurrentPageIndex(), 1);
  drag(150);
  drag(150);
  EXPECT_EQ(snap->CurrentPageIndex(), 2);  // round the end
  EXPECT_NEAR(cards->Child("C")->Rect().position.x, 0, 0.5f);
  for (auto [way, next] : {std::pair(-190.0f, 0), {-340.0f, 1}, {-40.0f, 2}, {40.0f, 1}}) {  // a flick, however long
    drag(way, 0);
    EXPECT_EQ(snap->CurrentPageIndex(), next) << way;
  }
  snap->Init();
  EXPECT_EQ(snap->CurrentPageIndex(), 0);
  EXPECT_NEAR(cards->Child("A")->Rect().position.x, 0, 0.5f);
}

TEST_F(PageWidgets, EachTabShowsItsPart) {
  Build(
      R"([{"name": "Page", "components": [{"is": "Canvas"}, {"is": "MarquellRulesPage", "disabledCanvas": ":Canvas"}], "children": [
    {"from": "shell/Tabs", "name": "Tabs", "children": [{"from": "shell/Tab", "name": "A"}, {"from": "shell/Tab", "name": "B"}]},
    {"name": "One", "components": [{"is": "Canvas"}, {"is": "MarquellRulesPart"}]}, {"name": "Two", "components": [{"is": "Canvas"}, {"is": "MarquellRulesPart"}]}]}])");
  The<MarquellRulesPage>()->Activate({});
  screen->Child("Page/Tabs/B")->Get<Button>()->Click();
  EXPECT_FALSE(screen->Child("Page/One")->Get<Canvas>()->IsEnabled());
  EXPECT_TRUE(screen->Child("Page/Two")->Get<Canvas>()->IsEnabled());
}

// ---- what a page is opened with

TEST(PageParameter, IsABareNameOrARecord) {
  struct Case {
    Param param;
    const char *type, *data;
  };
  const Case cases[] = {{{}, "", ""},
                        {std::string("PROMOCODE"), "PROMOCODE", ""},
                        {std::string(R"({"type": "referral", "data": "X1"})"), "referral", "X1"},
                        {std::string(R"({"type": "product", "data": 17})"), "product", "17"},
                        {std::string("{broken"), "{broken", ""},
                        {5, "", ""}};
  for (const Case& one : cases) {
    PageParameter wish(one.param);
    EXPECT_EQ(wish.type, one.type);
    EXPECT_EQ(wish.data, one.data);
  }
  EXPECT_EQ(PageParameter(std::string("history")).As<int>({{"NEWS", 1}, {"HISTORY", 2}}), 2);
}

// ---- the clipboard

TEST_F(PageWidgets, WhatIsPastedFitsItsFields) {
  struct Case {
    const char *kind, *copied, *first, *second;
  };
  const Case cases[] = {{"PasteButton", "12 34", "1234", ""},
                        {"PhonePasteButton", "+375 (29) 123-45-67", "291234567", ""},
                        {"PhonePasteButton", "29 1234567", "291234567", ""},
                        {"DoubleInputPasteButton", "12/2 5/7", "12", "25/7"},
                        {"DoubleInputPasteButton", "  ", "old", "old"}};
  for (const Case& one : cases) {
    Build(
        std::string(
            R"([{"name": "A", "components": [{"is": "InputField", "text": "old"}]}, {"name": "B", "components": [{"is": "InputField", "text": "old"}]},
      {"name": "Paste", "components": [{"is": "Image"}, {"is": "Button"}, {"is": ")") +
        one.kind +
        R"(", "inputField": "A", "inputFields": ["A", "B"], "deleteSpaces": true, "forbiddenChars": " "}]}])");
    screen->Add<ClipboardController>();
    int times = 0;
    The<PasteButton>()->ClipboardRead.Subscribe(screen, [&](const std::string&) { ++times; });
    WriteClipboard(one.copied);
    screen->Child("Paste")->Get<Button>()->Click();
    screen->Child("Paste")->Get<Button>()->Click();  // before the answer
    world.Run(0.2f);
    EXPECT_EQ(screen->Child("A")->Get<InputField>()->GetText(), one.first) << one.copied;
    if (*one.second) EXPECT_EQ(screen->Child("B")->Get<InputField>()->GetText(), one.second);
    EXPECT_EQ(times, 1);
    screen->Destroy();
  }
}
