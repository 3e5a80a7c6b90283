// Sorbelle: what fills the first reel may be copied onto the others; jackpots, money and free spins pay for each reel.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int width = 5, rows = 3, wild = 0, jackpot = 11, money = 12, scatter = 13, none = -1;

void Copy(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  int symbol = window[0];
  bool isFull = window[width] == symbol && window[2 * width] == symbol, isPlain = symbol != wild && symbol < jackpot;
  // Cleared before the early return, or Pay would read the symbol of an earlier spin.
  deal.kept.Set("copied", none);
  // A full reel of plain symbols is held back by chance, in percent; wilds and symbols from 11 up
  // go on to the copying without that roll.
  if (!isFull || (isPlain && deal.dice.Next(100) < deal.data["none"].Int())) return;
  Json config = Json::List();
  // The first reel counts itself: a config of 1, 0, 1, 0 gives 3 reels.
  int reels = 1;
  for (int reel = 1; reel < width; ++reel) {
    bool holds = deal.dice.Next(100) < deal.data["copies"].Int();
    config.Add(holds ? 1 : 0);
    reels += holds;
    for (int row = 0; holds && row < rows; ++row) window[size_t(row * width + reel)] = symbol;
  }
  deal.kept.Set("copied", symbol).Set("reels", reels);
  deal.output.Set("special", Json::Object({{"copy_config", std::move(config)}, {"copy_symbol", symbol}}));
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  spin.freeSpins = 0;
  spin.scatters.clear();
  Cents lines = spin.Win();
  // When copied is none, reels may date from an earlier spin, but then no branch uses it.
  int symbol = int(deal.kept["copied"].Int()), reels = int(deal.kept["reels"].Int());
  if (symbol == money) {
    int each = DrawWeighted(deal.dice, deal.data["money"]);
    // The drawn prize is in hundredths of the bet: 50 on 3 reels at a bet of 200 gives 300.
    spin.bonusWin = each * reels * deal.bet / 100;
    deal.output.At("special").Set("nominal_prize", each).Set("final_prize", each * reels);
  } else if (symbol == jackpot) {
    // Jackpots are not multiplied by the reels; their count picks the entry, the first for one
    // reel and the fifth for all.
    int all = int(deal.data["prizes"][size_t(reels - 1)].Int());
    spin.bonusWin = all * deal.bet / 100;
    deal.output.At("special").Set("final_jackpot", all);
  } else if (symbol == scatter) {
    int each = DrawWeighted(deal.dice, deal.data["spins"]);
    spin.freeSpins = each * reels;
    deal.output.At("special").Set("nominal_scatter", each).Set("final_n_fg", spin.freeSpins);
  }
  if (symbol == none) deal.output.Set("special", Json());
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set(deal.free ? "fs_spin_line_win" : "base_spin_line_win", MoneyText(lines));
  if (deal.free) deal.output.Set("current_win", MoneyText(spin.Win()));
}

const bool dealt = Dealer::Add("sorbelle", {.window = Copy, .wins = Pay});

}  // namespace
}  // namespace standin
