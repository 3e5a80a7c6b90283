// Scarvell: champions three cells tall, whole or cut by the edge of the window, and the prizes over their reels.
#include <cctype>
#include <cstdlib>

#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int width = 5, rows = 3, champion = 10;

bool IsFreeGame(const std::string& prize) { return prize.ends_with("FG"); }

int Pieces(const std::vector<int>& window, int reel) {
  int count = 0;
  for (int row = 0; row < rows; ++row) count += window[size_t(row * width + reel)] == champion;
  return count;
}

void Fill(std::vector<int>& window, int reel) {
  for (int row = 0; row < rows; ++row) window[size_t(row * width + reel)] = champion;
}

void Enter(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  bool isBought = deal.input.Text() == "2" && !deal.free;
  std::vector<std::string> gates;
  for (int i = 0; i + 1 < width; ++i) {
    // The data holds hundredths of the bet: 250 at a bet of 200 becomes 500 cents.
    double worth = std::atof(DrawName(deal.dice, deal.data["gates"]["small"]).c_str()) / 100;
    std::string amount = MoneyText(Cents(std::llround(worth * double(deal.bet))));
    if (amount.size() > 6) amount.insert(amount.size() - 6, ",");  // "1,250.00"
    gates.push_back(std::move(amount));
  }
  std::string large = DrawName(deal.dice, deal.data["gates"]["large"]);
  // A bought spin swaps the drawn prize for 8 free spins three times in four, else for 10. Fill
  // then sets a whole champion under it, so Win is sure to pay it.
  if (isBought) large = deal.dice.Next(4) ? "8 FG" : "10 FG";
  // Four small prizes and this one make five, so that the index in gates is the reel.
  int at = deal.dice.Next(width);
  gates.insert(gates.begin() + at, large);
  if (isBought) Fill(window, at);

  // In the base game a cut champion can be completed only if some reel is already whole; free
  // spins do not ask for that. The dice come last in the test and are rolled just for reels that
  // qualify. Filling the copy keeps the landed window for the output.
  std::vector<int> after = window;
  bool isFull = false;
  for (int reel = 0; reel < width; ++reel) isFull |= Pieces(window, reel) == rows;
  for (int reel = 0; reel < width; ++reel)
    if (int pieces = Pieces(window, reel); pieces > 0 && pieces < rows && (deal.free || isFull) &&
                                           deal.dice.Chance(deal.data["arrive"][deal.free ? "free" : "base"].Double()))
      Fill(after, reel);
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("window", window)
      .Set("topprizes", gates)
      .Set("base_bet", MoneyNumber(deal.bet));
  if (after != window) deal.output.Set("window_after_nudge", after);
  window = after;
}

void Win(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // Taken before credits go into bonusWin, so spin_line_win leaves them out.
  Cents lines = spin.Win(), credits = 0;
  std::vector<int> won;
  for (int reel = 0; reel < width; ++reel) {
    if (Pieces(spin.window, reel) < rows) continue;
    won.push_back(reel);
    // Reads back what Enter wrote, so Enter has to run first in the spin. A prize that starts with
    // a letter and is not free spins is a jackpot's name.
    std::string prize = deal.output["topprizes"][size_t(reel)].Text();
    std::erase(prize, ',');
    // atoi stops at the space, so "8 FG" gives 8. Only the large prize can be of this kind, so no
    // second reel overwrites it.
    if (IsFreeGame(prize)) spin.freeSpins = std::atoi(prize.c_str());
    else
      credits += std::isalpha(static_cast<unsigned char>(prize[0])) ? JackpotPays(deal, prize) : ReadCents(Json(prize));
  }
  if (!won.empty()) deal.output.Set("reels_with_topprize", won);
  if (spin.freeSpins > 0)
    deal.output.Set("special", Json::Object({{"symb", champion},
                                             {"deg", 1},
                                             {"scatter_win", 0},
                                             {"pos", std::vector<int>()},
                                             {"fs_triggered", spin.freeSpins}}));
  deal.output.Set("sum_credits", MoneyText(credits)).Set("spin_line_win", MoneyText(lines));
  spin.scatters.clear();
  spin.bonusWin += credits;
}

const bool dealt = Dealer::Add("scarvell", {.window = Enter, .wins = Win});

}  // namespace
}  // namespace standin
