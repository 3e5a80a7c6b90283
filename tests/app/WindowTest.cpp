/*
 * Drives a real app::Window with hand-made SDL events and checks what comes out at the other end:
 * clicks, keys, typed text, drawn frames and the state of the lifecycle. A test puts up a World
 * before its window, queues events or changes objects, and lets window.Frames or window.Run carry
 * them through before it looks. Frames takes a count, Run a time in seconds. Touch, Display and
 * AppLifecycle are shared between the tests, so several of them put back at their end what they
 * have changed.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>
#include <fstream>
#include <thread>

#include "app/Window.h"
#include "core/games/Game.h"
#include "engine/base/Home.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/Display.h"
#include "engine/device/OpenOutside.h"
#include "engine/draw/FullScreen.h"
#include "engine/draw/Target.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Touch.h"
#include "services/userlog/LogSaver.h"
#include "support/Pages.h"
#include "support/TinyServer.h"
#include "support/Underway.h"

using namespace engine;

// What a mouse and a finger do in pixels, from the upper left corner, reaches the button that is drawn there.
TEST(Window, TouchesLandWhereTheyAreSeen) {
  World world;
  app::Window window({1920, 1080});
  // The expected canvas is 1280 by 720 units, so a unit is 1.5 pixels in this window. The button's
  // left edge lies at 100 * 1.5 = 150 and its top at 40 * 1.5 = 60; it ends at 450 and 150. The
  // points 160, 70 and 440, 140 are just inside two opposite corners, and the second would miss it
  // without the scale.
  Object* screen = Template::FromJson(*Json::Parse(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Ok", "rect": {"anchors": [0, 1], "pivot": [0, 1], "position": [100, -40], "size": [200, 60]}, "components": [{"is": "Image"}, {"is": "Button"}]}]})"))
                       .Build(nullptr);
  int clicks = 0;
  screen->GetBelow<Button>()->Clicked.Subscribe(screen, [&] { ++clicks; });
  // SDL_PushEvent stamps the event with the present time, so the 0 given as its time doesn't
  // matter here.
  auto mouse = [&](Uint32 type, int x, int y, Uint32 which = 0) {
    SDL_Event event{};
    event.type = type;
    event.button = {type, 0, 1, which, SDL_BUTTON_LEFT, 0, 1, 0, x, y};
    SDL_PushEvent(&event);
  };
  auto finger = [&](Uint32 type, float x, float y, SDL_FingerID id) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    // SDL gives a finger's place as a fraction of the window, not in pixels as for the mouse.
    event.tfinger.x = x / 1920;
    event.tfinger.y = y / 1080;
    SDL_PushEvent(&event);
  };
  mouse(SDL_MOUSEBUTTONDOWN, 160, 70);
  mouse(SDL_MOUSEBUTTONUP, 440, 140);
  window.Frames(2);
  EXPECT_EQ(clicks, 1);
  finger(SDL_FINGERDOWN, 160, 70, 7);
  finger(SDL_FINGERDOWN, 900, 900, 8);  // a second finger changes nothing
  // SDL marks with this id the mouse events it makes out of touches. The same press comes twice
  // here, and still the count may rise only from 1 to 2.
  mouse(SDL_MOUSEBUTTONDOWN, 160, 70, SDL_TOUCH_MOUSEID);
  finger(SDL_FINGERUP, 900, 900, 8);
  finger(SDL_FINGERUP, 440, 140, 7);
  window.Frames(2);
  EXPECT_EQ(clicks, 2);
  finger(SDL_FINGERDOWN, 900, 900, 7);  // the thumb of the hand that holds it
  // Unlike finger 8 above, which came right behind the first one, this thumb has been resting for
  // a second before the next finger comes down. Then the new finger is the one that clicks, though
  // the thumb is still there and even moves a pixel.
  window.Frames(1);
  world.Step(1);
  finger(SDL_FINGERDOWN, 160, 70, 8);
  finger(SDL_FINGERMOTION, 901, 900, 7);
  finger(SDL_FINGERUP, 440, 140, 8);
  window.Frames(2);
  EXPECT_EQ(clicks, 3);

  // The canvas takes over the new orientation with the next frame, and its two sides change
  // places.
  Display::Shared().SetOrientation(Orientation::Portrait);
  window.Frames(1);
  EXPECT_EQ(screen->Size(), (Vec2{720, 1280}));
}

// He comes back from another window: in a game that click could bet. Some desktops hand it on before they give the
// focus.
TEST(Window, TheClickThatBringsItForwardIsTakenOnlyInTheLobby) {
  World world;
  app::Window window({320, 200});
  shell::FakePages pages;
  auto send = [](Uint32 type, Uint32 at, Uint8 what = 0) {
    SDL_Event event{};
    if (type == SDL_WINDOWEVENT) event.window = {type, at, 0, what, 0, 0, 0, 0, 0};
    else event.button = {type, at, 1, 0, SDL_BUTTON_LEFT, 0, 1, 0, 160, 100};
    SDL_PeepEvents(&event, 1, SDL_ADDEVENT, 0, 0);  // which leaves it its time
  };
  // Tells whether a press is noticed when the window gets the focus at 5000 ms. The press stands
  // in the queue before or after the focus event, as comesFirst says, and carries its own time.
  // The release gets a frame of its own, so that the next call starts with no button held.
  auto isTaken = [&](core::PageId page, bool comesFirst, Uint32 at) {
    pages.place.page = page;
    send(SDL_WINDOWEVENT, 1000, SDL_WINDOWEVENT_FOCUS_LOST);
    if (comesFirst) send(SDL_MOUSEBUTTONDOWN, at);
    send(SDL_WINDOWEVENT, 5000, SDL_WINDOWEVENT_FOCUS_GAINED);
    if (!comesFirst) send(SDL_MOUSEBUTTONDOWN, at);
    window.Frames(1);
    const bool isPressed = Touch::Current().WasPressed();
    send(SDL_MOUSEBUTTONUP, at);
    window.Frames(1);
    return isPressed;
  };
  const core::PageId game = core::GameOf("BRELLOW").page;
  // In a game, 2 ms before the focus and 3 ms after it still belong to the click that brought the
  // window forward. At 5400 the player has had 400 ms to look, and the click counts.
  EXPECT_FALSE(isTaken(game, true, 4998));
  EXPECT_FALSE(isTaken(game, false, 5003));
  EXPECT_TRUE(isTaken(game, false, 5400));
  // The lock only seems to be on: a press that is otherwise in time must get through in spite of
  // it.
  AppLifecycle::Shared().SetLocked(true);  // nobody has heard yet that he has unlocked it
  EXPECT_TRUE(isTaken(game, false, 5400));
  AppLifecycle::Shared().SetLocked(false);
  // The same two moments that a game refuses are accepted on pages where a click can't bet, and
  // the cashier is one of them as well as the lobby.
  EXPECT_TRUE(isTaken(core::PageId::GameSelector, true, 4998));
  EXPECT_TRUE(isTaken(core::PageId::Purchase, false, 5003));
}

// He holds the Enter that has closed another window a little too long. Here it would order the deposit that stands there.
TEST(Window, AKeyHeldInAnotherWindowOrdersNothing) {
  World world;
  app::Window window({320, 200});
  // Sends focus at 5000 ms, then a press and a release of the key with the same time, all within
  // one frame. The press must be reported although the key is up again when the frame ends, and
  // nothing stays held for the next call.
  auto isHeard = [&](SDL_Scancode place, Uint32 at) {
    SDL_Event event{};
    event.window = {SDL_WINDOWEVENT, 5000, 0, SDL_WINDOWEVENT_FOCUS_GAINED, 0, 0, 0, 0, 0};
    SDL_PeepEvents(&event, 1, SDL_ADDEVENT, 0, 0);
    for (Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
      event = {};
      event.key = {type, at, 0, 0, 0, 0, 0, {place, SDL_GetKeyFromScancode(place), KMOD_NONE, 0}};
      SDL_PeepEvents(&event, 1, SDL_ADDEVENT, 0, 0);
    }
    window.Frames(1);
    return Touch::Current().WasAnyKeyPressed();
  };
  // Keys that confirm something are deaf for a while after the focus: 600 ms is too early, 800 ms
  // is late enough. The digit below is heard after 10 ms, since it can't order anything.
  for (SDL_Scancode place : {SDL_SCANCODE_RETURN, SDL_SCANCODE_KP_ENTER, SDL_SCANCODE_SPACE}) {
    EXPECT_FALSE(isHeard(place, 5600)) << place;
    EXPECT_TRUE(isHeard(place, 5800)) << place;
  }
  EXPECT_TRUE(isHeard(SDL_SCANCODE_1, 5010)) << "he comes with a code in his head";
}

// Ctrl+V by its place, where Russian is written.
TEST(Window, AKeyIsKnownByItsPlaceInOtherAlphabets) {
  World world;
  app::Window window({1280, 720});
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  // The scancode says where the key sits, the key code which letter it writes there. Here the code
  // is a Russian letter, so the name "V" can come only from the scancode.
  event.key.keysym = {SDL_SCANCODE_V, 0x43C, KMOD_LCTRL, 0};
  SDL_PushEvent(&event);
  window.Frames(1);
  EXPECT_TRUE(Touch::Current().WasKeyPressed("V"));
}

// Windows key + Space changes the keyboard's language, and isn't the space that plays a round, not even
// if he holds it longer than the other key.
TEST(Window, ShortcutsOfTheDesktopAreNotForTheClient) {
  World world;
  app::Window window({320, 200});
  std::string seen;
  // Each row is one event with a frame to itself and leaves one sign in seen: p for pressed, r for
  // released, a dot for neither. The second row is the space still held after the Windows key was
  // let go: a repeat, which must not pass for a new press. The third is its release, which must
  // stay silent because no press was reported. Only the last two rows are a plain space, so seven
  // dots come before "pr".
  const struct {
    Uint32 type;
    Uint16 modifiers;
    Uint8 repeat;
  } keys[] = {{SDL_KEYDOWN, KMOD_LGUI, 0}, {SDL_KEYDOWN, KMOD_NONE, 1}, {SDL_KEYUP, KMOD_NONE, 0},
              {SDL_KEYDOWN, KMOD_LALT, 0}, {SDL_KEYUP, KMOD_LALT, 0},   {SDL_KEYDOWN, KMOD_LCTRL, 0},
              {SDL_KEYUP, KMOD_LCTRL, 0},  {SDL_KEYDOWN, KMOD_NONE, 0}, {SDL_KEYUP, KMOD_NONE, 0}};
  for (const auto& [type, modifiers, repeat] : keys) {
    SDL_Event event{};
    event.type = type;
    event.key.repeat = repeat;
    event.key.keysym = {SDL_SCANCODE_SPACE, SDLK_SPACE, modifiers, 0};
    SDL_PushEvent(&event);
    window.Frames(1);
    seen += Touch::Current().WasKeyPressed("Space") ? 'p' : Touch::Current().WasKeyReleased("Space") ? 'r' : '.';
  }
  EXPECT_EQ(seen, ".......pr");

  struct Field : Component, ITyping {
    std::string text;
    void OnTyped(const std::string& letter) override { text += letter; }
  };
  auto* field = Object::New("Field", nullptr)->Add<Field>();
  Touch::Current().Select(field->Host());
  // Text that comes with Ctrl or the left Alt belongs to a shortcut and is dropped. The right Alt
  // is AltGr on many keyboards and writes signs such as the euro, so its text has to stay.
  for (auto [held, letter] : {std::pair(KMOD_LCTRL, "м"), {KMOD_RALT, "€"}, {KMOD_LALT, "x"}, {KMOD_NONE, "м"}}) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    std::strcpy(event.text.text, letter);
    // A text event carries no modifiers of its own; they can only be learnt from SDL's keyboard
    // state, which is therefore set before the frame.
    SDL_SetModState(static_cast<SDL_Keymod>(held));
    SDL_PushEvent(&event);
    window.Frames(1);
  }
  // SDL keeps this state for the whole process, and the next test would otherwise start with a
  // modifier held.
  SDL_SetModState(KMOD_NONE);
  EXPECT_EQ(field->text, "€м");
}

// Without NumLock a digit would be missing; where its text comes all the same, 20 must not become 2200.
TEST(Window, TheNumericPadWritesEachDigitOnce) {
  struct Field : Component, ITyping {
    std::string text;
    void OnTyped(const std::string& letter) override { text += letter; }
    // The Enter of the numeric pad arrives here under the name "Return", like the big one, and
    // leaves a line break as its trace.
    void OnKey(const KeyPress& press) override { text += press.key == "Return" ? "\n" : ""; }
  };
  World world;
  app::Window window({320, 200});
  auto* field = Object::New("Field", nullptr)->Add<Field>();
  Touch::Current().Select(field->Host());
  // A row gives the key, its modifiers, the text SDL sends after it (null for none) and what the
  // field must hold in the end. Without text the key itself writes its digit, as in the first
  // three rows. With text only the text counts, even if NumLock seems to be off: "0" stays "0" and
  // doesn't become "00". Shift, Ctrl and Alt make the key write nothing.
  const struct {
    SDL_Scancode place;
    Uint16 modifiers;
    const char *text, *written;
  } keys[] = {{SDL_SCANCODE_KP_2, KMOD_NONE, nullptr, "2"},
              {SDL_SCANCODE_KP_0, KMOD_CAPS, nullptr, "0"},
              {SDL_SCANCODE_KP_PERIOD, KMOD_NONE, nullptr, "."},
              {SDL_SCANCODE_KP_2, KMOD_NUM, "2", "2"},
              {SDL_SCANCODE_KP_PERIOD, KMOD_NUM, ",", ","},
              {SDL_SCANCODE_KP_0, KMOD_NONE, "0", "0"},  // another program has switched NumLock on
              {SDL_SCANCODE_KP_2, KMOD_NUM | KMOD_SHIFT, nullptr, ""},
              {SDL_SCANCODE_KP_2, KMOD_CTRL, nullptr, ""},
              {SDL_SCANCODE_KP_2, KMOD_ALT, nullptr, ""},
              {SDL_SCANCODE_KP_PLUS, KMOD_NONE, "+", "+"},
              {SDL_SCANCODE_KP_ENTER, KMOD_NONE, nullptr, "\n"}};
  for (const auto& [place, modifiers, text, written] : keys) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym = {place, SDL_GetKeyFromScancode(place), modifiers, 0};
    SDL_PushEvent(&event);
    // The text follows its key within the same frame, so the window can tell whether the digit is
    // already being written.
    if (text) {
      event = {};
      event.type = SDL_TEXTINPUT;
      std::strcpy(event.text.text, text);
      SDL_PushEvent(&event);
    }
    window.Frames(1);
    // Empties the field for the next row while it compares.
    EXPECT_EQ(std::exchange(field->text, ""), written) << SDL_GetScancodeName(place) << " " << modifiers;
  }
}

// While the pictures of what opened are on their way, the player still sees what was there before: what he can't see
// takes no tap, and the moment in which it settles begins only when he sees it.
TEST(Window, TapsWaitForWhatOpened) {
  World world;
  app::Window window({1280, 720});
  window.hasPlayer = true;
  // Rules fills the screen and the offer covers its upper half, from 360 units upwards. So the
  // point at height 500 meets Buy once the offer is open, and the one at 200 meets Rules
  // throughout. The offer's canvas starts disabled, which is why the first tap at 500 goes through
  // to Rules.
  Object* screen = Template::FromJson(*Json::Parse(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Rules", "rect": {"stretch": 0}, "components": [{"is": "Image"}, {"is": "Button"}]},
    {"name": "Offer", "rect": {"stretch": [0, 0, 0, 360]}, "components": [{"is": "Canvas", "enabled": false}, {"is": "Settling"}], "children": [
      {"name": "Buy", "rect": {"stretch": 0}, "components": [{"is": "Image"}, {"is": "Button"}]}]}]})"))
                       .Build(nullptr);
  std::string taken;
  for (const char* name : {"Rules", "Offer/Buy"})
    screen->Child(name)->Get<Button>()->Clicked.Subscribe(screen, [&taken, name] { taken += name; });
  auto tap = [&](Vec2 place) {
    Touch::Current().Tap(place);
    window.Frames(2);
    return std::exchange(taken, "");
  };
  const Vec2 offered{640, 500}, below{640, 200};
  window.Frames(3);
  EXPECT_EQ(tap(offered), "Rules");

  // The picture has to be loaded anew, or the offer would show at once and there would be no
  // waiting to test. The ASSERT below makes sure that the old frame is still standing.
  Picture::LetGo("backgrounds");
  screen->Child("Offer/Buy")->Get<Image>()->SetPictureName("backgrounds/space");
  const int before = window.drawn;
  screen->Child("Offer")->Get<Canvas>()->SetEnabled(true);
  window.Frames(1);
  ASSERT_EQ(window.drawn, before);
  // Neither button may answer: Buy isn't visible yet, and Rules is what the player sees but no
  // longer what is open there.
  EXPECT_EQ(tap(offered), "");
  // Half a second passes in the world while the offer is still unseen. It must not use up the time
  // to settle, which the tap after the first new frame proves.
  world.Step(0.5f);
  // Loading runs beside the frames, so this waits in steps of 10 ms until one is drawn, and gives
  // up after about a minute.
  for (int i = 0; i < 6000 && window.drawn == before; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    window.Frames(1);
  }
  EXPECT_EQ(tap(offered), "");
  window.Frames(30);
  EXPECT_EQ(tap(offered), "Offer/Buy");
  EXPECT_EQ(tap(below), "Rules");
}

// What nobody sees moves without a frame; what glows slowly for ever needs few of them.
TEST(Window, DrawsForWhatShows) {
  World world;
  app::Window window({1280, 720});
  Object* screen = Template::FromJson(*Json::Parse(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Page", "components": [{"is": "Canvas", "enabled": false}], "children": [{"name": "Ball", "components": [{"is": "Image"}]}]},
    {"name": "Light", "active": false, "components": [{"is": "Image"}, {"is": "TweenAnimation", "auto": "glow", "tweens": [{"id": "glow", "what": "fade", "from": 1, "to": 0.5, "duration": 2, "loops": -1, "yoyo": true}]}],
      "children": [{"name": "Dust", "components": [{"is": "Particles", "auto": true, "speed": 20}]}]}]})"))
                       .Build(nullptr);
  Object* ball = screen->Child("Page/Ball");
  // Runs one frame and returns how many were drawn in it, 0 or 1, and whether the world counts as
  // lively. The two are apart on purpose: the slow glow has to be drawn but gives 1 and false,
  // while a ball that moves in sight gives 1 and true.
  auto frame = [&] {
    int before = window.drawn;
    window.Frames(1);
    return std::pair(window.drawn - before, world.IsLively());
  };
  window.Frames(3);
  EXPECT_EQ(frame(), std::pair(0, false));
  // The ball's page has its canvas disabled, so the move costs no frame.
  ball->SetPosition({50, 0});
  EXPECT_EQ(frame(), std::pair(0, false));
  screen->Child("Page")->Get<Canvas>()->SetEnabled(true);
  EXPECT_EQ(frame(), std::pair(1, true));
  ball->SetPosition({60, 0});
  EXPECT_EQ(frame(), std::pair(1, true));
  EXPECT_EQ(frame(), std::pair(0, false));

  screen->Child("Light")->SetActive(true);
  window.Frames(3);
  EXPECT_EQ(frame(), std::pair(1, false));
  ball->SetPosition({70, 0});
  EXPECT_EQ(frame(), std::pair(1, true));
}

// Whoever sits down at it later finds it locked.
TEST(Window, KeepsTheScreenAwakeOnlyWhileHeIsHere) {
  World world;
  app::Window window({320, 200});
  EXPECT_FALSE(SDL_IsScreenSaverEnabled());
  // Away comes first and back second, so the shared lifecycle is left with the focus it had.
  for (bool isHere : {false, true}) {
    AppLifecycle::Shared().SetFocus(isHere);
    EXPECT_EQ(SDL_IsScreenSaverEnabled(), isHere ? SDL_FALSE : SDL_TRUE);
  }
}

// The browser would come up behind it.
TEST(Window, GivesTheWholeScreenBackForWhatOpensOutside) {
  World world;
  app::Window window({320, 200});
  SetFullScreen(true);
  // This address doesn't bring up a browser, so the full screen must stay; only the web address
  // after it ends it.
  OpenOutside("file:///etc/passwd");
  EXPECT_TRUE(IsFullScreen());
  OpenOutside("https://example.org");
  EXPECT_FALSE(IsFullScreen());
}

// What he has ordered is carried out though he hides the window at once. A game waits for him, but a battle doesn't.
TEST(Window, GoesOnForAWhileWhenItIsMinimised) {
  struct Counter : Component {
    int frames = 0;
    void OnFrame() override { ++frames; }
  };
  World world;
  app::Window window({320, 200});
  shell::FakePages pages;
  FakeUnderway battle;
  auto* counter = Object::New("Counter", nullptr)->Add<Counter>();
  // Runs the hidden window for 0.3 seconds on the given page and tells whether the components
  // still got frames. Nothing may be drawn meanwhile, whatever the page.
  auto goesOn = [&](core::PageId page, bool isBattle) {
    pages.place.page = page;
    battle.goesOnHidden = isBattle;
    counter->frames = window.drawn = 0;
    window.Run(0.3);
    EXPECT_EQ(window.drawn, 0);
    return counter->frames > 0;
  };
  window.Run(0.1);
  AppLifecycle::Shared().SetPaused(true);
  const core::PageId game = core::GameOf("BRELLOW").page;
  // A withdrawal goes on without a battle, a game stands still, and the same game goes on as soon
  // as something underway asks for it.
  EXPECT_TRUE(goesOn(core::PageId::Withdraw, false));
  EXPECT_FALSE(goesOn(game, false));
  EXPECT_TRUE(goesOn(game, true));
  AppLifecycle::Shared().SetPaused(false);
  AppLifecycle::Shared().Begin();
}

// On an old computer every frame lasts long: games keep pace with the clock. After one long frame nothing jumps.
TEST(Window, GamesKeepPaceWhereEveryFrameLastsLong) {
  // The first five frames are quick, the sixth to ninth sleep 200 ms each, and the tenth quits. A
  // frame feels the sleep of the one before it. realDelta is held at 0.1, so the first long frame
  // moves the games by 0.1 * 5 = 0.5. If the next is long too, the machine is simply slow, and
  // delta follows the clock: 0.2 * 5 = 1.
  struct Slow : Component {
    int frame = 0;
    bool wasLong = false;
    float most = 0;
    void OnFrame() override {
      const bool isLong = Time().realDelta > 0.0999f;
      if (isLong && !wasLong) EXPECT_NEAR(Time().delta, 0.5, 0.01);
      wasLong = isLong;
      most = std::max(most, Time().delta);
      EXPECT_LE(Time().realDelta, 0.1001f);
      EXPECT_EQ(Time().scale, 5);
      if (++frame == 10) AppLifecycle::Shared().RaiseQuit();
      else if (frame > 5) std::this_thread::sleep_for(std::chrono::milliseconds(200));
    }
  };
  World world;
  app::Window window({320, 200});
  auto* slow = Object::New("Slow", nullptr)->Add<Slow>();
  world.time.scale = 5;
  // The quit in the tenth frame ends this long before the 60 seconds are over.
  window.Run(60);
  // Below 1 the games would lag behind the clock. The upper bound leaves room for a sleep that
  // takes longer than asked.
  EXPECT_GE(slow->most, 0.99f);
  EXPECT_LE(slow->most, 1.51f);
  AppLifecycle::Shared().Begin();
}

// Events that still wait are sent with the last frame.
TEST(Window, HasALastFrameAlsoWhenItIsClosedWhileMinimised) {
  struct Last : Component {
    bool wasSeen = false;
    void OnLateFrame() override { wasSeen |= AppLifecycle::Shared().IsQuitting(); }
  };
  World world;
  app::Window window({320, 200});
  auto* last = Object::New("Last", nullptr)->Add<Last>();
  auto push = [](Uint32 type, Uint8 what = 0) {
    SDL_Event event{};
    event.type = type;
    event.window.event = what;
    SDL_PushEvent(&event);
  };
  // The first Run takes the window into its minimised state, so that the quit reaches it there.
  // The frame seen by OnLateFrame must come all the same.
  push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
  window.Run(0.3);
  push(SDL_QUIT);
  window.Run(5);
  EXPECT_TRUE(last->wasSeen);
  AppLifecycle::Shared().SetPaused(false);
  AppLifecycle::Shared().Begin();
}

// Support reads what became of his last order.
TEST(Window, WritesDownWhatIsAnsweredLast) {
  World world;
  TinyServer server([](const std::string&) {
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    return TinyServer::Ok("taken");
  });
  app::Window window({320, 200});
  Object::New("Log", nullptr)->Add<services::LogSaver>();
  // The answer takes 200 ms and the quit is raised at once, so it can only arrive while the client
  // is closing. Run has to stay until the callback has logged it and LogSaver has written it to
  // its file.
  Http::Shared().Send({.method = "POST", .url = server.url},
                      [](const HttpAnswer& answer) { MQLogger::Log("The order was " + answer.body); });
  AppLifecycle::Shared().RaiseQuit();
  window.Run(5);
  std::string written;
  for (const auto& day : std::filesystem::directory_iterator(services::LogSaver::Folder()))
    written += ReadFile(day.path()).value_or("");
  EXPECT_NE(written.find("The order was taken"), std::string::npos);
  AppLifecycle::Shared().Begin();
}

// Only what differs is drawn anew: the screen looks as if all of it were.
TEST(Window, RenewsWhatMovesInItsPlace) {
  World world;
  app::Window window({320, 200});
  Object* screen = Template::FromJson(*Json::Parse(R"({"components": [{"is": "Canvas"}], "children": [
    {"name": "Floor", "rect": {"stretch": 20}, "components": [{"is": "Image", "color": "#204060"}, {"is": "RectMask"}], "children": [
      {"name": "Light", "rect": {"position": [-300, 0], "size": 600},
       "components": [{"is": "Image", "picture": "effects/rays"}, {"is": "TweenAnimation", "auto": "turn", "tweens": [{"id": "turn", "what": "rotate", "from": 0, "to": 360, "duration": 3, "loops": -1}]}],
       "children": [{"name": "Spark", "rect": {"size": 100, "position": [200, 0]}, "components": [{"is": "Image", "color": "#FFD25E"}]}]}]},
    {"name": "Glow", "rect": {"position": [200, 0], "size": 300},
     "components": [{"is": "Image", "color": "#FF2E63"}, {"is": "TweenAnimation", "auto": "glow", "tweens": [{"id": "glow", "what": "fade", "from": 1, "to": 0.2, "duration": 1, "loops": -1, "yoyo": true}]}]},
    {"name": "Above", "rect": {"size": [900, 90]}, "components": [{"is": "Image", "color": "#FFFFFF", "alpha": 0.5}]}]})"))
                       .Build(nullptr);
  window.Frames(10);
  // Compares what the window shows with the same stage painted from nothing, and returns the
  // greatest difference of any value. No frame runs between the two pictures, so both show the
  // animations at the same moment.
  auto worst = [&] {
    window.Save((BuildFolder() / "light.png").string());
    std::ifstream file(BuildFolder() / "light.png", std::ios::binary);
    Bitmap shown = *Bitmap::Decode(std::string(std::istreambuf_iterator(file), {}));
    Target anew(320, 200, 1);
    Painter painter;
    painter.Begin(anew, Color{0, 0, 0, 1});
    Stage::Current().Draw(painter);
    painter.End();
    Bitmap wanted = anew.Read();
    int most = 0;
    for (size_t i = 0; i < wanted.pixels.size(); ++i)
      most = std::max(most, std::abs(shown.pixels[i] - wanted.pixels[i]));
    return most;
  };
  // Eleven frames lie between two checks, so the turning and fading parts are caught in different
  // positions. The bar moves after the third check and the spark vanishes after the fourth: the
  // place each leaves must be painted over by the next one. Up to 4 is allowed for rounding.
  for (int round = 0; round < 5; ++round) {
    window.Frames(9);
    EXPECT_LE(worst(), 4) << round;
    if (round == 2) screen->Child("Above")->SetPosition({0, 60});
    if (round == 3) screen->Child("Floor/Light/Spark")->SetActive(false);
    window.Frames(2);
  }
}
