#include "api/Asking.h"
#include "api/requests/AccountRequests.h"
#include "core/games/Game.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "models/PlayerBalanceModel.h"
#include "play/page/GamePage.h"
#include "play/panel/BetView.h"
#include "shell/pages/PageNavigator.h"
#include "slots/game/SlotGame.h"
#include "support/Line.h"

using namespace slots;

namespace {

// The client as it runs, with a player in front of it and the casino behind.
struct Evening : Line {
  Evening() : Line({.demo = false, .seed = 3}) {
    Enter();
    api::Ask(api::AccountRequests::GetProfile());
    UntilIdle();
    sender->Host()->SurviveSceneLoads();
    Template("shell/Popups").Build(nullptr)->SurviveSceneLoads();
    world.LoadScene("MainScene");
    world.Run(0.5f);
  }
  GamePage& Page() {
    return *dynamic_cast<GamePage*>(GetController<shell::PageNavigator>()->GetPage(GameOf("brellow").page));
  }
  SlotGame& Game() { return *dynamic_cast<SlotGame*>(Page().Play().Game()); }
  bool Wait(const std::function<bool()>& condition, float frame = 1.0f / 60) {
    return Until([&] {
      world.Step(frame);
      return condition();
    });
  }
  Object* Part(const char* path) { return Page().GetBelow<BetView>()->Host()->Child(path); }
  bool Can(const char* path) { return Part(path)->Get<Button>()->IsInteractable(); }
  void Tap(const char* path) {
    Touch::Current().Tap(Part(path));
    world.Run(0.1f);
  }
  std::string Win() { return Part("Plate/Win/Amount")->Get<Text>()->GetText(); }
  bool Rests() { return Can("Plate/Spin/Play") && !Game().IsBusy(); }
  size_t Plays() const { return casino.Seen("POST /api/v2/brellow/play").size(); }
  void ExpectBalances() {
    EXPECT_EQ(models::GetModel<models::PlayerBalanceModel>()->Balance(), *Decimal::Parse(casino.Balance()));
    EXPECT_EQ(casino.Seen("POST /api/v2/brellow/finish").size(), Plays());
  }
};

}  // namespace

TEST_F(Evening, StopsASpinEarlyAndLetsBrellowPlayByItself) {
  shell::OpenPageAnyway(GameOf("brellow").page);
  ASSERT_TRUE(Wait([&] { return Page().Play().Game() && !GetController<shell::IGameLoader>()->IsActive(); }));
  world.Run(0.7f);  // the loading screen fades, and the play button settles
  ASSERT_TRUE(Rests());

  // A spin, stopped early.
  casino.Force("brellow", "line-win");
  Tap("Plate/Spin/Play");
  ASSERT_TRUE(Wait([&] { return Can("Plate/Spin/Stop"); }));
  Tap("Plate/Spin/Stop");
  ASSERT_TRUE(Wait([&] { return Rests(); }));
  world.Run(1);
  EXPECT_EQ(Win(), "2");
  ExpectBalances();

  // Automatic spins, until the player has had enough.
  Tap("Plate/Plus");
  Tap("Plate/Auto");
  Tap("Plate/Auto/Options/Row/Few");
  ASSERT_TRUE(Wait([&] { return Plays() == 4; }));
  Tap("Plate/Auto");
  ASSERT_TRUE(Wait([&] { return Rests(); }));
  ExpectBalances();
}
