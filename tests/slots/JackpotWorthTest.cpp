#include "services/text/NumberFormatHelper.h"
#include "support/Witness.h"

// Jackpots that may be picked, collected or won behind a door are names until the casino says what they pay: our own
// table stands nowhere beside them.
TEST(JackpotWorth, StandsNowhereBeforeTheCasinoTellsIt) {
  struct Case {
    const char *game, *answer, *keys;
  };
  for (const auto& [game, answer, keys] :
       {Case{"Istrova", "istrova/jackpot", R"("jackpot": {"type": "Grand", "win": 2})"},
        {"Tavrinet", "tavrinet/jackpot-game", R"("fs_left": 0)"},
        {"Quennel", "quennel/coins", R"("fs_left": 0)"},
        {"Quennel", "quennel/doors", R"("prizes": [{"type": "Jackpot", "value": 3}, {"type": "Jackpot", "value": 4}])"},
        {"Selvarin", "selvarin/super-jackpot", R"("jp_picklist": ["Mini", "Major", "Grand"], "jackpot": "Major")"}}) {
    SlotTable table(game);
    const Decimal bet = 7;  // so that no other number looks like theirs
    const auto& seen = Witness::Of(table, Changed(answer, 2, std::string(R"({"base_bet": 7, )") + keys + "}"));
    for (const auto& [name, bets] : table.view->OwnPrizes().jackpots)
      EXPECT_FALSE(seen.texts.contains(services::AmountText(bets * bet))) << game << ": " << name;
    EXPECT_FALSE(seen.Reads("×2") || seen.Reads("doubled")) << game;
  }
}
