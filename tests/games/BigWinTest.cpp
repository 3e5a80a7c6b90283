#include "slots/popups/BigWinPopup.h"
#include "support/SlotTable.h"

// What is told counts at once, piece by piece. A feast says only what is new, and WIN never falls.
TEST(BigWins, CountOnce) {
  for (auto [game, answer, end] : {std::tuple("Yarnoth", "caravan", ""),
                                   {"Varnoss", "free-spins", ""},
                                   {"Ulvarest", "free-spins", ""},
                                   {"Ulvarest", "lamps", "20 (20) 22.5 "},
                                   {"Wistrel", "drum-jackpot", "10.4 (10.4) "},
                                   {"Xandrel", "free-spins", ""},
                                   {"Xandrel", "fg0", "2 62 (60) 362 (300) 368 548 (186) "},
                                   {"Quillorn", "grand", "528.8 530.8 540.8 1081.6 (553.3) "},
                                   {"Emvarrow", "all-fire", ""},
                                   {"Ambrevon", "two-presents", ""}}) {
    SCOPED_TRACE(std::string(game) + "/" + answer);
    SlotTable table(game);
    auto* popup = table.view->GetBelow<BigWinPopup>(Inactive::Include);
    const SlotDataStorage& storage = *table.view->DataStorage();
    std::string seen;
    Decimal won, celebrated;
    table.view->DataStorage()->WinChanged.Subscribe(&table.world, [&](Decimal win) {
      EXPECT_GE(win, won);
      if (std::exchange(won, win) != win) seen += win.Trimmed().Text() + " ";
    });
    popup->Fades.Subscribe(&table.world, [&] {
      Decimal told = *Decimal::Parse(popup->Host()->Child("Counter/Text")->Get<Text>()->GetText());
      seen += "(" + told.Trimmed().Text() + ") ";
      EXPECT_LE(celebrated + told, storage.Win());
      celebrated = storage.Win();
    });
    table.casino->games->Force(engine::Lower(game), answer);
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_GT(celebrated, 0);
    EXPECT_TRUE(seen.ends_with(end)) << seen;
  }
}

// Three lines over the same cells would look like one, beside a win three times as high; twelve ways of a symbol, one
// by one, would take long.
TEST(WinLines, ThatLookAlikeShowOnce) {
  for (auto [game, answer, shown] : {std::tuple("Wellindra", "line-win", "3 × 0.06"), {"Tovarrin", "moths", "0.84"}}) {
    SCOPED_TRACE(game);
    SlotTable table(game);
    table.casino->games->Force(engine::Lower(game), answer);
    ASSERT_TRUE(table.Round()) << table.road;
    table.world.Run(2, 0.05f);
    EXPECT_TRUE(
        std::ranges::any_of(table.view->GetAllBelow<Text>(), [&](Text* one) { return one->GetText() == shown; }));
  }
}
