#include "slots/popups/BigWinPopup.h"
#include "support/SlotTable.h"

// What a feast counts isn't in the panel before, and stands there as soon as one sees the panel again.
TEST(BigWins, CountOnce) {
  for (auto [game, answer] : {std::pair("Yarnoth", "caravan"),
                              {"Varnoss", "free-spins"},
                              {"Ulvarest", "free-spins"},
                              {"Wistrel", "drum-jackpot"},
                              {"Xandrel", "free-spins"},
                              {"Emvarrow", "all-fire"},
                              {"Ambrevon", "two-presents"}}) {
    SCOPED_TRACE(std::string(game) + "/" + answer);
    SlotTable table(game);
    auto* popup = table.view->GetBelow<BigWinPopup>(Inactive::Include);
    const SlotDataStorage& storage = *table.view->DataStorage();
    Decimal before;
    int feasts = 0;
    popup->ActiveStateChanged.Subscribe(&table.world, [&](bool on) { before = on ? storage.Win() : before; });
    popup->Fades.Subscribe(&table.world, [&] {
      ++feasts;
      EXPECT_EQ((storage.Win() - before).Trimmed().Text(),
                Decimal::Parse(popup->Host()->Child("Counter/Text")->Get<Text>()->GetText())->Trimmed().Text());
    });
    table.casino->games->Force(engine::Lower(game), answer);
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_GT(feasts, 0);
  }
}

// Three lines over the same cells would look like one, beside a win three times as high; twelve ways of a symbol, one by
// one, would take long.
TEST(WinLines, ThatLookAlikeShowOnce) {
  for (auto [game, answer, shown] : {std::tuple("Wellindra", "line-win", "0.06x3"), {"Tovarrin", "moths", "0.84"}}) {
    SCOPED_TRACE(game);
    SlotTable table(game);
    table.casino->games->Force(engine::Lower(game), answer);
    ASSERT_TRUE(table.Round()) << table.road;
    table.world.Run(2, 0.05f);
    EXPECT_TRUE(
        std::ranges::any_of(table.view->GetAllBelow<Text>(), [&](Text* one) { return one->GetText() == shown; }));
  }
}
