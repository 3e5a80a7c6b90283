#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "play/GamesManager.h"
#include "shell/loading/IGameLoader.h"
#include "support/GameJourney.h"

using namespace core;

struct TovarrinJourney : GameJourney {
  std::string Place() const { return At("Background/Regular")->Get<Image>()->GetPicture()->Name(); }
};

// The player says how wild it shall play and how it shall look. Who answers nothing is back where he came from.
TEST_F(TovarrinJourney, IsPlayedAsItWasChosen) {
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(1);
  shell::OpenPageAnyway(GameOf("tovarrin").page);
  world->Run(1);
  Touch::Current().Tap(Vec2{40, 360});  // beside the question
  ASSERT_TRUE(Until([&] { return PageIs(PageId::GameSelector); }));
  world->Run(1);
  shell::OpenPageAnyway(GameOf("tovarrin").page);
  world->Run(1);
  Tap("VolatilityChoose/Volatility/High");
  Tap("VolatilityChoose/Skins/S2");
  Tap("VolatilityChoose/Buttons/Ok");
  ASSERT_TRUE(Until([&] { return CanPlay() && !GetController<shell::IGameLoader>()->IsActive(); }, 0.25f));
  world->Run(1);  // the loading screen fades
  EXPECT_EQ(Place(), "games/tovarrinreskin2/background");
  Tap("HUD/Plate/Spin/Play");
  ASSERT_TRUE(Until([&] { return casino.Seen("POST /api/v2/tovarrin/play").size() == 1; }, 0.25f));
  EXPECT_EQ((*Json::Parse(casino.Seen("POST /api/v2/tovarrin/play").front().body))["input"].Int(), 3);

  // A look at something else changes none of that; whoever comes from the lobby chooses anew.
  ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.25f));
  shell::OpenPage(PageId::ContestsRoot);
  ASSERT_TRUE(Until([&] { return PageIs(PageId::ContestsRoot); }));
  world->Run(1);
  GetController<shell::IPageNavigator>()->ReturnPreviousPage();
  ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.25f));
  EXPECT_EQ(Place(), "games/tovarrinreskin2/background");
  shell::OpenPage(PageId::GameSelector);
  shell::OpenPage(GameOf("tovarrin").page);
  EXPECT_TRUE(Until([&] { return Sees("VolatilityChoose/Buttons/Ok"); }));
}
