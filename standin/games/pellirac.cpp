// Pellirac: books bring free spins with a symbol that covers its reels.
#include "standin/Book.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int book = 9;
const std::vector<int> mayCover = {1, 2, 3, 4, 5, 6, 7, 8, 10};

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Json special = Json::List();
  auto add = [&](int symbol, size_t count, Cents win, int spins, const Json& places) {
    special.Add(
        Json::Object({{"symb", symbol}, {"deg", count}, {"win", MoneyText(win)}, {"fs_win", spins}, {"pos", places}}));
  };
  if (!spin.scatters.empty()) add(book, spin.scatters.size(), spin.scatterWin, spin.freeSpins, spin.scatters);
  if (spin.freeSpins > 0 && !deal.free) deal.kept.Set("symbol", deal.dice.Pick(mayCover));
  int symbol = int(deal.kept["symbol"].Int());
  if (Cents win = deal.free ? WinOfCovered("pellirac", spin.window, symbol, deal.bet) : 0; win > 0) {
    spin.bonusWin += win;
    add(symbol, 0, win, 0, Json::List());
  }
  deal.output.Set("special", std::move(special));
  deal.output.Set("spec_exp_symb", symbol);
}

const bool dealt = Dealer::Add("pellirac", {.wins = Wins});

}  // namespace
}  // namespace standin
