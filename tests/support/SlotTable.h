#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/base/Home.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "play/BetGameProxy.h"
#include "play/BetProxyController.h"
#include "play/panel/BetView.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/prizes/IPickGameImplementing.h"
#include "slots/kit/round/LineSlotView.h"
#include "slots/popups/BigWinPopup.h"
#include "slots/popups/SlotGameGrandPopup.h"
#include "slots/reels/ReelBase.h"
#include "standin/Games.h"
#include "support/EveryGame.h"
#include "support/Finger.h"
#include "support/QuietTransport.h"

using namespace slots;

// The casino of a game in the same process: each question is answered in the next frame.
struct SlotCasino : Component, QuietTransport {
  std::optional<standin::Games> games;
  standin::Player player{.balance = 100'000'00};
  std::string game;
  int plays = 0, finishes = 0;
  bool refuses = false;  // plays, when the test says so
  std::function<void()> refuse;
  std::function<void(Json& output)> change;  // of what plays bring
  std::string lacks;                         // they come without this key: "betAmount", "output/special/win"
  std::string last;                          // what the last one has brought

  void Remove(Json& from, std::string_view path) {
    if (from.IsArray()) {
      for (Json& one : from.Items()) Remove(one, path);
      return;
    }
    size_t bar = path.find('/');
    std::string_view name = path.substr(0, bar);
    if (from[name].IsNull()) return;
    if (bar != path.npos) return Remove(from.At(name), path.substr(bar + 1));
    from.Set(name, Json());
  }

  void SendRequest(api::Request request) override {
    const bool isForPurse = request->subUrl.ends_with("/profile") || request->subUrl.ends_with("/lobby");
    if (!request->callback || isForPurse) return;                // a question for the models
    if (request->subUrl.find("/lobby/") != std::string::npos) {  // whether a free spin that waits is still there
      const std::string record = games->LobbyRecord(game, player).Write();
      return World::Current().Later([=] { request->callback(api::ReqEvtArgs(request->route, 200, record)); });
    }
    const bool isPlay = request->subUrl.ends_with("/play"), recovers = request->subUrl.ends_with("/recover");
    if (isPlay && refuses) {
      refuse = [=] { request->callback(api::ReqEvtArgs(request->route, 400, "SOMETHING_NEW")); };
      return;
    }
    if (!recovers) ++(isPlay ? plays : finishes);
    int status = 200;
    std::string body;
    try {
      Json answer = isPlay     ? games->Start(game, player, request->body)
                    : recovers ? games->Recover(game, player)
                               : games->Finish(game, player);
      if (isPlay && change) change(answer.At("output"));
      if (isPlay && !lacks.empty()) Remove(answer, lacks);
      body = recovers ? last : answer.Write();
      if (isPlay) last = body;
    } catch (const standin::Refusal& refusal) {
      status = refusal.status;
      body = refusal.what();
    }
    World::Current().Later([=] { request->callback(api::ReqEvtArgs(request->route, status, body)); });
  }
};

// A whole game as its data builds it, with a casino behind it, on clocks that the test drives.
template <class Game> struct GameTable {
  World world;
  SlotCasino* casino = nullptr;
  Game* game = nullptr;
  play::BetView* panel = nullptr;
  bool canPlay = false;

  explicit GameTable(const std::string& name) {
    AddAssetFolder(ProjectHome() / "tests/assets");
    engine::Random::Shared() = engine::Random(11);
    core::ControllersManager::Instance().RemoveAllControllers();
    std::string id = engine::Lower(name);
    auto folder = AssetRoot() / "games";
    if (!exists(folder / id / "game.json")) folder = ProjectHome() / "tests/assets/games";
    casino = Object::New("Casino", nullptr)->Add<SlotCasino>();
    casino->game = DealtAs(name);
    casino->games.emplace(folder, 3, casino->game);
    core::ControllersManager::Instance().AddController(casino);
    casino->Host()->Add<play::BetProxyController>();
    Object* page = Object::New("Page", nullptr);
    page->Add<Canvas>();
    game = Template("games/" + id + "/" + name).Build<Game>(page);
    panel = game->template GetBelow<play::BetView>();
    game->WinChanged.Subscribe(&world, [this](Decimal win, float, bool) { panel->UpdateWin(win, 0, true); });
    Touch::Current().Missed.Subscribe(&world, [](const std::string& what) { ADD_FAILURE() << what; });
    world.Step(0.05f);
    Open();
  }
  ~GameTable() { RemoveAssetFolder(ProjectHome() / "tests/assets"); }

  // A game that another one stands for: Ossavel is Cindrel in ice, and the casino knows only that.
  static std::string DealtAs(const std::string& name) {
    std::string id = engine::Lower(name);
    auto dressed = std::ranges::find(core::Games(), name, &core::Game::root);
    return core::GameOf(id) || dressed == core::Games().end() ? id : dressed->server;
  }

  void Open() {
    const core::GameName name = core::GameOf(casino->game).number;
    play::BetGameProxy::GoOnFrom(name, {});  // nothing is left of another table's free spins
    auto allowStart = [this](bool on) {
      canPlay = on;
      if (panel) panel->LetPlay(on);
    };
    game->Init(name, allowStart, nullptr);
    world.Step(0.05f);
  }
  void Leave() {
    game->CloseGame();
    world.Run(0.2f, 0.05f);
  }
  // Taps a button as a player does, once it is in reach. Fails if that never comes, or if something else takes the tap.
  void Tap(Object* wanted, float seconds = 0.1f) {
    ASSERT_TRUE(wanted);
    SCOPED_TRACE(wanted->Path());
    const bool isInReach = ComesInReach(world, [=] { return wanted; }, 60, 0.05f);
    ASSERT_TRUE(isInReach) << "never comes within his reach, below " << LiesOver(wanted);
    struct : Owner {
      bool hasHeard = false;
    } ear;
    auto* button = wanted->Get<Button>();  // what takes taps in another way says only if something lies over it
    if (button) button->Clicked.Subscribe(&ear, [&] { ear.hasHeard = true; });
    Touch::Current().Tap(wanted);
    for (int i = 0; i < 3 && !ear.hasHeard; ++i) world.Step(0.05f);
    EXPECT_TRUE(ear.hasHeard || !button) << "takes no tap";
    world.Run(seconds, 0.05f);
  }
  std::string Shown() const { return panel->Host()->Child("Plate/Win/Amount")->template Get<Text>()->GetText(); }
};

struct SlotTable : GameTable<SlotGame> {
  // Stops the reels, taps the board's middle, whatever lies there, and skips the lines, all the time.
  struct Hasty : Component {
    SlotTable* table = nullptr;
    void OnFrame() override {
      if (table->canPlay || !table->game->IsBusy()) return;
      table->game->Stop();
      const Object* board = table->game->Host()->Child("Reels/Board");
      if (board && !Touch::Current().IsPressed()) Touch::Current().Tap(board->WorldCenter());
      table->view->SkipWinLineAnimation(true);
    }
  };

  LineSlotView* view = nullptr;
  std::vector<Ref<SlotPopup>> waiting;  // the popups that stay until the player closes them
  std::string road;                     // the commands that this round has taken

  explicit SlotTable(const std::string& name) : GameTable(name), view(game->Get<LineSlotView>()) {
    IPickGameImplementing::IsUnattended = true;
    game->StateMachine().CommandTaken.Subscribe(&world, [this](TransitionCommand one) { road += NameOf(one) + " "; });
    for (auto* popup : game->GetAllBelow<SlotGameGrandPopup>(Inactive::Include)) waiting.push_back(popup);
  }
  ~SlotTable() { IPickGameImplementing::IsUnattended = false; }

  int SymbolAt(int cell) const {  // counted row by row
    auto [reel, row] = view->ReelsSpinner()->PlaceOf(cell);
    return view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(row)->Id;
  }

  // What each big-win popup says from now on, as it closes.
  void HearBigWins(std::function<void(const std::string& says)> hear) {
    auto* popup = view->GetBelow<BigWinPopup>(Inactive::Include);
    popup->ActiveStateChanged.Subscribe(&world, [=](bool isOpen) {
      if (!isOpen) hear(popup->Host()->Child("Counter/Text")->Get<Text>()->GetText());
    });
  }
  static Decimal SumIn(std::string text) {
    std::erase_if(text, [](char one) { return one != '.' && (one < '0' || one > '9'); });
    return Decimal::Parse(text).value_or(0).Trimmed();
  }

  void Hurry() { Object::New("Hasty", nullptr)->Add<Hasty>()->table = this; }  // from now on
  void Refuse() {                                                              // the play, as soon as it is asked for
    for (int i = 0; i < 4'000 && !casino->refuse; ++i) world.Step(0.05f);
    casino->refuses = false;
    std::exchange(casino->refuse, nullptr)();
  }
  // Until the player may play again; false when that never comes.
  bool Round(float frame = 0.05f) {
    road.clear();
    game->Play(1);
    return Rest(frame);
  }
  // A round, and each sum at which WIN has stood in it.
  std::vector<double> CountRound() {
    struct Ear : Owner {
    } ear;
    std::vector<double> wins;
    view->DataStorage()->WinChanged.Subscribe(&ear, [&](Decimal win) {
      if (win > 0 && (wins.empty() || wins.back() != win.ToDouble())) wins.push_back(win.ToDouble());
    });
    EXPECT_TRUE(Round()) << road;
    return wins;
  }
  bool Rest(float frame = 0.05f) {
    for (int i = 0; i < 40'000 && !(canPlay && !game->IsBusy()); ++i) {
      world.Step(frame);
      ClosePopups();
    }
    return canPlay && !game->IsBusy();
  }
  void ClosePopups() {  // those that wait for the player, as soon as he can
    for (const auto& popup : waiting)
      if (const Object* start = popup->Host()->Child("Window/Buttons/Start");
          popup->IsActive() && IsInReach(start) && !Touch::Current().IsPressed())
        Touch::Current().Tap(start);
  }
};
