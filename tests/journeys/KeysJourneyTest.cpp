#include "engine/device/Display.h"
#include "engine/ui/InputField.h"
#include "lobby/search/LobbySearchController.h"
#include "services/popups/ShowPopup.h"
#include "shell/fields/UniversalNumericPad.h"
#include "shell/menu/AnimatedMenu.h"
#include "support/Journey.h"

using namespace shell;

namespace {

struct KeysJourney : Journey {
  void Escape() { Hold("Escape"); }
  void Hold(const char* key, float pause = 1) {  // for long, so that it repeats
    for (int i = 0; i < 3; ++i) {
      Touch::Current().KeyDown({key});
      world->Run(0.1f);
    }
    Touch::Current().KeyUp(key);
    world->Run(pause);
  }
};

}  // namespace

// One thing at each press, from the top down. It answers no question with "yes", and leads out of no page.
TEST_F(KeysJourney, EscapePutsAwayWhatLiesOnTop) {
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(1);
  OpenPage(PageId::Purchase);
  world->Run(1);
  auto* pad = UniversalNumericPad::Instance();
  pad->Open(&*world, {.title = "Sum"});
  world->Run(1);
  std::string said;
  auto say = [&](const char* what) { return [&said, what] { said += what; }; };
  ShowPopup(PopupData::Universal, "Attention", "Pay?", {"Yes", say("yes")}, PopupButton{"Cancel"});
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  world->Run(1);
  Escape();
  EXPECT_FALSE(Popup());
  EXPECT_TRUE(pad->IsActive());
  Escape();
  EXPECT_FALSE(pad->IsActive());
  Escape();
  EXPECT_TRUE(PageIs(PageId::Purchase));
  ShowPopup(PopupData::Universal, "Attention", "Battle?", {"Yes", say("yes")}, PopupButton{"No", say("no")});
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  world->Run(1);
  Escape();
  EXPECT_TRUE(Popup());
  EXPECT_EQ(said, "");
  AnswerPopup("Close");

  OpenPage(PageId::GameSelector);
  for (Orientation way : {Orientation::LandscapeLeft, Orientation::Portrait}) {
    Display::Shared().SetOrientation(way);
    world->Run(1);
    Tap("Row/MenuButton");
    auto* menu = world->Find<AnimatedMenu>();
    ASSERT_TRUE(menu->IsMenuShow());
    Escape();
    EXPECT_FALSE(menu->IsMenuShow());
    Tap("Panel/Search");
    auto* search = GetController<lobby::LobbySearchController>();
    ASSERT_TRUE(search->IsOpen());
    Escape();
    EXPECT_TRUE(search->IsOpen());  // he has only stopped writing
    Escape();
    EXPECT_FALSE(search->IsOpen());
  }
  Display::Shared().SetOrientation(Orientation::LandscapeLeft);
}

// A notice comes while he types a sum, and he sends that first. A question isn't answered at all.
TEST_F(KeysJourney, ReturnClosesANoticeThatHeHasSeen) {
  ASSERT_TRUE(ArrivesInLobby());
  auto* pad = UniversalNumericPad::Instance();
  int sent = 0;
  pad->Open(&*world, {.type = NumericPadInputType::Integer, .title = "Sum", .max = 500, .onContinue = [&] { ++sent; }});
  world->Run(1);
  Touch::Current().KeyDown({"2"});
  Touch::Current().Type("2");
  Touch::Current().KeyUp("2");
  ShowPopup(PopupData::Universal, "Attention", "No connection", {"Ok"});
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  world->Run(1.5f);
  Hold("Return");
  EXPECT_TRUE(Popup()) << "that was for the sum";
  Hold("Return", 0.5f);
  EXPECT_FALSE(Popup());
  Hold("Return");
  EXPECT_EQ(sent, 0) << "that was for the notice, too";
  Hold("Return");
  EXPECT_EQ(sent, 1);
  pad->Back();

  ShowPopup(PopupData::Universal, "Attention", "Another", {"Ok"});
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  for (int i = 0; i < 4; ++i) Hold("Return", 0.5f);
  EXPECT_TRUE(Popup()) << "it was only coming";
  Hold("Return");
  EXPECT_FALSE(Popup()) << "though he has never paused for long";
  ShowPopup(PopupData::Universal, "Attention", "Pay?", {"Yes"}, PopupButton{"Cancel"});
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  world->Run(1.5f);
  Hold("Return");
  EXPECT_TRUE(Popup());
}
