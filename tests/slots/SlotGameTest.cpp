#include <gtest/gtest.h>

#include "api/GameRequestsSubDomains.h"
#include "core/ControllersManager.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "play/BetProxyController.h"
#include "slots/game/SlotGame.h"
#include "slots/game/SlotMiniGameService.h"
#include "slots/game/SpinReelsService.h"
#include "slots/game/SlotWinService.h"
#include "slots/view/SlotView.h"
#include "support/LogEar.h"
#include "support/QuietTransport.h"

using namespace slots;

namespace {

// Answers each request on the next frame with what the test put up for it.
struct Wire : Component, QuietTransport {
  std::deque<std::pair<int, std::string>> answers;
  std::vector<std::string> asked;

  std::pair<int, std::string> finish{200, R"({"playerBalance":{"balance":104}})"};

  void SendRequest(api::Request request) override {
    asked.push_back(request->subUrl.substr(request->subUrl.rfind('/') + 1));
    if (!request->callback) return;
    auto [status, body] = asked.back() == "finish" ? finish : answers.front();
    if (asked.back() != "finish") answers.pop_front();
    World::Current().Later([=] { request->callback(api::ReqEvtArgs(request->key, status, body)); });
  }
};

// Reels without anything to see: each stops a tenth of a second after the one before.
struct Spinner : Component, IReelsSpinner {
  ReelState state = ReelState::Stop;
  std::vector<float> delays = std::vector<float>(3);
  std::vector<int> window;
  ReelState State() const override { return state; }
  std::vector<float>& StopTimeDelays() override { return delays; }
  void SetupReels() override {}
  void SpinReels() override {
    state = ReelState::Spin;
    CallLaterStart();
  }
  Routine CallLaterStart() {
    co_await Seconds(0.1);
    AllReelsAreStarted.Raise();
  }
  void ForcedStopReels(bool) override {
    if (state == ReelState::Spin || state == ReelState::Stopping) CoStop(0);
  }
  void SetReelsStopping() override { CoStop(0.1); }
  Routine CoStop(double delay) {
    state = ReelState::Stopping;
    for (int reel = 0; reel < 3; ++reel) {
      co_await Seconds(delay);
      ReelStopped.Raise(reel);
    }
  }
  void SetReelsStopped() override { state = ReelState::Stop; }
  void SetReelAbsoluteSpeed(int) override {}
  void SetFinalSymbols(const std::vector<int>& symbols) override { window = symbols; }
  void SetSymbolMeta(const std::vector<std::string>&) override {}
  void HideTwins() override {}
  void Destroy() override {}
  void UpdateSpinDelays(float, float) override {}
};

struct TinyView : SlotView {
  void OnStart() override {}
  void ShowResultPopup(float value) override { shown = value; }
  float shown = -1;
};

struct TinySpin : SpinReelsService {
  void OnPlayWithDataCommand(SlotStateMachineState state) override {
    SpinReelsService::OnPlayWithDataCommand(state);
    dataStorage->SetFsAmount(static_cast<int>(convertedResponse->Output["fs_left"].Int()));
    slotView->SetFinalSymbols(Param(), [this](int reel) { OnReelStop(reel); });
  }
  void OnReelStop(int reel) override {
    SpinReelsService::OnReelStop(reel);
    if (StoppedReelsAmount() < 3) return;
    slotView->SetReelsStopped();
    OnTransitionActions(TransitionCommand::Stop);
  }
};

struct TinyWin : SlotWinService {
  void OnFullStopCommand(SlotStateMachineState state) override {
    SlotWinService::OnFullStopCommand(state);
    OnTransitionActions(convertedResponse->PlayPrize > 0 ? TransitionCommand::ShowWinLines : TransitionCommand::Reset);
  }
  void OnShowWinLines(SlotStateMachineState) override { OnWinLinesShown(); }
  void OnShowResultCommand(SlotStateMachineState state) override {
    SlotWinService::OnShowResultCommand(state);
    slotView->ShowWinAnimation(convertedResponse->PlayPrize, dataStorage->Bet(), false, [this](bool bonus) { OnShowWinAnimation(bonus); });
  }
  void OnShowWinAnimation(bool bonus) override {
    SlotWinService::OnShowWinAnimation(bonus);
    dataStorage->SetWin(convertedResponse->PlayPrize);
  }
};

const Component::Known<Spinner> spinner("TinySpinner");
const Component::Known<TinyView> view("TinyView");
const Component::Known<TinySpin> spin("TinySpin");
const Component::Known<TinyWin> win("TinyWin");

const char* scene = R"({"components": [{"is": "SlotGame", "slotView": ":TinyView", "demoCount": 10},
    {"is": "TinyView", "config": {"reelsAmount": 3, "pureSpinTime": 0.3}}], "children": [
  {"name": "Services", "components": [{"is": "TinySpin", "slotView": ":TinyView", "config": {"pureSpinTime": 0.3}},
    {"is": "TinyWin", "slotView": ":TinyView"}]},
  {"name": "Reels", "components": [{"is": "TinySpinner"}]}]})";

std::string Answer(double prize, int freeSpins) {
  return R"({"betAmount":1,"playPrize":)" + Json(prize).Text() + R"(,"output":{"fs_left":)" + std::to_string(freeSpins) + "}}";
}

struct OneSlot : testing::Test {
  World world;
  Wire* wire = Object::New("Wire", nullptr)->Add<Wire>();
  SlotGame* game = nullptr;
  TinyView* view = nullptr;
  bool canPlay = false;
  std::vector<std::string> log;
  std::optional<LogEar> ear;

  void SetUp() override {
    core::ControllersManager::Instance().RemoveAllControllers();
    core::ControllersManager::Instance().AddController(wire);
    Object::New("Proxies", nullptr)->Add<play::BetProxyController>();
    api::GameRequestsSubDomains::RegisterGame(core::GameName::Brellow, "brellow", "/brellow/");
    game = Template::FromJson(*Json::Parse(scene)).Build<SlotGame>(nullptr);
    view = game->Get<TinyView>();
    world.Step(0.1f);
    game->Init(core::GameName::Brellow, [this](bool on) { canPlay = on; }, nullptr, nullptr);
    ear.emplace([this](const std::string& text) {
      if (text.find(" -> ") != text.npos) log.push_back(text);
    });
  }
  int Finishes() const { return static_cast<int>(std::count(wire->asked.begin(), wire->asked.end(), "finish")); }
};

}  // namespace

TEST_F(OneSlot, WalksOneWinningSpinAndFinishesItOnce) {
  wire->answers = {{200, Answer(5, 0)}};
  game->Play(1);
  EXPECT_FALSE(canPlay);
  world.Run(3);
  EXPECT_EQ(log, (std::vector<std::string>{
                     "Idle -> Play -> Spin", "Spin -> ReceiveData -> SpinWithReceivedData",
                     "SpinWithReceivedData -> ShowStopAnimation -> StopAnimation", "StopAnimation -> Stop -> Stopped",
                     "Stopped -> ShowWinLines -> WinLineAnimation", "WinLineAnimation -> ShowResult -> WinShown",
                     "WinShown -> Reset -> Idle"}));
  EXPECT_EQ(Finishes(), 1);
  EXPECT_TRUE(canPlay);
  EXPECT_EQ(view->shown, 5);

  game->Init(core::GameName::Brellow, [this](bool on) { canPlay = on; }, nullptr, nullptr);  // the page binds it anew
  wire->answers = {{200, Answer(0, 0)}};
  game->Play(1);
  world.Run(3);
  EXPECT_EQ(Finishes(), 2);
}

TEST_F(OneSlot, PlaysFreeSpinsToTheirEndAndStopsEarlyWhenAsked) {
  wire->answers = {{200, Answer(0, 2)}, {200, Answer(1, 1)}, {200, Answer(3, 0)}};
  game->Play(1);
  game->Stop();  // there is no answer yet: nothing to stop at
  world.Run(8);
  EXPECT_EQ(wire->asked, (std::vector<std::string>{"play", "finish", "play", "finish", "play", "finish"}));
  EXPECT_FALSE(game->IsBusy());
  EXPECT_EQ(view->shown, 3);

  log.clear();
  wire->answers = {{200, Answer(0, 0)}};
  game->Play(1);
  world.Run(0.2f, 0.05f);
  game->Stop();
  world.Run(0.3f, 0.05f);
  EXPECT_EQ(log.back(), "Stopped -> Reset -> Idle");
  EXPECT_NE(std::find(log.begin(), log.end(), "SpinWithReceivedData -> StopImmediate -> StopImmediateAnimation"), log.end());
}

TEST_F(OneSlot, ComesToRestWhenThereIsNoResult) {
  struct {
    int status;
    const char* body;
  } const cases[] = {{400, R"({"errors":[{"message":"MONEY_NOT_ENOUGH"}]})"}, {400, "SERVER_ERROR"}, {200, "{}"}, {200, "<html>"}};
  for (const auto& one : cases) {
    wire->answers = {{one.status, one.body}};
    game->Play(1);
    world.Run(2);
    EXPECT_EQ(game->StateMachine().CurrentState(), SlotStateMachineState::Idle) << one.body;
    EXPECT_TRUE(canPlay) << one.body;
    EXPECT_FALSE(game->IsBusy()) << one.body;
    EXPECT_EQ(view->ReelsSpinner()->State(), ReelState::Stop) << one.body;
  }
  EXPECT_EQ(Finishes(), 0);

  // A refused free spin isn't lost: the next play takes it up.
  wire->answers = {{200, Answer(0, 1)}, {400, "NO_TRIAL_BETS"}};
  game->Play(1);
  world.Run(4);
  EXPECT_EQ(game->DataStorage().FsAmount(), 1);
}

TEST_F(OneSlot, IsOverWhenTheCasinoHadFinishedItAlready) {
  wire->finish = {400, R"({"errors":[{"message":"CURRENT_PLAY_NOT_EXISTS"}]})"};
  wire->answers = {{200, Answer(5, 0)}};
  game->Play(1);
  world.Run(3);
  EXPECT_TRUE(canPlay);
  EXPECT_EQ(view->shown, 5);
  EXPECT_EQ(wire->asked, (std::vector<std::string>{"play", "finish", "lobby"}));  // the last for the balance
}
