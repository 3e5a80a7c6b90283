#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "engine/base/Decimal.h"
#include "engine/files/Secrets.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touch.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/PlayerModel.h"
#include "play/panel/BetView.h"
#include "shell/pages/IPageNavigator.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/LineSlotView.h"
#include "standin/Casino.h"
#include "support/LogEar.h"

using namespace slots;

namespace {

// The whole client against a casino of its own, played with a finger.
struct Journey : testing::Test {
  standin::Casino casino{{.demo = false}};
  std::optional<World> world;
  std::string road, missed;
  LogEar ear{[this](const std::string& text) {
    if (std::ranges::count(text, '>') == 2 && text.find(" -> ") != text.npos) road += text + "\n";
  }};

  Journey() {
    setenv("MARQUELL_SERVER", casino.BaseUrl().c_str(), 1);
    Forget();
    world.emplace();
    world->LoadScene("LoadingScene");
  }
  ~Journey() override {
    world.reset();
    Forget();
    unsetenv("MARQUELL_SERVER");
  }
  static void Forget() {
    for (const char* key : {PlayerModel::accessTokenPrefsKey, PlayerModel::refreshTokenPrefsKey}) Secrets::Shared().Delete(key);
    ControllersManager::Instance().RemoveAllControllers();
    GameData::Instance().ResetModels();
    GameData::Instance().ResetAllModelsListeners();
  }

  bool Until(const std::function<bool()>& condition, float frame = 1.0f / 30) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!condition() && std::chrono::steady_clock::now() < end) {
      world->Step(frame);
      std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return condition();
  }
  SlotGame* Game() { return world->Find<SlotGame>(); }
  Button* Play() { return Game()->GetBelow<play::BetView>()->Host()->Child("Plate/Spin/Play")->Get<Button>(); }
  bool CanPlay() { return Game() && Play()->IsInteractable() && !Game()->IsBusy(); }
  bool Open() {
    if (!Until([&] { return world->SceneName() == "MainScene"; })) return false;
    world->Run(0.5f);
    return Enter();
  }
  bool Enter() {
    Go(PageId::Brellow);
    return Until([&] { return Game() && Game()->Get<LineSlotView>()->IsActiveView(); });
  }
  void Go(PageId page) {
    GetController<shell::IPageNavigator>()->ActivatePage(page);
    world->Run(1.5f, 0.05f);  // the loader fades
  }
};

}  // namespace

TEST_F(Journey, PlaysBrellowAndComesBackInTheMiddleOfItsFreeSpins) {
  ASSERT_TRUE(Open());
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  casino.Force("brellow", "line-win");
  world->Run(1, 0.05f);
  Touch::Get().Tap(Play()->Host());
  ASSERT_TRUE(Until([&] { return !road.empty() && CanPlay(); }, 0.05f)) << road;
  EXPECT_EQ(road,
            "Idle -> Play -> Spin\nSpin -> ReceiveData -> SpinWithReceivedData\n"
            "SpinWithReceivedData -> ShowStopAnimation -> StopAnimation\nStopAnimation -> Stop -> Stopped\n"
            "Stopped -> ShowWinLines -> WinLineAnimation\nWinLineAnimation -> ShowResult -> WinShown\nWinShown -> Reset -> Idle\n");
  EXPECT_EQ(casino.Seen("POST /api/v2/brellow/finish").size(), 1u);
  EXPECT_EQ(casino.Balance(), "1001.00");
  EXPECT_EQ(GetModel<PlayerBalanceModel>()->PlayerBalance.Balance, 1001);

  // Ten free spins are won; he leaves during the first of them.
  casino.Force("brellow", "free-spins");
  Touch::Get().Tap(Play()->Host());
  ASSERT_TRUE(Until([&] { return casino.Seen("POST /api/v2/brellow/play").size() == 3; }, 0.05f)) << road;
  Go(PageId::GameSelector);
  ASSERT_TRUE(Enter());
  EXPECT_TRUE(Until([&] { return Game()->Get<LineSlotView>()->IsInSeries(); }));
  ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.1f)) << road;
  EXPECT_FALSE(Game()->Get<LineSlotView>()->IsInSeries());
  EXPECT_EQ(Decimal(GetModel<PlayerBalanceModel>()->PlayerBalance.Balance), *Decimal::Parse(casino.Balance()));
  EXPECT_EQ(casino.Seen("POST /api/v2/brellow/play").size(), casino.Seen("POST /api/v2/brellow/finish").size());
}
