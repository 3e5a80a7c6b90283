#include "engine/device/Display.h"
#include "slots/reels/Reel.h"
#include "support/SlotTable.h"

namespace {

// Each twin hides its cell, the last one ends with the reel, and the frame with all of them.
void ExpectFilled(const SlotTable& table, const char* when) {
  for (int i = 0; i < table.view->ReelsSpinner()->ReelsCount(); ++i) {
    ReelBase* reel = table.view->ReelsSpinner()->ReelAt(i);
    for (int row = 0; row < reel->RowCount(); ++row) {
      SymbolContainer *cell = reel->GetSymbolOnReel(row), *twin = reel->GetTwinSymbol(row);
      ASSERT_TRUE(cell && twin) << when;
      EXPECT_NEAR((cell->Host()->WorldCenter() - twin->Host()->WorldCenter()).Length(), 0, 0.5f) << when << i << row;
    }
    const Object *last = reel->GetSymbolOnReel(reel->RowCount() - 1)->Host(), *body = reel->Body();
    EXPECT_NEAR(last->World()(last->LocalArea().min).y, body->World()(body->LocalArea().min).y, 1) << when << i;
  }
}

// However long they run, something passes by.
void ExpectPassing(const SlotTable& table) {
  for (int i = 0; i < table.view->ReelsSpinner()->ReelsCount(); ++i) {
    ReelBase* reel = table.view->ReelsSpinner()->ReelAt(i);
    if (!dynamic_cast<Reel*>(reel)) continue;
    auto isInside = [&](const SymbolContainer* cell) {
      return std::abs(reel->Body()->ToLocal(cell->Host()->WorldCenter()).y) < reel->Body()->Size().y / 2;
    };
    EXPECT_GE(std::ranges::count_if(reel->GetAllSymbols(), isInside), reel->RowCount() - 1) << i;
  }
}

struct Grown {
  const char* game;
  Vec2 times{1, 1.27f};
  friend void PrintTo(const Grown& one, std::ostream* out) { *out << one.game; }
};
struct TallReelsOf : testing::TestWithParam<Grown> {};

}  // namespace

// The phone may be turned at any moment, and reels that run are no taller before they stand.
TEST_P(TallReelsOf, FillAPortraitScreenAndLieDownAgain) {
  SlotTable table(GetParam().game);
  ASSERT_TRUE(table.Round());
  const Object* reel = table.view->ReelsSpinner()->ReelAt(0)->Body();
  Vec2 lying = reel->Size();
  Display::Shared().SetSize({590, 1280});
  table.world.Run(0.2f, 0.05f);
  EXPECT_NEAR((reel->Size() - lying * GetParam().times).Length(), 0, 0.5f);
  ExpectFilled(table, "upright ");
  ASSERT_TRUE(table.Round());
  ExpectFilled(table, "after a spin ");
  table.game->Play(1);
  table.world.Run(0.8f, 0.02f);
  ExpectPassing(table);
  Display::Shared().SetSize({1280, 720});
  ASSERT_TRUE(table.Rest());
  EXPECT_NEAR((reel->Size() - lying).Length(), 0, 0.5f);
  ExpectFilled(table, "lying ");
}

// Flexible, classic and falling ones, those with cells as high as their number lets them, and narrower ones.
INSTANTIATE_TEST_SUITE_P(Games, TallReelsOf,
                         testing::Values(Grown{"Brellow"}, Grown{"Scarvell"}, Grown{"Kelvaro"}, Grown{"Orlavin"},
                                         Grown{"Cindrel"}, Grown{"Quimbly", {0.85f, 1.55f}}));
