// Dunmarrow: sisters who turn reels wild, multiply, and burn symbols. Seals bring free spins with some of them.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Window builds the spin and Wins pays it. Unless a paid spin is set aside for scatters, Window
// draws a fresh spin and applies the type, a string whose characters each switch on a step: 2
// burns symbols, 0 turns reels wild, 1 sets a multiplier. Wins reads that multiplier back from
// deal.output and, if free spins were won, draws the type that deal.kept holds for them.
constexpr int reels = 5, rows = 4, wild = 0;

// The weights are parts of `of`: with weights 50 and 30 out of 1000, draws from 80 up match no
// type and give an empty one, a spin without sisters.
std::string Sisters(Deal& deal, int of) {
  int drawn = deal.dice.Next(of);
  for (const auto& [type, weight] : deal.data["sisters"].Entries())
    if (type != "scatterReels" && (drawn -= int(weight.Int())) < 0) return type;
  return "";
}

// What is left sinks, and more of the same comes after it.
void Burn(engine::Random& dice, std::vector<int>& window, int kinds) {
  for (int reel = 0; reel < reels; ++reel) {
    std::vector<int> left;
    for (int row = rows - 1; row >= 0; --row)
      if (int symbol = window[size_t(reel + row * reels)]; symbol <= kinds) left.push_back(symbol);
    while (left.size() < rows) left.push_back(1 + dice.Next(kinds));
    // The list runs from the bottom up: a reel of 5, 1, 6, 3 downwards with 4 kinds leaves 3 and
    // 1, which end in the two lowest cells, 1 above 3. Wilds are 0 and so don't burn.
    for (int row = 0; row < rows; ++row) window[size_t(reel + row * reels)] = left[size_t(rows - 1 - row)];
  }
}

void Window(Deal& deal) {
  bool mayScatter = !deal.free && deal.dice.Next(100) < int(deal.data["sisters"]["scatterReels"].Int());
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("seed", deal.dice.Next(1'000'000))
      .Set("feat_reels_num", mayScatter ? 0 : 1);
  if (mayScatter) return;
  deal.spin = LineSlot::Of("dunmarrow").Draw(deal.dice, true);
  std::string type = deal.free ? deal.kept["type"].Text() : Sisters(deal, 1000);
  std::vector<int>& window = deal.spin.window;
  deal.output.Set("window", window).Set("feat_type", type);
  if (type.find('2') != type.npos) {
    int reelsNum = 2 + (deal.dice.Next(10) > 6) + (deal.dice.Next(10) > 8);
    deal.output.Set("feat_reels_num", reelsNum);
    Burn(deal.dice, window, 6 - reelsNum);
  }
  if (type.find('0') != type.npos) {
    // The first reel is not among them; config gets a 1 at reel - 1 for each turned reel.
    std::vector<int> turned = {1, 2, 3, 4}, config(4);
    deal.dice.Shuffle(turned);
    turned.resize(size_t(1 + (deal.dice.Next(10) > 5) + (deal.dice.Next(10) > 7) + (deal.dice.Next(20) > 18)));
    for (int reel : turned)
      for (int row = config[size_t(reel - 1)] = 1; row <= rows; ++row) window[size_t(reel + (row - 1) * reels)] = wild;
    deal.output.Set("wilds_config", config);
  }
  if (type.find('1') != type.npos) {
    constexpr int values[] = {2, 2, 2, 3, 3, 3, 4, 4, 5, 5, 7, 10, 15, 25};
    deal.output.Set("mult", deal.dice.Pick(values));
  }
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.Win();
  deal.output.Set("window_after", spin.window).Set("spin_line_win", MoneyText(lines));
  // The lines are already in the win, so the bonus is the rest: 40 times 5 adds 160.
  spin.bonusWin = lines * (std::max(1ll, deal.output["mult"].Int(1)) - 1);
  if (spin.freeSpins == 0) return;
  std::string type;
  while (type.empty()) type = Sisters(deal, 200);
  // More sisters, fewer spins: 1 to 7 for one, 1 to 5 for two, 1 to 3 for three.
  constexpr int most[] = {7, 5, 3};
  spin.freeSpins = 1 + deal.dice.Next(most[type.size() - 1]);
  deal.kept.Set("type", type);
  deal.output.Set("feat_type", type);
}

const bool dealt = Dealer::Add("dunmarrow", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
