#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "lobby/filter/FavoriteLobbyController.h"
#include "lobby/filter/FavoritesButtonController.h"
#include "lobby/tiles/LobbyGamePanel.h"
#include "models/PlayerModel.h"
#include "play/GamesManager.h"
#include "shell/loading/GameLoader.h"
#include "shell/menu/AnimatedMenu.h"
#include "shell/pages/PageNavigator.h"
#include "shell/popups/PageDialog.h"
#include "support/Journey.h"

using namespace shell;

namespace {

// Two games, 125.50 in the balance, and a message that leads to one of them.
struct LobbyJourney : Journey {
  LobbyJourney() : Journey({.demo = false, .scene = "two-tiles"}) {}
  bool HasTiles() const {
    auto tiles = world->FindAll<lobby::LobbyGamePanel>();
    return std::ranges::all_of(std::array{GameOf("brellow").page, GameOf("gorvessa").page}, [&](PageId game) {
      return std::ranges::any_of(tiles, [=](auto* tile) { return tile->GetPanelPageId() == game; });
    });
  }
};

struct WholeLobby : Journey {};

}  // namespace

// One side service is down: nobody who didn't ask it anything hears of that.
TEST_F(LobbyJourney, WhatTheClientAsksByItselfFailsWithoutAWord) {
  const char* aside[] = {"leaderboards/short",
                         "lobby/random/config",
                         "lobby/difference*",
                         "notifications/inbox/count",
                         "bonus-money/rules",
                         "bonus-money",
                         "subscription_bonus/long_play/config_param"};
  for (const char* path : aside)
    casino.Break({.route = std::string("GET /api/v2/") + path, .times = -1, .status = 503});
  ASSERT_TRUE(ArrivesInLobby());
  OpenPage(GameOf("brellow").page);
  ASSERT_TRUE(Until([&] { return GetController<play::GamesManager>()->CurrentGame() != nullptr; }));
  world->Run(3);
  EXPECT_EQ(At("ErrorConnect/Buttons/Ok"), nullptr);
}

TEST_F(LobbyJourney, AMessageLeadsIntoAGameAndTheMenuOut) {
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return HasTiles(); }));
  EXPECT_EQ(Words("BalanceBox/Label"), "125.50\u00A0BYN");

  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  Object* message = Popup()->Host();
  float from = message->WorldCenter().y;
  world->Run(1.5f);
  EXPECT_GT(message->WorldCenter().y, from + 100);  // it slid in
  EXPECT_EQ(message->Child("Card/Glass/Words/Title")->Get<Text>()->GetText(), "Hello");

  bool covered = false;
  GetController<GameLoader>()->ActuallyChanged.Subscribe(&*world, [&](bool on) { covered |= on; });
  Tap(message->Child("Card/Glass/Words/Buttons/Ok"));  // "Play"
  EXPECT_TRUE(casino.Await("POST /api/v2/notifications/inapp/confirm"));
  ASSERT_TRUE(Until([&] {
    Object* play = At("BrellowPage/Brellow/HUD/Plate/Spin/Play");
    return play && play->Get<Button>()->IsInteractable() && !GetController<GameLoader>()->IsActive();
  }));
  EXPECT_TRUE(PageIs(GameOf("brellow").page));
  EXPECT_TRUE(covered);
  EXPECT_FALSE(At("Row/MenuButton"));

  world->Run(0.5f);
  Tap("Row/GameBackButton");
  EXPECT_TRUE(PageIs(PageId::GameSelector));
  GetController<IPageNavigator>()->ReturnPreviousPage();  // there is none
  EXPECT_TRUE(PageIs(PageId::GameSelector));

  Tap("Row/MenuButton");
  Tap("Rows/Logout", 1.2f);
  ASSERT_TRUE(Popup());
  EXPECT_EQ(Popup()->Host()->Name(), "Universal");
  casino.Break({.route = "POST /api/v2/auth", .status = 400, .body = "{}"});
  Tap(Popup()->Host()->Child("Buttons/Close"), 0.1f);  // "Quit"
  ASSERT_TRUE(Until([&] { return At("ErrorConnect/Buttons/Ok") != nullptr; }));
  EXPECT_EQ(Words("ErrorConnect/Window/Text"), Term("SomethingGoesWrong"));  // the line is fine
  world->Run(1);
  Tap("ErrorConnect/Buttons/Ok", 0.1f);
  ASSERT_TRUE(Until([&] { return GetModel<PlayerModel>()->Demo(); }));
  ASSERT_TRUE(Until([&] { return !GetController<GameLoader>()->IsActive(); }));
  world->Run(1);
  EXPECT_TRUE(PageIs(PageId::GameSelector));
  EXPECT_FALSE(At("Row/BalancePanel"));

  Tap("DemoPanel/Login");
  EXPECT_TRUE(GetController<IPageNavigator>()->CurrentOverlappedPage());
  Tap("Row/BackButton");
  EXPECT_FALSE(GetController<IPageNavigator>()->CurrentOverlappedPage());
}

TEST_F(LobbyJourney, TheArrowLeadsBackToWhereHeCameFrom) {
  ASSERT_TRUE(ArrivesInLobby());
  for (PageId page : {PageId::VipPrivilege, PageId::SurpriseNotify, PageId::Sparks, PageId::ContestsRoot,
                      PageId::AttachEmail, PageId::Inbox, PageId::BonusesPage, PageId::Promo}) {
    SCOPED_TRACE(NameOf(page));
    OpenPageAnyway(PageId::Achievements);
    world->Run(1);
    OpenPageAnyway(page);
    ASSERT_TRUE(Until([&] { return PageIs(page) && Sees("Row/BackButton"); }));
    world->Run(1);
    Tap("Row/BackButton", 1);
    EXPECT_TRUE(PageIs(PageId::Achievements));
  }
}

// On an upright phone he opens the first collection: its games stand in rows of two, and leave no gap.
TEST_F(WholeLobby, ACollectionIsReadInRows) {
  Display::Shared().SetSize({590, 1280});
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(2);
  GetController<lobby::FavoritesButtonController>()->ChangeLobby(lobby::ButtonType::CasualGames);
  world->Run(2);
  std::vector<Vec2> places;
  for (const char* game : {"parvessin", "morrintal", "skivvet", "zarvel"})
    for (auto* tile :
         world->Find<lobby::FavoriteLobbyController>()->Host()->Child("Filtered")->GetAllBelow<lobby::LobbyGamePanel>())
      if (tile->GetPanelPageId() == GameOf(game).page) places.push_back(tile->Host()->WorldCenter());
  Display::Shared().SetSize({1280, 720});
  ASSERT_EQ(places.size(), 4u);
  EXPECT_NEAR(places[0].y, places[1].y, 1);
  EXPECT_NEAR(places[2].y, places[3].y, 1);
  EXPECT_NEAR(places[0].x, places[2].x, 1);
  EXPECT_LT(places[0].x, places[1].x);
}

// Who taps twice meant what has gone. After a pause he means the tile.
TEST_F(WholeLobby, ASecondTapOnWhatClosesOpensNoGame) {
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return At("LobbyTile/Hit") != nullptr; }));
  auto* dialog = Template("shell/Dialog").Build<shell::PageDialog>(At("LobbyPage"));
  world->Run(2);
  const struct {
    std::function<void()> opens;
    const char* closes;
  } covers[] = {{[] { GetController<services::IPopupManager>()->ShowErrorPopUp("news"); }, "Universal/Buttons/Ok"},
                {[] { OpenPage(PageId::PiggyBank, {}, true); }, "PiggyBankPage/Box/Close"},
                {[dialog] { dialog->Show(); }, "Dialog/Plate/Close"},
                {[this] { world->Find<AnimatedMenu>()->ShowHideMenu(); }, "BalancePanel/Deposit"}};  // beside it
  for (const auto& cover : covers) {
    SCOPED_TRACE(cover.closes);
    Vec2 place;
    for (float pause : {0.3f, 0.75f}) {
      cover.opens();
      world->Run(2);
      place = At(cover.closes)->WorldCenter();
      for (int i = 0; i < 2; ++i) {
        Touch::Current().Tap(place);
        world->Run(pause, 1.0f / 30);
      }
      world->Run(1);
      EXPECT_EQ(VisiblePage(), PageId::GameSelector) << pause;
    }
    Touch::Current().Tap(place);
    world->Run(1);
    EXPECT_NE(VisiblePage(), PageId::GameSelector);
    OpenPageAnyway(PageId::GameSelector);
    world->Run(1);
  }
}

TEST_F(LobbyJourney, GamesThatDidNotComeCanBeAskedForAgain) {
  casino.Break({.route = "GET /api/v2/lobby/tiles", .times = -1, .body = "{}"});
  // Else whichever comes first shows.
  casino.Answer("GET /api/v2/notifications/inapp", *Json::Parse(R"({"list": []})"));
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return Popup() && Popup()->Host()->Name() == "ErrorConnect"; }));
  world->Run(1);
  EXPECT_EQ(Words("ErrorConnect/Window/Text"), Term("SomethingGoesWrong"));
  casino.Heal();
  Tap("ErrorConnect/Buttons/Ok");  // "Retry"
  EXPECT_TRUE(Until([&] { return HasTiles(); }));
}
