#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/base/Decimal.h"
#include "engine/ui/Button.h"
#include "features/turbo/TurboGameManager.h"
#include "games/parvessin/Board.h"
#include "models/PlayerBalanceModel.h"
#include "play/GamesManager.h"
#include "play/panel/BetView.h"
#include "support/GameJourney.h"

using namespace games::parvessin;
using namespace core;
using namespace models;

namespace {

struct ParvessinJourney : GameJourney {
  ParvessinGrid* Grid() const { return world->Find<ParvessinGrid>(); }
  bool CanPlay() const { return GameJourney::CanPlay() && Grid() && world->Find<ParvessinInputHandler>()->isFree(); }
  Json Asked(size_t play) const { return *Json::Parse(casino.Seen("POST /api/v2/parvessin/play").at(play).body); }
  size_t Plays() const { return casino.Seen("POST /api/v2/parvessin/play").size(); }
  size_t Finishes() const { return casino.Seen("POST /api/v2/parvessin/finish").size(); }
};

}  // namespace

// One of his best wins is shown on the board once more, and he plays on as before.
TEST_F(ParvessinJourney, AWinCanBeWatchedAgain) {
  ASSERT_TRUE(ArrivesInLobby());
  for (const char* win : {"fifty", "bonus"}) {
    SCOPED_TRACE(win);
    const size_t played = Finishes();
    shell::OpenPageAnyway(GameOf("parvessin").page);
    ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.25f));
    casino.Force("parvessin", win);
    Tap(Play());
    ASSERT_TRUE(Until([&] { return Finishes() == played + 1 && CanPlay(); }, 0.25f));
    WatchBestWin();
    EXPECT_FALSE(world->Find<ParvessinInputHandler>()->isFree());
    ASSERT_TRUE(Until([&] { return !GetController<play::ITurboGameManager>()->IsReplay(); }, 0.1f));
    ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.1f));
    EXPECT_EQ(Plays(), played + 1);
    EXPECT_TRUE(MoneyAgrees());
  }
}

TEST_F(ParvessinJourney, EachMoveBetsOnceAndABonusCostsItsPrice) {
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(1);
  shell::OpenPageAnyway(GameOf("parvessin").page);
  ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.25f));
  auto place = [&](Cell at) { return Grid()->ChipAt(at)->Host()->WorldCenter(); };
  auto swipe = [&](Cell from, Cell to) {
    Vec2 start = place(from), end = place(to);
    Touch::Current().Drag(start, end);
    world->Run(1);
  };

  // Two neighbours that make no match cost nothing, and lie where they lay.
  Kinds before = Grid()->Field();
  auto moves = GetPossibleMoves(before);
  auto isMove = [&](Cell a, Cell b) {
    return std::ranges::any_of(moves,
                               [&](const PossibleMove& move) { return move.Position1 == a && move.Position2 == b; });
  };
  EXPECT_TRUE(isMove({2, 2}, {3, 2})) << "the hand has shown him this one";
  Cell idle;
  for (Cell at : before.Cells())
    if (at.i < 5 && before[at] != before[{at.i + 1, at.j}] && !isMove(at, {at.i + 1, at.j})) idle = at;
  swipe(idle, {idle.i + 1, idle.j});
  ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.25f));
  EXPECT_EQ(Grid()->Field().types, before.types);
  EXPECT_EQ(Plays(), 0u);

  // The wheel that his move earns is lost on a play as text.
  auto* turbo = GetController<features::turbo::TurboGameManager>();
  auto wantsText = [&] {
    turbo->ApplyGameModeSelection(play::TurboGameMode::Text);
    return turbo->GameMode();
  };
  swipe(moves[0].Position2, moves[0].Position1);
  EXPECT_EQ(Plays(), 0u);
  EXPECT_EQ(wantsText(), play::TurboGameMode::Default);
  ASSERT_TRUE(Until([&] { return Finishes() == 1 && CanPlay(); }, 0.25f));
  EXPECT_EQ(Plays(), 1u);
  EXPECT_EQ(Asked(0)["bet"].Double(), 1);
  EXPECT_GE(Asked(0)["input"].Int(), 1);
  EXPECT_TRUE(MoneyAgrees());

  // The board waits until a bought bonus is over, and the panel keeps its bet. His money came in elsewhere, so the
  // casino is asked first: a move that he tries meanwhile isn't what he pays for.
  GetModel<PlayerBalanceModel>()->PlayerBalance.Balance = 20;
  casino.Hold("GET /api/v2/profile");
  Tap("BuyBonus/Offer");
  Tap("BuyBonus/Screen/Window/Buy", 1.1f);
  moves = GetPossibleMoves(Grid()->Field());
  Touch::Current().Drag(place(moves[0].Position2), place(moves[0].Position1), 0.1f);
  world->Run(0.2f);
  casino.Release();
  ASSERT_TRUE(Until([&] { return Plays() == 2; }));
  EXPECT_EQ(Asked(1)["bet"].Double(), 60);
  EXPECT_EQ(Asked(1)["input"].Int(), 4);
  EXPECT_FALSE(world->Find<ParvessinInputHandler>()->isFree());
  ASSERT_TRUE(Until([&] { return Finishes() == 2 && CanPlay(); }, 0.25f));
  EXPECT_EQ(world->Find<play::BetView>()->Bet(), 1);
  EXPECT_TRUE(MoneyAgrees());

  // Automatic plays make a move for each bet; once they are stopped, none follows.
  Tap("HUD/Plate/Auto");
  Tap("HUD/Plate/Auto/Options/Row/Few");
  ASSERT_TRUE(Until([&] { return Plays() == 4; }, 0.25f));
  Tap("HUD/Plate/Spin/StopAuto");
  ASSERT_TRUE(Until([&] { return Finishes() == 4 && CanPlay(); }, 0.25f));
  world->Run(5, 0.25f);
  EXPECT_EQ(Plays(), 4u);
  EXPECT_EQ(Asked(3)["bet"].Double(), 1);
  EXPECT_TRUE(MoneyAgrees());

  // Who leaves in the middle of a bonus has what it won.
  casino.Force("parvessin", "bonus");
  Tap("HUD/Plate/Spin/Play");
  EXPECT_EQ(wantsText(), play::TurboGameMode::Default);
  ASSERT_TRUE(Until([&] { return Plays() == 5; }, 0.25f));
  EXPECT_NE(Asked(4)["input"].Int(), 4);
  world->Run(18, 0.25f);
  Tap("Row/GameBackButton", 1.5f);
  Tap("ExitGame/Buttons/Close");
  ASSERT_TRUE(PageIs(PageId::GameSelector));
  shell::OpenPageAnyway(GameOf("parvessin").page);
  ASSERT_TRUE(Until([&] { return Finishes() == 5; }, 0.25f));
  EXPECT_TRUE(Until([&] { return MoneyAgrees(); }, 0.25f));
}
