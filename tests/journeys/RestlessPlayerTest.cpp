#include <atomic>
#include <random>

#include "core/FocusManager.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "core/phone/Phone.h"
#include "engine/base/Decimal.h"
#include "engine/base/TypeName.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/DeepLink.h"
#include "engine/device/Display.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Stage.h"
#include "features/payments/deposit/PayInTransactionProxy.h"
#include "models/PlayerBalanceModel.h"
#include "play/BetGameProxy.h"
#include "play/GamesManager.h"
#include "play/panel/BetView.h"
#include "shell/autostart/GameAutoStartController.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/PageNavigator.h"
#include "shell/session/LogoutManager.h"
#include "standin/House.h"
#include "standin/Visitor.h"
#include "support/Journey.h"
#include "support/LogEar.h"
#include "support/MuteBrowser.h"

using namespace play;

namespace {

// Counts the bets that the casino takes for what the phone has sent as a free spin. Those of a battle were agreed on,
// and what its opponent bets isn't his.
std::atomic<bool> isFreeHere = false, isOnTablet = false;
std::atomic<int> betsForFreeSpins = 0;
const bool watchesBets = standin::House::Open([](standin::House& house) {
  house.Played([](const standin::Bet& bet) {
    betsForFreeSpins += bet.player.userId == 2001 && bet.price > 0 && isFreeHere && !isOnTablet &&
                        !bet.body.Has("battleId") && !bet.answer["textGame"].Bool();
  });
});

double onTablet = 0;  // seconds that he has spent there: the casino answers at once, and no device plays that fast
double (*const machine)() = FocusManager::Clock;

// Taps whatever can be tapped while the casino and the line to it misbehave, lets games play by themselves, and leaves
// the client for a while. What he did stands in his diary; SEED=N in the environment makes him another player, DEMO=1 a
// guest, GAME=Zarvel lets him begin there, SCENE=nigeria in the other market, and TABLET=1 gives him a second device,
// on which he plays the same game with the same account.
struct RestlessPlayer : Journey {
  std::mt19937 dice{static_cast<unsigned>(std::atoi(getenv("SEED") ? getenv("SEED") : "1"))};
  std::string diary, lastTap, unasked, unwanted;
  MuteBrowser browser;  // his bank's page stays open until he has paid, closes it or is led away
  Ref<shell::PageNavigator> watched;
  Ref<BetGame> watchedGame;
  int outage = 0;  // so many steps until the casino is back

  static standin::Options Wished() {
    const char* scene = getenv("SCENE");
    if (getenv("DEMO")) return {.scene = scene ? scene : ""};
    return {.demo = false, .scene = scene ? scene : "messages"};
  }
  RestlessPlayer() : Journey(Wished()) {
    FocusManager::Clock = [] { return machine() + onTablet; };
    casino.Answer("GET /api/v2/server-configuration/current-time",
                  Json::Object({{"currentTime", "{{now}}"}, {"$set", Json::Object({{"opponent", "quick"}})}}));
  }
  ~RestlessPlayer() override { FocusManager::Clock = machine; }

  bool Chance(unsigned percent) { return dice() % 100 < percent; }
  template <class T> const T& One(const std::vector<T>& of) { return of[dice() % of.size()]; }

  // Whoever has something of his under way would have asked before this page, and he has agreed to nothing. A battle
  // that begins or ends, a game that can't be loaded, and the end of a session lead him on without a question.
  void OnPage(PageId page) {
    auto* session = GetController<shell::LogoutManager>();
    auto* loader = GetController<shell::IGameLoader>();
    if (lastTap.find("ExitGame") != lastTap.npos || IsDemo() || (session && session->IsRunning())) return;
    if (loader && loader->IsActive()) return;
    if (lastTap.find("/BattleLost/") != lastTap.npos || lastTap.find("/BattleWon/") != lastTap.npos) return;
    // A link leads through the lobby: he was asked about the page behind it.
    if (page == PageId::GameSelector && shell::GameAutoStartController::IsTransitionChecking()) return;
    for (core::IUnderway* one : core::AllUnderway())
      if (one->GoesOnAt() == page) return;
    const bool isOnTop = page == PageId::PiggyBank && !core::IsAnythingUnderway();
    const core::Destination where{.page = page, .isOnTop = isOnTop};
    for (core::IUnderway* one : core::AllUnderway())
      if (one->AsksBefore(where))
        unasked += "to " + NameOf(page) + " from " + TypeName(typeid(*one)) + " after " + lastTap + "\n";
  }
  void Watch() {
    auto* navigator = core::FindController<shell::PageNavigator>();  // another language builds it anew
    if (!navigator || watched == navigator) return;
    watched = navigator;
    navigator->ActivatingPage.Subscribe(&*world, [this](PageId page) { OnPage(page); });
    GetController<api::INetworkTransportSystem>()->SessionLost.Subscribe(
        &*world, [this](const api::ReqEvtArgs& answer) {
          unasked += "signed out by " + answer.ToString() + " after " + lastTap + "\n";
        });
  }

  // Time passes quickly, answers don't: he leaves them a moment.
  void Breathe(float seconds) {
    Watch();
    WatchGame();
    for (float passed = 0; passed < seconds; passed += 1.0f / 30) {
      world->Step(1.0f / 30);
      std::this_thread::sleep_for(std::chrono::microseconds(300));
    }
  }
  std::vector<Object*> Reachable() const {
    std::vector<Object*> objects;
    Vec2 screen = Stage::Current().ToPlace(Display::Shared().Size());
    for (Button* button : world->FindAll<Button>()) {
      Vec2 place = button->Host()->WorldCenter();
      if (!button->IsInteractable() || place.x < 0 || place.y < 0 || place.x > screen.x || place.y > screen.y) continue;
      Graphic* top = Stage::Current().At(place);
      if (top && top->Host()->IsBelow(button->Host())) objects.push_back(button->Host());
    }
    return objects;
  }
  void Press(const Object* object) {
    lastTap = object->Path();
    diary += lastTap + "\n";
    Touch::Current().Tap(object);
    if (lastTap.find("ExitGame") != lastTap.npos) Breathe(0.1f);  // until he is where he has agreed to go
  }

  void Fidget() {
    auto objects = Reachable();
    Vec2 screen = Stage::Current().ToPlace(Display::Shared().Size());
    auto somewhere = [&] {
      return Vec2{screen.x * static_cast<float>(dice() % 100) / 100, screen.y * static_cast<float>(dice() % 100) / 100};
    };
    if (Chance(8)) Touch::Current().Drag(somewhere(), somewhere());
    else if (Chance(10)) {
      Touch::Current().KeyDown({.key = "Space"});
      Touch::Current().KeyUp("Space");
    } else if (Chance(3)) Display::Shared().SetSize(One<Vec2>({{1280, 720}, {720, 1280}, {844, 390}}));
    else if (!objects.empty()) Press(One(objects));
  }
  void Spoil() {
    using Sent = standin::Reply::Sent;
    standin::Fault fault = One<standin::Fault>({{.word = "SOMETHING_NEW"},
                                                {.word = "SERVER_ERROR"},
                                                {.body = "{not json"},
                                                {.line = Sent::Cut},
                                                {.line = Sent::Dropped},
                                                {.status = 502, .lost = true},
                                                {.delay = std::chrono::milliseconds(500)}});
    fault.route = One<std::string>(
        {"POST /api/v2/*/play", "POST /api/v2/*/finish", "GET /api/v2/*/recover", "GET /api/v2/lobby/*", "*"});
    diary += "spoils " + fault.route + "\n";
    casino.Break(fault);
  }

  // For some minutes everything is answered so.
  void BreakDown() {
    standin::Fault fault = One<standin::Fault>({{.word = "MAINTENANCE"},
                                                {.word = "DB_ERROR", .status = 403},
                                                {.status = 403, .body = "Forbidden"},
                                                {.status = 502, .body = "<html>Bad gateway</html>"},
                                                {.line = standin::Reply::Sent::Dropped}});
    fault.times = -1;
    diary += "sees the casino break down: " + fault.word + fault.body + "\n";
    casino.Break(fault);
    outage = 15;
  }

  void WatchGame() {
    auto* games = core::GetController<GamesManager>();
    BetGame* game = games ? games->CurrentGame() : nullptr;
    if (!game || watchedGame == game) return;
    watchedGame = game;
    isFreeHere = false;
    game->StartRequestStarted.Subscribe(
        &*world, [name = game->Name()] { isFreeHere = BetGameProxy::FreeSpinsWaiting(name) > 0; });
  }
  // Some spins of the series that is under way, or for money.
  void PlayOnTablet() {
    if (!watchedGame || IsDemo()) return;
    const std::string url = "/api/v2/" + core::GameOf(watchedGame->Name()).id;
    Visitor tablet(casino);
    tablet.accessToken = core::CurrentToken();
    isOnTablet = true;
    for (unsigned left = dice() % 12; left > 0; --left) {
      tablet.Post(url + "/finish");
      tablet.Post(url + "/play", R"({"bet": 1})");
      ++onTablet;
    }
    if (Chance(50)) tablet.Post(url + "/finish");
    isOnTablet = false;
    diary += "has played on his tablet\n";
  }

  // What else a member does, and what his phone, his friends and his bank have for him.
  void Tempt() {
    static const std::vector<std::string> pages{"SUPPORT", "DEPOSIT", "WITHDRAWAL", "BATTLE", "SETTING", "BRELLOW"};
    const std::string page = One(pages);
    switch (dice() % 6) {
      case 0:
        diary += "looks for an opponent\n";
        return shell::OpenPage(PageId::BattleRoot);
      case 1:
        diary += "pays in\n";
        return shell::OpenPage(PageId::Purchase);
      case 2:
        diary += "follows a link to " + page + "\n";
        DeepLink::Shared().address = "marquell://open?page=" + page;
        return DeepLink::Shared().Again.Raise();
      case 3:
        diary += "taps a push to " + page + "\n";
        return core::Phone::Current().MessageReceived.Raise({"", "casino", {{"target", page}}});
      case 4:
        diary += "gets a card to " + page + "\n";
        return core::Phone::Current().MessageReceived.Raise(
            {std::to_string(dice()), "casino", {{"type", "REGULAR"}, {"action", "PAGE"}, {"target", page}}});
      default:
        auto* deposits = core::GetController<features::payments::PayInTransactionProxy>();
        if (!deposits || deposits->Paying() <= 0) return;
        diary += "has paid\n";
        Visitor(casino).Pay(deposits->Paying(), Chance(70));
    }
  }
  // Along the way to a battle or a payment.
  Object* Tempting() {
    static const std::string ways = " Opponent Save Method Preset Play ";
    std::vector<Object*> wanted;
    for (Object* object : Reachable())
      if (ways.find(" " + object->Name() + " ") != ways.npos) wanted.push_back(object);
    return wanted.empty() ? nullptr : One(wanted);
  }

  // ---- automatic spins

  play::BetView* Panel() const {
    auto* games = core::GetController<GamesManager>();
    BetGame* game = games ? games->CurrentGame() : nullptr;
    auto* panel = game ? game->GetBelow<play::BetView>() : nullptr;
    return panel && panel->BetType() == play::BetType::Default ? panel : nullptr;
  }
  void LetPlay() {
    for (const char* path : {"Plate/Auto", "Plate/Auto/Options/Row/Some"}) {
      Object* way = Panel() && !Panel()->HasAutomaticSpins() ? Panel()->Host()->Child(path) : nullptr;
      if (!IsInReach(way)) return;
      Press(way);
      Breathe(0.5f);
    }
  }
  // He stops them by any of the signs or by the key, or leaves the client.
  // The spin that turns may end; nothing else is bet.
  void Stop() {
    Ref<play::BetView> panel = Panel();
    if (!panel || !panel->HasAutomaticSpins() || panel->IsCovered()) return;
    if (!IsInReach(panel->Host()->Child("Plate/Auto"))) return;  // a popup that goes still lies there
    const unsigned way = dice() % 4;
    diary += "stops automatic spins, way " + std::to_string(way) + "\n";
    if (way == 0) Touch::Current().Tap(panel->Host()->Child("Plate/Spin"));
    if (way == 1) Touch::Current().Tap(panel->Host()->Child("Plate/Auto"));
    if (way == 2) {
      Touch::Current().KeyDown({.key = "Space"});
      Touch::Current().KeyUp("Space");
    }
    if (way == 3) AppLifecycle::Shared().SetFocus(false);
    Breathe(0.1f);
    struct Ear : Owner {
    } ear;
    auto tell = [&](Decimal bet) { unwanted += "a bet of " + bet.Text() + " after way " + std::to_string(way) + "\n"; };
    const size_t texts = casino.Seen("POST /api/v2/*/playTextGame").size();
    if (panel) panel->PlayGame.Subscribe(&ear, tell);
    Breathe(6);
    if (panel && panel->HasAutomaticSpins()) unwanted += "they go on after way " + std::to_string(way) + "\n";
    if (casino.Seen("POST /api/v2/*/playTextGame").size() > texts + 1) unwanted += "as text\n";
    AppLifecycle::Shared().SetFocus(true);
  }

  // What he had before him when he gave up.
  void Describe() {
    diary += "in the end he could reach:\n";
    for (Object* object : Reachable()) diary += "  " + object->Path() + "\n";
    Graphic* top = Stage::Current().At(Stage::Current().ToPlace(Display::Shared().Size() / 2));
    diary += "and saw " + (top ? top->Host()->Path() : "nothing") + "\n";
  }

  // The next spin of some game brings something worth seeing.
  void Enrich() {
    std::vector<std::filesystem::path> results;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(AssetRoot() / "games"))
      if (entry.path().parent_path().filename() == "answers") results.push_back(entry.path());
    std::ranges::sort(results);  // the same seed is the same player everywhere
    std::filesystem::path result = One(results);
    diary += "will see " + result.string() + "\n";
    casino.Force(result.parent_path().parent_path().filename(), result.stem());
  }

  // Then he wants to play: he answers what he is asked, closes what is in his way, and goes back to his game.
  Object* Play() const { return At("HUD/Plate/Spin/Play"); }
  Object* Sensible() {
    static const std::string ways =
        "  JackpotBackButton GameBackButton Back All Info Hit Play BackButton BackToLobbyButton GameScreenButton "
        "CloseArea "
        "BehindSettings BehindAuto Shade Ok Close Start ";
    std::vector<Object*> wanted;
    size_t best = 1;
    for (Object* object : Reachable()) {
      size_t worth = ways.find(" " + object->Name() + " ") + 1;
      if (worth > best) {
        best = worth;
        wanted.clear();
      }
      if (worth == best) wanted.push_back(object);
    }
    return wanted.empty() ? nullptr : One(wanted);
  }
};

}  // namespace

TEST_F(RestlessPlayer, FindsAWayOutOfEverythingAndLosesNothing) {
  std::string faults;
  LogEar ear([&](const LogLine& line) {
    if (line.type == LogType::Exception) faults += line.text + "\n";
  });
  ASSERT_TRUE(ArrivesInLobby());
  if (const char* game = getenv("GAME")) shell::OpenPage(*ParseEnum<PageId>(game));
  for (int i = 0; i < 150; ++i) {
    if (outage > 0) {
      Breathe(10);
      if (--outage == 0) casino.Heal();
    } else if (Chance(2)) BreakDown();
    if (getenv("TABLET") && Chance(15)) PlayOnTablet();
    else if (Chance(12)) Spoil();
    else if (Chance(10)) Enrich();
    else if (Chance(5)) casino.ExpireTokens();
    else if (!IsDemo() && Chance(15)) Tempt();
    else if (Panel() && Chance(25)) LetPlay();
    else if (Panel() && Panel()->HasAutomaticSpins() && Chance(30)) Stop();
    else if (Object* way = Tempting(); way && Chance(25)) Press(way);
    else if (Object* play = Play(); play && Chance(20)) Press(play);
    else Fidget();
    Breathe(static_cast<float>(dice() % 20) * 0.1f);
  }
  casino.Heal();
  Display::Shared().SetSize({1280, 720});
  diary += "he comes to his senses\n";
  size_t before = 0;
  auto plays = [&] { return casino.Seen("POST /api/v2/*/play").size(); };
  auto game = [] {
    auto* games = GetController<GamesManager>();  // another language builds it anew
    return games ? games->CurrentGame() : nullptr;
  };
  auto isBusy = [&] { return game() && game()->IsBusy(); };
  auto rests = [&] { return before && plays() > before && game() && !isBusy(); };
  for (int i = 0; i < 100 && !rests(); ++i) {
    if (i % 25 == 24) {
      shell::OpenPage(GameOf("brellow").page);
      Breathe(3);
    }  // the tiles that he sees may have no button "play"
    Object* wanted = Sensible();
    if (wanted && wanted->Name() == "GameBackButton" && isBusy()) {
      Breathe(3);  // free spins go on by themselves
      continue;
    }
    if (wanted && wanted == Play()) before = plays();
    if (wanted) Press(wanted);
    else Touch::Current().Drag({300, 300}, {1200, 300});  // the lobby's first tiles
    Breathe(3);
  }
  Breathe(3);
  if (!rests()) Describe();
  missed = "";  // he isn't that careful
  EXPECT_TRUE(rests()) << diary;
  EXPECT_EQ(faults, "");
  if (getenv("TABLET")) EXPECT_EQ(betsForFreeSpins, 0) << diary;
  EXPECT_EQ(unasked, "") << diary;
  EXPECT_EQ(unwanted, "") << diary;
  EXPECT_TRUE(MoneyAgrees()) << diary;
}
