#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "support/Journey.h"

namespace {
struct OffersJourney : Journey {
  OffersJourney() : Journey({.demo = false, .scene = "offer"}) {}
};
}  // namespace

TEST_F(OffersJourney, TheOfferOfTheLobbyLeadsToItsGame) {
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(1);
  Tap("PromoTile/Hit", 1);
  ASSERT_TRUE(PageIs(core::PageId::Promo));
  EXPECT_EQ(Words("PromoPage/Sheet/Title"), "Points for the winter cup");
  Tap("PromoPage/Sheet/Go");
  EXPECT_TRUE(Until([&] { return PageIs(core::GameOf("brellow").page); }));
}
