// How fast the ground is: frame times and memory, drawn without a display. See ./bench.
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "api/requests/ServiceRequests.h"
#include "app/Window.h"
#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/games/IGamesManager.h"
#include "core/names/PageId.h"
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Display.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/FrameStart.h"
#include "engine/files/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Preview.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Settling.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "engine/ui/UIExtensions.h"
#include "lobby/games/LobbyGameContainer.h"
#include "models/GameData.h"
#include "services/popups/IPopupManager.h"
#include "shell/lists/RecycledList.h"
#include "shell/pages/IPageNavigator.h"
#include "slots/game/SlotGame.h"
#include "slots/view/SlotView.h"
#include "standin/Casino.h"

using namespace engine;
using core::PageId;

namespace {

// What the loop itself computes, in milliseconds. Other work on this machine doesn't count, nor does the software that
// stands in for the graphics side: it draws on threads of its own, and here it clears each new texture.
double Now() { return (WorkOfThread() - Texture::seconds) * 1e3; }

double MemoryMb() { return static_cast<double>(DeviceFacts::UsedMemory()) / 1e6; }

// What the software that stands in for the graphics side takes before anything shows. No phone has that.
double SoftwareMb() {
  // Measured once, at the first call. The painter and the screen are never deleted, so what they
  // took stays taken and can be subtracted from every later reading. Client asks for this before
  // its window is made.
  static const double taken = [] {
    double before = MemoryMb();
    static Painter& painter = *new Painter;
    static Screen& screen = *new Screen(64, 64);
    // One small frame is filled and presented before the second reading, so that what first use
    // takes counts as well.
    painter.Begin(screen);
    painter.Fill({{}, {64, 64}}, Color{});
    painter.End();
    screen.Present();
    return MemoryMb() - before;
  }();
  return taken;
}

void Tell(const char* what, double value, const char* unit) { std::printf("%-58s %8.3f %s\n", what, value, unit); }

// The middle frame of many, so that one hiccup doesn't count.
double FrameTime(app::Window& window, int frames = 240) {
  window.Frames(10);
  std::vector<double> times;
  for (int i = 0; i < frames; ++i) {
    double start = Now();
    window.Frames(1);
    times.push_back(Now() - start);
  }
  // Only the element in the middle has to be in its place, so a full sort isn't needed. Of 240
  // times it is the one at index 120, the upper of the two middle ones.
  std::nth_element(times.begin(), times.begin() + frames / 2, times.end());
  return times[frames / 2];
}

// A root object that the caller has to destroy. From here on the plain name means this function
// and hides the type that SoftwareMb uses above.
Object* Screen() {
  Object* screen = Object::New("Screen", nullptr);
  screen->Add<Canvas>();
  return screen;
}

void MovingSprites(app::Window& window) {
  Object* screen = Screen();
  std::vector<Object*> sprites;
  for (int i = 0; i < 500; ++i) {
    Object* sprite = Object::New("Sprite", screen);
    sprite->SetRectSize({64, 64});
    sprite->Add<Image>()->SetPictureName("games/brellow/symbols/lion");
    sprites.push_back(sprite);
  }
  for (int i = 0; i < 100; ++i)
    MoveTo(sprites[i], {static_cast<float>(i * 5 - 250), 200}, 1).SetLoops(-1, Loops::Yoyo).SetEase(Ease::InOutSine);
  // Moves the 400 sprites that have no tween. It only points at the list, which is a local of the
  // function around it, so the screen is destroyed before that function ends.
  struct Mover : Component {
    std::vector<Object*>* all = nullptr;
    void OnFrame() override {
      for (size_t i = 100; i < all->size(); ++i) {
        // The time serves as an angle in radians, and each sprite is one radian ahead of the one
        // before it. The factor 1.3 below lets height and width run at different speeds, within
        // 500 units sideways and 300 up and down.
        float turn = static_cast<float>(Time().game) + static_cast<float>(i);
        (*all)[i]->SetPosition({std::cos(turn) * 500, std::sin(turn * 1.3f) * 300});
      }
    }
  };
  screen->Add<Mover>()->all = &sprites;
  Tell("500 moving sprites, 100 of them by tweens: a frame", FrameTime(window), "ms");
  // Nothing here connects the window to drawing again. Whatever main measures with this window
  // afterwards is therefore without drawing, which is why the sprites come so late there.
  World::Current().Draw.Drop(&window);
  Tell("the same without drawing", FrameTime(window), "ms");
  screen->Destroy();
}

// 200 rows of one line and nine cells each make the 2,000 objects. The rows stand in four columns
// and 50 lines.
void StillPage(app::Window& window) {
  Object* screen = Screen();
  for (int row = 0; row < 200; ++row) {
    Object* line = Object::New("Row", screen);
    line->SetRectSize({300, 16});
    line->SetPosition({static_cast<float>(row % 4 * 310 - 465), static_cast<float>(row / 4 * 14 - 340)});
    line->Add<HorizontalLayoutGroup>()->SetSpacing(2);
    for (int i = 0; i < 9; ++i) {
      Object* cell = Object::New("Cell", line);
      // Nine cells of 30 and eight gaps of 2 take 286 units, so they fit in the line's 300.
      cell->SetRectSize({30, 12});
      // Cells 0, 3 and 6 hold text, the other six a picture. Each number occurs once on the page,
      // so no two texts are alike.
      if (i % 3) cell->Add<Image>()->SetPictureName("icons/coin");
      else cell->Add<Text>()->SetText(std::to_string(row * 9 + i));
    }
  }
  // It is there during the first measurement too, standing still, so the second differs by its
  // movement alone.
  Object* dot = Object::New("Dot", screen);
  dot->Add<Image>();
  Tell("a page of 2,000 objects that stand still: a frame", FrameTime(window), "ms");
  MoveTo(dot, {300, 0}, 1).SetLoops(-1, Loops::Yoyo);
  Tell("the same while one of them moves", FrameTime(window), "ms");
  screen->Destroy();
}

// Paced as on a phone, or as fast as they go.
double SlowestFrame(app::Window& window, int frames, bool paced = false) {
  double slowest = 0;
  for (int i = 0; i < frames; ++i) {
    // A sixtieth of a second, counted from the start of this very frame. If the frame took longer,
    // the sleep below returns at once and the delay isn't made up for.
    auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(16667);
    double before = Now();
    window.Frames(1);
    slowest = std::max(slowest, Now() - before);
    if (paced) std::this_thread::sleep_until(next);
  }
  return slowest;
}

// The longest of many frames, and when they were. They come as on a phone: what is read beside them has its time.
void TellLongest(app::Window& window, const std::string& what, int frames) {
  // Time first and frame number second, so that sorting the pairs sorts by time and each keeps its
  // number.
  std::vector<std::pair<double, int>> times;
  auto next = std::chrono::steady_clock::now();
  for (int i = 0; i < frames; ++i) {
    times.emplace_back(SlowestFrame(window, 1), i);
    // The deadline advances from the first start and not from the last frame. After a slow frame
    // the next ones follow without sleep until the schedule is met again.
    std::this_thread::sleep_until(next += std::chrono::microseconds(16667));
  }
  std::ranges::sort(times, std::greater());
  // Sorted from the longest down, the entry halfway is the middle frame. The loop after it reads
  // four entries, so a caller must ask for at least four frames.
  Tell((what + ": a frame").c_str(), times[times.size() / 2].first, "ms");
  for (int i = 0; i < 4; ++i)
    Tell(("  among the longest, frame " + std::to_string(times[i].second)).c_str(), times[i].first, "ms");
}

// The first large win that a player sees in a game, from the tap on.
void FirstWin(const std::string& place) {
  app::Window window;
  Preview::Open(place);
  window.Frames(1);
  // 900 frames at 60 a second watch the first fifteen seconds.
  TellLongest(window, place, 900);
}

// Runs one spin from start to landing: 60 frames of turning, of which the slowest is kept, then
// the order to stop, then the middle of 90 frames while the reels come to rest. The start is told
// last, though it is measured first.
void SpinningSlot(app::Window& window, const char* what) {
  auto* spinner = Template("reels/flex").Build<slots::IReelsSpinner>(nullptr);
  spinner->SetupReels();
  window.Frames(10);
  spinner->SpinReels();
  double slowest = SlowestFrame(window, 60);
  spinner->SetReelsStopping();
  Tell(what, FrameTime(window, 90), "ms");
  Tell("the slowest frame of its start", slowest, "ms");
  // The spinner is known only by its interface, so the cast finds the component behind it. The
  // parent of its host is destroyed, and all that was built with it goes too.
  dynamic_cast<Component*>(spinner)->Host()->Parent()->Destroy();
}

// What a play's answer costs the client, and what the player waits for it to show. Most of that is wished: reels turn.
void Answer(app::Window& window) {
  Preview::Open("Brellow/lose");
  window.Frames(1);
  auto* game = World::Current().Find<slots::SlotGame>();
  // Zero means "not yet" for both moments. They are in seconds of game time, while work is in
  // milliseconds of this thread.
  double arrived = 0, work = 0, shown = 0;
  // Every reel raises this, but only the first one sets the moment, since a value that is already
  // there is kept. The handler writes to locals of this function, and the game it is tied to is
  // destroyed before they go.
  game->GetBelow<slots::SlotView>()->ReelsSpinner()->ReelStopped.Subscribe(
      game, [&](int) { shown = shown ? shown : Time().game; });
  for (int i = 0; i < 600 && !shown; ++i) {
    double before = Now();
    window.Frames(1);
    // The first frame after which the machine is in this state is the one that took the answer in,
    // so its time is the work. Later frames only wait for a reel to stop.
    if (arrived || game->StateMachine().CurrentState() != slots::SlotStateMachineState::SpinWithReceivedData) continue;
    arrived = Time().game;
    work = Now() - before;
  }
  Tell("a play's answer arrives: the frame that takes it in", work, "ms");
  Tell("from the answer until its first reel shows it", shown - arrived, "s");
  game->Host()->Parent()->Destroy();
}

void WholeGame(app::Window& window) {
  Preview::Open("Brellow/lose");
  Tell("Brellow, a whole round: a frame", FrameTime(window, 200), "ms");
  // Gives the round time to end, so that the next figure is of a game that waits.
  window.Frames(120);
  Tell("Brellow between rounds: a frame", FrameTime(window), "ms");
  for (Object* root : World::Current().Roots())
    if (root->Name() == "Brellow") root->Destroy();
}

// Building the page comes before the clock is read, so the total covers the 60 frames alone. The
// caller gets the page; the screen above it is its parent, and destroying that removes both.
Object* OpenLobby(app::Window& window, const char* what) {
  Object* page = Template("lobby/LobbyPage").Build(Screen());
  page->Get<Canvas>()->SetEnabled(true);
  // The order matters: start is read first, and the frames run while slowest is being set.
  double start = Now(), slowest = SlowestFrame(window, 60);
  Tell(what, Now() - start, "ms");
  Tell("the slowest of them", slowest, "ms");
  return page;
}

// The lobby with every game that has pictures.
void Lobby(app::Window& window) {
  // The tiles are made from the games that the client itself knows, so the lobby is full without a
  // server. The size of the list so far is each tile's order: 0, 1, 2 and so on.
  Json tiles = Json::List();
  for (const auto& game : LoadAsset<lobby::LobbyGameContainer>("lobby/LobbyGameContainer")->GetGames())
    tiles.Add(Json::Object({{"type", Upper(game->ServerId)}, {"size", "SINGLE"}, {"order", tiles.Size()}}));
  auto request = api::Make(api::GET, api::ServiceRequests::tiles);
  // Handed over as if a server had answered with status 200, so the data takes the way that a real
  // answer takes.
  models::GameData::Instance().OnResponseReceived({request->route, 200, Json::Object({{"list", tiles}}).Write()},
                                                  request);

  Object* page = OpenLobby(window, "the lobby of 89 games, its first second: all frames");
  window.Frames(120);
  Tell("the lobby at rest: a frame", FrameTime(window), "ms");
  page->GetBelow<ScrollView>()->movement = ScrollView::Movement::Unrestricted;
  // 15,000 units in six seconds are 2,500 a second. The 250 frames of FrameTime last a little over
  // four seconds at 60 a second, so the list is still moving when the last one is timed.
  MoveXTo(page->GetBelow<ScrollView>()->Content(), -15000, 6);
  Tell("the lobby while it scrolls past: a frame", FrameTime(window), "ms");
  page->Parent()->Destroy();
}

void Memory(app::Window& window) {
  Object* screen = Screen();
  auto round = [&] {
    for (int i = 0; i < 10000; ++i) {
      Object* one = Object::New("One", screen);
      one->Add<Image>();
      one->Destroy();
      // Whatever the engine puts off until a frame gets its turn during the round. Both readings
      // come after the same 99 objects without a frame, so that tail cancels out.
      if (i % 100 == 0) window.Frames(1);
    }
  };
  // The first round lets stores and caches grow to their usual size. Only what the second adds to
  // that is told.
  round();
  double before = MemoryMb();
  round();
  Tell("memory kept after 10,000 objects made and destroyed", MemoryMb() - before, "MB");
  screen->Destroy();
}

// The whole client in the lobby of a casino of its own.
struct Client {
  std::optional<standin::Casino> casino;  // none when MARQUELL_SERVER names one: what that holds is not the client's
  // The members are set up in this order: the casino, then this reading, then the window. Moved
  // below the window, the reading would start with the window's memory already taken.
  double software = SoftwareMb();
  app::Window window;

  Client() {
    if (!std::getenv("MARQUELL_SERVER")) {
      casino.emplace(standin::Options{.demo = false});
      // The client learns the address from its environment, so this has to be done before ToLobby
      // loads the first scene.
      setenv("MARQUELL_SERVER", casino->BaseUrl().c_str(), 1);
    }
    core::ControllersManager::Instance().RemoveAllControllers();
    window.hasPlayer = true;
  }
  double ToLobby() {                           // the slowest frame until then
    Preferences::Shared().Set("Tutorial", 0);  // a newcomer would be greeted
    World::Current().LoadScene("LoadingScene");
    // While the scene loads there may be no navigator yet, hence the check before it is asked for
    // its page.
    return Until([] {
      auto* navigator = core::GetController<shell::IPageNavigator>();
      return navigator && navigator->CurrentPageId() == PageId::GameSelector;
    });
  }
  // Gives up after 20 seconds without saying so, and returns the slowest frame either way. A
  // caller that needs to know has to ask for the condition again, as Open and Measure do. If it
  // holds at once, no frame runs and the result is 0.
  double Until(const std::function<bool()>& happened, bool paced = false) {  // the slowest frame until then
    double slowest = 0;
    for (auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
         !happened() && std::chrono::steady_clock::now() < end;)
      slowest = std::max(slowest, SlowestFrame(window, 1, paced));
    return slowest;
  }
};

// Every game opened and played for one round, one after the other, and pages: the heaviest, what they leave behind, and
// what the client takes while nobody touches it.
struct AllGames : Client {
  // Open adds one entry to each of these. The time stands first because TellHeaviest sorts by it.
  std::vector<std::pair<double, std::string>> frames, openings, rounds;

  // An empty word runs everything. "start", "rest" and "scroll" run only their part and return
  // early; anything else is searched for the ids of games and the names of pages, so one word can
  // name several.
  explicit AllGames(const std::string& only) {
    double start = Now(), slowest = ToLobby();
    // This is work of the thread, not time on a clock: waiting for the casino's answers isn't in
    // it.
    Tell("from the first scene to the lobby", (Now() - start) / 1000, "s");
    Tell("  its longest frame", slowest, "ms");
    TellLongest(window, "the lobby's first five seconds", 300);
    if (only == "start") return;
    window.Run(3);
    TellMemory("memory in the lobby");
    if (only.empty() || only == "rest") {
      AtRest("the lobby", PageId::GameSelector);
      AtRest("a game", core::GameOf("brellow").page);
    }
    if (only.empty() || only == "scroll") Scroll();
    if (only == "rest" || only == "scroll") return;
    double most = 0;
    for (const core::Game& game : core::Games()) {
      // The id is looked for within the word, not the other way round: "brellow" is chosen by any
      // word that contains it.
      if (game.isAnnounced || (!only.empty() && only.find(game.id) == only.npos)) continue;
      Open(game.page, game.id);
      most = std::max(most, MemoryMb() - software);
    }
    for (PageId page : {PageId::SuperWheel, PageId::Marketplace, PageId::ContestsRoot, PageId::Achievements,
                        PageId::JackPot, PageId::Profile, PageId::Purchase, PageId::BonusesPage})
      if (only.empty() || only.find(core::NameOf(page)) != only.npos) Open(page, "the page " + core::NameOf(page));
    shell::OpenPage(PageId::GameSelector);
    window.Run(25);  // what nobody sees any more leaves after some time
    TellHeaviest("the longest frames while one opens", openings);
    TellHeaviest("the longest frames of a round", rounds);
    TellHeaviest("frames in the middle", frames);
    Tell("not counted in frames: new textures, in software", Texture::seconds * 1e3, "ms");
    Tell("the most memory in a game", most, "MB");
    TellMemory("memory in the lobby after all of them");
  }

  // Scrolls the lobby out and back, first lying, then portrait, and tells the memory after each
  // way. The display is left lying.
  void Scroll() {
    shell::OpenPage(PageId::GameSelector);
    for (bool portrait : {false, true}) {
      Display::Shared().TurnAsked.Raise(portrait);
      window.Frames(60);
      // Looked up again after each turn, once 60 frames have let the page settle.
      auto* list = World::Current().At("Items/Scroll")->Get<ScrollView>();
      list->movement = ScrollView::Movement::Unrestricted;
      for (float to : {-12000.0f, 0.0f}) {
        // Eight seconds are the 480 frames that TellLongest times at 60 a second, so the
        // measurement ends with the movement. That is 1,500 units a second.
        MoveXTo(list->Content(), to, 8);
        TellLongest(window,
                    std::string("the lobby scrolls ") + (portrait ? "portrait" : "lying") +
                        (to < 0 ? ", for the first time" : ", back"),
                    480);
        TellMemory("  memory then");
      }
    }
    Display::Shared().TurnAsked.Raise(false);
  }

  void TellMemory(const char* what) const {
    Tell(what, MemoryMb() - software, "MB");
    // Four bytes for each pixel: a million pixels count as 4 MB. This is a share of the figure
    // above, not an addition to it.
    Tell("  of it pictures on the graphics side", static_cast<double>(Texture::pixels) * 4 / 1e6, "MB");
  }

  // Sorts the caller's list in place, longest first, and prints ten entries at most.
  static void TellHeaviest(const char* what, std::vector<std::pair<double, std::string>>& all) {
    std::ranges::sort(all, std::greater());
    std::printf("%s\n", what);
    for (size_t i = 0; i < std::min<size_t>(10, all.size()); ++i)
      Tell(("  " + all[i].second).c_str(), all[i].first, "ms");
  }

  void AtRest(const std::string& what, PageId page) {
    shell::OpenPage(page);
    for (bool portrait : {false, true}) {
      Display::Shared().TurnAsked.Raise(portrait);
      // Five seconds for the page to open and turn, so that only rest is measured after them.
      window.Run(5);
      double work = Now();
      int drawn = window.drawn;
      window.Run(10);
      // Ten seconds are 10,000 ms, so milliseconds of work divided by 100 are percent of one core:
      // 300 ms are 3 %.
      Tell((what + " at rest, " + (portrait ? "portrait" : "lying") + ": of a core").c_str(), (Now() - work) / 100,
           "%");
      Tell("  frames drawn a second", (window.drawn - drawn) / 10.0, "");
    }
    Display::Shared().TurnAsked.Raise(false);
    shell::OpenPage(PageId::GameSelector);
  }

  // Opens a page or game, waits for its play button, taps it and times frames until the round is
  // over, then goes back to the lobby. The name does more than label: one that begins with "the
  // page" isn't waited for.
  void Open(PageId page, const std::string& name) {
    shell::OpenPageAnyway(page);
    auto closeNews = [] {  // gifts and the like
      auto* popups = core::GetController<services::IPopupManager>();
      if (services::IPopup* news = popups->CurrentPopup()) popups->HidePopup(news);
    };
    // Gives the button only if it is shown and within reach, else nothing. It is asked again after
    // the wait, since that also ends when the time is up.
    auto play = [] {
      Object* button = World::Current().At("Plate/Spin/Play", IsShown);
      return IsInReach(button) ? button : nullptr;
    };
    double opening = SlowestFrame(window, 60, true);
    // Some games have another button, and pages have none.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(name.starts_with("the page") ? 0 : 10);
    // Popups are closed at each check, so one that comes late can't keep the button covered. The
    // ten seconds here run out before the 20 of Until.
    auto isReady = [&] {
      closeNews();
      return play() || std::chrono::steady_clock::now() > end;
    };
    opening = std::max(opening, Until(isReady, true));
    openings.emplace_back(opening, name);
    if (Object* button = play()) Touch::Current().Tap(button);
    else if (Object* covered = World::Current().At("Plate/Spin/Play", IsShown)) {
      // The button is there but can't be reached, so whatever lies on top at its middle is named.
      // Without any button, as on pages, nothing is said.
      Graphic* top = Stage::Current().At(covered->WorldCenter());
      std::printf("%s isn't played: %s covers its button\n", name.c_str(),
                  top ? top->Host()->Path().c_str() : "nothing");
    }
    auto isPlaying = [] { return core::GetController<core::IGamesManager>()->IsGameBusy(); };
    std::vector<double> times;
    // Two seconds at least, even where nothing is played, and then as long as the game is busy, up
    // to ten: between 120 and 600 frames.
    for (size_t second = 60; times.size() < 2 * second || (isPlaying() && times.size() < 10 * second);)
      times.push_back(SlowestFrame(window, 1, true));
    rounds.emplace_back(std::ranges::max(times), name);
    std::ranges::nth_element(times, times.begin() + times.size() / 2);
    frames.emplace_back(times[times.size() / 2], name);
    shell::OpenPageAnyway(PageId::GameSelector);  // some rounds wait for the player's choice
    window.Run(1);
  }
};

// Lists of thousands of entries, each with a picture of its own, as a casino sends them.
struct LongLists : Client {
  static constexpr int entries = 5000;

  LongLists() {
    Json scores, contests, history, winners, tickets, market;
    for (int i = 0; i < entries; ++i) {
      // Each entry gets a time one millisecond after the last and a picture address of its own.
      std::string when = std::to_string(1'700'000'000'000 + i), picture = Picture(i);
      Json face = Json::Object({{"body", i % 6}, {"head", i % 5}, {"eyes", i % 6}, {"mouth", i % 4}, {"hair", i % 8}});
      Json player = Json::Object(
          {{"user_id", i}, {"first_name", "Brave"}, {"second_name", "Otter"}, {"sex", "MALE"}, {"avatar", face}});
      Json won = Json::Object({{"amount", i}, {"type", "CRYSTAL"}});
      // The key is the place, from 1, and the score falls as the place rises: place 1 has 5,000
      // points and place 5,000 has one.
      scores.Entries().emplace_back(std::to_string(i + 1), Json::Object({{"score", entries - i}, {"profile", player}}));
      // Ids begin at 1000, so "archive-1000" below asks for the first of these.
      contests.Add(Json::Object({{"id", i + 1000},
                                 {"title", "Night of the comets"},
                                 {"icon_url", picture},
                                 {"date_start", when},
                                 {"date_end", when},
                                 {"place", i + 1},
                                 {"score", i}}));
      history.Add(Json::Object({{"id", i},
                                {"productNameEng", "Smartphone"},
                                {"productImage", picture},
                                {"quantity", 1},
                                {"purchaseDate", when},
                                {"status", "IN_DELIVERY"},
                                {"productType", "PHYSICAL"}}));
      winners.Add(Json::Object({{"prize", won}, {"collected", won}, {"profile", player}}));
      market.Add(Json::Object({{"id", i},
                               {"itemType", "RAFFLE"},
                               {"startDate", when},
                               {"visibility", "ALL"},
                               {"prizeShortTitleEng", "Smartphone"},
                               {"prizeImage", picture}}));
      tickets.Add(i + 1);
    }
    std::string never = "4000000000000";
    casino->Answer("POST /api/v2/contest/*", Json::Object({{"id", 1},
                                                           {"title", "Winter cup"},
                                                           {"date_start", "1700000000000"},
                                                           {"date_end", never},
                                                           {"scoreboard", Json(scores.Entries())}}));
    casino->Answer("POST /api/v2/contest/archive", Json::Object({{"contests", contests}}));
    casino->Answer("GET /api/v2/products/history", Json::Object({{"items", history}}));
    casino->Answer("GET /api/v2/spark/raffle/latest/winners", Json::Object({{"winners", winners}}));
    casino->Answer(
        "GET /api/v2/raffles/1",
        Json::Object({{"id", 1}, {"startRaffleDate", never}, {"countUserTickets", entries}, {"userTickets", tickets}}));
    ToLobby();
    Measure("the last winners", PageId::Sparks, "history", {"Panels/Next"}, "Winners/List");
    Measure("contests that are over", PageId::ContestsRoot, "past_contests", {}, "Past/List");
    Measure("a contest's board, which comes anew", PageId::ContestsRoot, "archive-1000", {}, "Board/List");
    Measure("what was bought", PageId::Marketplace, R"({"type": "product", "id": "21"})", {"Product/Tabs/History"},
            "Bought/List");
    Measure("tickets", PageId::Marketplace, R"({"type": "raffle", "id": "1"})", {"Raffle/Tabs/Tickets"},
            "Raffle/Mine/List");
    // Set only now, because the two measurements before this open the same page for a product and
    // a raffle, and they are to find the casino's usual goods.
    casino->Answer("GET /api/v2/marketplace", Json::Object({{"items", market}}));
    Measure("the marketplace", PageId::Marketplace, "", {}, "MarketplacePage/Body/List");
  }

  // Six files serve all entries, but the number after the question mark makes each address
  // different. Entry 7 gets "market/watch.png?7".
  std::string Picture(int i) const {
    constexpr const char* names[] = {"market/phone",    "market/watch",  "market/speaker",
                                     "contests/winter", "contests/race", "prizes/crystal"};
    return casino->BaseUrl() + "/pictures/" + names[i % 6] + ".png?" + std::to_string(i);
  }

  // Opens the page, taps its way to the list, waits for the first row and then sweeps down. The
  // wish is passed on to the page as text, and each tap waits until its target is shown.
  void Measure(const char* what, PageId page, const char* wish, const std::vector<const char*>& taps,
               const char* place) {
    shell::OpenPage(page, std::string(wish));
    for (const char* target : taps) {
      Until([=] { return World::Current().At(target, IsShown) != nullptr; });
      window.Run(1);  // the casino's answer brings what is tapped
      if (Object* button = World::Current().At(target, IsShown)) Touch::Current().Tap(button);
    }
    shell::RecycledList* list = nullptr;
    // The list is looked up anew in each frame, since the page may still be building. It counts as
    // open once its first row exists.
    double opening = Until([&] {
      Object* object = World::Current().At(place, IsShown);
      list = object ? object->Get<shell::RecycledList>() : nullptr;
      return list && list->RowOf(0);
    });
    // Until may also have ended because its time was up, so the condition is checked once more.
    if (!list || !list->RowOf(0)) {
      std::printf("%s: never came\n", what);
      return;
    }
    window.Frames(30);
    Object* content = list->Get<ScrollView>()->Content();
    // Taken before the sweep, so that the last line tells only the pages that the sweep added.
    int pages = Atlas::Instance().Pages();
    std::vector<double> times;
    for (int i = 0; i < 720; ++i) {  // 3,000 units a second, for twelve
      content->SetPosition({content->Rect().position.x, content->Rect().position.y + 50});
      times.push_back(SlowestFrame(window, 1));
    }
    std::ranges::sort(times);
    std::printf("%s, %d rows\n", what, list->Count());
    Tell("  the slowest frame until they show", opening, "ms");
    Tell("  a frame while one sweeps through them", times[times.size() / 2], "ms");
    Tell("  the slowest of those", times.back(), "ms");
    // A sixtieth of a second is about 16.7 ms: a frame of 16 ms is in time, one of 17 ms is
    // counted.
    auto slow = std::ranges::count_if(times, [](double time) { return time > 1000.0 / 60; });
    std::printf("  %d of 720 took too long; the graphics side made %d large textures\n", int(slow),
                Atlas::Instance().Pages() - pages);
  }
};

}  // namespace

int main(int count, char** arguments) {
  // Each line goes out when it is complete, even into a pipe or a file, so results can be read
  // while the rest still runs.
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  if (count > 1 && std::string_view(arguments[1]) == "lists") {
    // The constructor does all the work, and the client is gone again at the end of this
    // statement.
    LongLists();
    return 0;
  }
  if (count > 1 && std::string_view(arguments[1]) == "games") {
    AllGames(count > 2 ? arguments[2] : "");
    return 0;
  }
  if (count > 2 && std::string_view(arguments[1]) == "win") {
    FirstWin(arguments[2]);
    return 0;
  }
  AddAssetFolder(ProjectHome() / "tests/assets");
  // One window serves all that follows, so each measurement removes its own objects before the
  // next begins.
  app::Window window;
  StillPage(window);
  Lobby(window);
  Memory(window);
  SpinningSlot(window, "a slot of 5 x 3 whose reels turn and land: a frame");
  Answer(window);
  WholeGame(window);
  MovingSprites(window);
  SpinningSlot(window, "the slot without drawing");
  // New textures take long only where software stands in for the graphics side.
  OpenLobby(window, "the lobby's first second without drawing: all frames");
  Tell("memory in all", MemoryMb(), "MB");
  return 0;
}
