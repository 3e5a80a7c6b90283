// Cresvin: numbers on dynamite multiply one another once the plunger lands; three crosses bring one of three kinds of
// free games, where wilds cover their reels.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Window works on the dealt symbols and Wins on the crosses, and the two meet in deal.output:
// Window stores the window there before it grows any wilds, and Wins counts from that copy. Strips
// picks the reels first. The kind of free game, drawn when crosses land in a paid game, stays in
// deal.kept, where Mode finds it for the free games that follow.
constexpr int width = 5, wild = 0, cross = 10, dynamite = 11, plunger = 12;

std::string Mode(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() : "BG"; }

// Draws a number by weight: with weight 5 for 2 and weight 3 for 3, a draw of 6 out of 8 leaves 1
// after the first and falls below zero at the second, so it gives 3.
int Charge(Deal& deal) {
  long long sum = 0;
  const Json& table = deal.data["charges"];
  for (const auto& [number, chance] : table.Entries()) sum += chance.Int();
  long long drawn = deal.dice.Next(int(sum));
  for (const auto& [number, chance] : table.Entries())
    if ((drawn -= chance.Int()) < 0) return std::stoi(number);
  return 1;
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  deal.output.Set("game_mode", Mode(deal)).Set("base_reels", deal.spin.strips).Set("window", window);
  std::vector<int> charges;
  long long times = 1;
  bool isPressed = std::ranges::count(window, plunger) > 0, grows = deal.free && std::ranges::count(window, wild) > 0;
  for (int reel = 0; reel < width; ++reel)
    for (size_t cell = size_t(reel); cell < window.size(); cell += width)
      if (window[cell] == dynamite) {
        charges.push_back(Charge(deal));
        times *= charges.back();
      }
  deal.output.Set("multipliers", charges);
  // Charges of 2, 3 and 5 with a plunger pay 30 bets. Without the test for empty, a plunger alone
  // would pay one bet, as times starts at 1.
  Cents pays = isPressed && !charges.empty() ? times * deal.bet : 0;
  deal.output.Set("mult_pay", MoneyText(pays));
  deal.spin.bonusWin += pays;
  if (!grows) return;
  for (size_t cell = 0; cell < window.size(); ++cell)
    if (deal.output["window"][cell].Int() == wild)
      for (size_t other = cell % width; other < window.size(); other += width) window[other] = wild;
  deal.output.Set("window_expanWild", window);
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  std::vector<int> crosses = CellsOf(deal.output["window"], cross);  // also below a wild that has covered them
  spin.scatters.clear();
  spin.freeSpins = 0;
  if (crosses.size() < 3) return;
  const Json& kinds = deal.data["kinds"];
  // The kind must be set before the next line looks it up; a retrigger keeps the running kind and
  // reads its "more" instead.
  if (!deal.free) deal.kept.Set("kind", "FG" + std::to_string(deal.dice.Next(3)));
  spin.freeSpins = int(kinds[deal.kept["kind"].Text()][deal.free ? "more" : "spins"].Int());
  if (!deal.free) spin.scatterWin = LineSlot::Of("cresvin").PayApart(cross, crosses.size(), deal.bet);
  deal.output.Set("scatter_win", MoneyText(spin.scatterWin))
      .Set("fg_type", deal.kept["kind"])
      .Set("retrigger_fs", deal.free ? spin.freeSpins : 0);
  deal.output.Set(
      "special",
      Json::Object({{"symb", cross}, {"deg", crosses.size()}, {"pos", crosses}, {"fg_type", deal.kept["kind"]}}));
}

// Now and then there is more dynamite about.
std::string Strips(const Deal& deal) {
  if (deal.free) return Mode(deal) + "_Reels";
  return deal.dice.Chance(deal.data["kinds"]["dynamite"].Double()) ? "BG_Multiplier_Reels" : "BG_Reels";
}

// Registers the game as the program starts; the constant exists for that effect.
const bool dealt = Dealer::Add("cresvin", {.strips = Strips, .window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
