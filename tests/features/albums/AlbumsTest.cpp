#include "core/games/Game.h"
#include "features/albums/CollectionView.h"
#include "models/AlbumsModel.h"
#include "support/Journey.h"

using namespace models;

namespace {

struct AlbumJourney : Journey {};

std::string Album(const std::string& slot, const std::string& pieces) {
  return R"({"server_id": ")" + slot +
         R"(", "collections": [{"ordinal": 1, "is_active": true, "puzzles_count": 6, "bets_fill_rate": [{"bet": 0.20000000298023224, "opened_cards_ids": [)" +
         pieces + R"(]}, {"bet": 5, "opened_cards_ids": [0, 1, 2, 3, 4, 5], "is_finished": true}]}]})";
}

}  // namespace

TEST(Albums, ChangeOneSlotAtATime) {
  AlbumsModel model;
  model.UpdateFromServerResponse(R"({"albums": [)" + Album("a", "1") + "," + Album("", "2") + "," + Album("b", "3") +
                                 "]}");
  model.UpdateByIdFromServerResponse(Album("a", "1, 4"));
  model.UpdateByIdFromServerResponse("<html>");
  model.UpdateFromServerResponse(R"({"error": "BUSY"})");
  EXPECT_EQ(model.GetOpenedCardsForBet("a", 1, Decimal(0.2)), (std::vector{1, 4}));
  EXPECT_EQ(model.GetOpenedCardsForBet("b", 1, Decimal(0.2)), std::vector{3});
  EXPECT_TRUE(model.GetOpenedCardsForBet("b", 1, Decimal(0.22)).empty());
  EXPECT_TRUE(model.IsCollectionFinished("b", 1, 5));
  EXPECT_FALSE(model.GetActivity("", 1));
  model.ResetModel();
  EXPECT_EQ(model.GetCollectionPuzzleCount("a", 1), -1);
}

// A winning card brings its piece at once, and the album has it.
TEST_F(AlbumJourney, GetsAPieceFromAWin) {
  ASSERT_TRUE(ArrivesInLobby());
  casino.ForceAnswer("morrintal", *engine::Json::Parse(R"({"input": 2, "playPrize": 3})"));
  shell::OpenPageAnyway(GameOf("morrintal").page);
  ASSERT_TRUE(Until([&] { return At("Table/Card2") && engine::IsShown(At("Table/Card2")); }));
  world->Run(3);
  Tap("Table/Card2", 1);
  Tap("Spin/Play", 1);
  ASSERT_TRUE(Until([&] { return At("Album/NewPiece")->Get<engine::CanvasGroup>()->GetAlpha() == 1; }));
  ASSERT_TRUE(Until([&] { return At("Album/NewPiece")->Get<engine::CanvasGroup>()->GetAlpha() == 0; }));
  world->Run(2);
  Tap("Plate/Album/Button", 1);
  EXPECT_EQ(Words("How/Title"), "The album");
  ASSERT_TRUE(Until([&] { return At("Window/Overlay")->Get<engine::CanvasGroup>()->GetAlpha() == 0; }));
  for (int covers : {0, 2, 9}) {  // whole, with the new piece, and not begun
    Tap("Album/Window/Window/Next");
    EXPECT_EQ(std::ranges::count_if(At("Picture/Frame")->Children(), &engine::Object::IsActive) - 1, covers);
  }
  auto* last = At("Picture/Frame/I");  // nine covers, one a piece
  ASSERT_TRUE(engine::IsShown(last));
  last->GetInParents<features::albums::CollectionView>()->Init({8}, 9, false);
  EXPECT_FALSE(last->IsActive());
  EXPECT_TRUE(At("Picture/Frame/H")->IsActive());
}
