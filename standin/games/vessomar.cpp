// Vessomar: books bring free spins with a symbol that covers its reels, six scarabs begin respins.
#include "standin/Book.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int firstSymbol = 2, lastSymbol = 10;  // that may cover reels

// The figures written along the way depend on the order: lines first, then the covered reels, then
// the respins.
void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.Win();
  Json special = Json::List();
  // Read before a new symbol may be drawn below, so it is the one chosen when these free spins
  // were won.
  int inForce = int(deal.kept["symbol"].Int());
  if (!spin.scatters.empty())
    special.Add(Json::Object({{"symb", 12},
                              {"deg", spin.scatters.size()},
                              {"pos", spin.scatters},
                              {"fs_win", spin.freeSpins},
                              {"fs_triggered", deal.free ? 0 : spin.freeSpins},
                              {"fs_retriggered", deal.free ? spin.freeSpins : 0}}));
  if (spin.freeSpins > 0 && !deal.free) {
    // Next(9) gives 0 to 8, so the symbol lies between 2 and 10. It is kept for the free spins
    // that follow.
    deal.kept.Set("symbol", firstSymbol + deal.dice.Next(lastSymbol - firstSymbol + 1));
    deal.output.Set("fs_expanding_symbol", deal.kept["symbol"]);
  } else if (deal.free) {
    deal.output.Set("expanding_symbol", inForce);
    // Added to bonusWin after lines was taken, so the two line figures below do not contain it.
    Cents win = WinOfCovered("vessomar", spin.window, inForce, deal.bet);
    spin.bonusWin += win;
    deal.output.Set("expand_symb_win", MoneyText(win));
  }
  deal.output.Set("special", std::move(special));
  deal.output.Set("base_spin_line_win", MoneyText(lines));
  deal.output.Set("cumul_win_before_respins_and_freespins", MoneyText(lines));
  deal.output.Set("cumul_win_before_respin", MoneyText(spin.Win()));

  // Respins are dealt last, after the sums that are named as standing before them have been
  // written.
  if (Cents won = DealRespins(deal); won > 0)
    deal.output.Set(deal.free ? "fs_prize_win" : "base_spin_prize_win", MoneyText(won));
}

const bool dealt = Dealer::Add("vessomar", {.wins = Wins});

}  // namespace
}  // namespace standin
