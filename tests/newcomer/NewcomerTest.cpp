#include "engine/base/Decimal.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "models/PlayerBalanceModel.h"
#include "play/GamesManager.h"
#include "slots/game/SlotGame.h"
#include "standin/Answers.h"
#include "support/GameJourney.h"

using namespace slots;

namespace {

// What this folder brings stands in no list of the house, beside everything that does.
standin::Options WithNewcomers() {
  AddAssetFolder(ProjectHome() / "tests/newcomer");
  Journey::ReadAnew();
  std::filesystem::path games = std::filesystem::path(std::getenv("MARQUELL_DATA")) / "beside/games";
  create_directories(games);
  for (const auto& folder : {AssetRoot() / "games", ProjectHome() / "tests/newcomer/games"})
    for (const auto& game : std::filesystem::directory_iterator(folder)) {
      std::error_code isThere;  // from the test before
      create_directory_symlink(game.path(), games / game.path().filename(), isThere);
    }
  return {.demo = false, .games = games};
}

struct NewcomerJourney : GameJourney {
  NewcomerJourney() : GameJourney(WithNewcomers()) {
    casino.Answer("GET /api/v2/lobby/tiles", *Json::Parse(R"({"skin": "REGULAR", "list": []})"));
    const Json answers = standin::ReadJsonFile(ProjectHome() / "tests/newcomer/answers/forecast.json");
    for (const auto& [route, answer] : answers.Entries()) casino.Answer(route, answer);
  }
  ~NewcomerJourney() override {
    RemoveAssetFolder(ProjectHome() / "tests/newcomer");
    ReadAnew();
  }
};

}  // namespace

// Its tile opens it, free spins and respins come, and the casino pays what the player has seen.
TEST_F(NewcomerJourney, AGameOfDataAloneIsPlayedFromItsTileOn) {
  ASSERT_TRUE(ArrivesInLobby());
  auto tile = [&] {  // wherever it stands: other new games have one, too
    return world->At("LobbyTile/Hit", [](const Object* hit) {
      const Object* title = hit->Parent()->Child("Body/Name/Title");
      return title && title->Need<Text>()->GetText() == "TESSARIN";
    });
  };
  ASSERT_TRUE(Until([&] { return tile() != nullptr; }));
  world->Run(1);
  Tap(tile());
  bool hasRespins = false, hasFreeSpins = false;
  for (int round = 0; round < 60 && !(hasRespins && hasFreeSpins); ++round) {
    ASSERT_TRUE(Until([&] { return CanPlay(); }, 0.1f)) << round;
    Tap("Tessarin/HUD/Plate/Spin/Play", 0.1f);
    ASSERT_TRUE(Until(
        [&] {
          if (auto response = Game()->DataStorage().PlayResponse()) {
            hasRespins |= response->Output["respins"].Size() > 0;
            hasFreeSpins |= response->Output["fs_left"].Int() > 0;
          }
          return CanPlay();
        },
        0.1f))
        << round;
    ASSERT_TRUE(Until([&] {
      return GetModel<PlayerBalanceModel>()->PlayerBalance.Balance == *Decimal::Parse(casino.Balance());
    })) << casino.Balance();
  }
  EXPECT_TRUE(hasRespins);
  EXPECT_TRUE(hasFreeSpins);
}

TEST_F(NewcomerJourney, AFeatureBringsItsPageItsRowItsRequestAndItsWords) {
  ASSERT_TRUE(ArrivesInLobby());
  // The client reads its words once, perhaps before this folder was there.
  Localization::Instance().ImportCsv(*ReadAssetText("Localizations/forecast.csv"), Localization::Import::Merge);
  Tap("Row/MenuButton");
  Touch::Current().Drag(At("Rows/Forecast"), {0, 400});
  world->Run(1);
  EXPECT_TRUE(IsInReach(At("Rows/Logout")));  // the last row, however many there are
  Touch::Current().Drag(At("Rows/Logout"), {0, -400});
  world->Run(1);
  EXPECT_EQ(Words("Rows/Forecast/Caption"), "Forecast");
  Tap("Menu/Panel/Contents/View/Rows/Forecast", 1);
  EXPECT_TRUE(Until([&] { return Words("ForecastPage/Column/View/Cards/Today/Text") == "Sunny"; }));
}
