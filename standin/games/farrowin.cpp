// Farrowin: prizes with their amounts, one drum at most, and an elephant that collects them all.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// Window gives each prize and covered cell a text, and Wins turns a drum into free spins. Both
// hang on an elephant being in the window: without one the amounts are shown but not paid and the
// drum brings nothing. Window passes the drum to Wins through deal.output, and its kind stays in
// deal.kept, where Mode reads it for the strips and the later spins.
constexpr int prize = 9, covered = 10, elephant = 11;

std::string Mode(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() : "BG"; }

std::string Write(const HoldAndWin::Prize& one) {
  return one.IsMoney() ? "Credits|" + one.Text() : "Jackpot|" + one.Text() + "|" + MoneyText(one.pays);
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<std::string> texts(window.size());
  const Json& drums = deal.data["drums"];
  Cents sum = 0;
  bool hasDrum = false, isElephant = false;
  for (size_t cell = 0; cell < window.size(); ++cell) {
    int& symbol = window[cell];
    // Prizes may come before the elephant in the scan, so payment waits until the loop is over.
    isElephant |= symbol == elephant;
    if (symbol != prize && symbol != covered) continue;
    // Once a drum is there, further covered cells fall through and draw a prize, as do those whose
    // chance fails.
    if (symbol == covered && !hasDrum && deal.dice.Chance(drums[deal.free ? "again" : "chance"].Double())) {
      // A drum in free spins repeats their kind and gives 3 spins; otherwise both are drawn.
      std::string kind = deal.free ? Mode(deal) : "FG" + std::to_string(deal.dice.Next(4));
      const Json& spins = drums["spins"][kind];
      int count = deal.free ? 3 : DrawNumber(deal.dice, spins);
      texts[cell] = kind + "|" + std::to_string(count);
      hasDrum = true;
      deal.output.Set("drum", Json::Object({{"kind", kind}, {"count", count}, {"cell", cell}}));
      continue;
    }
    HoldAndWin::Prize one = HoldAndWin::Of("farrowin").Draw(deal.dice, deal.bet);
    sum += one.pays;
    texts[cell] = Write(one);
  }
  deal.output.Set("game_mode", Mode(deal)).Set("reels", deal.spin.strips).Set("windowmisc", texts);
  deal.output.Set("prize_mode", isElephant && sum > 0 ? "win" : "none");
  if (isElephant) deal.spin.bonusWin += sum;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.LineSum();
  deal.output.Set("spin_line_win", MoneyText(lines));
  // A copy, as the next line empties the entry in the output.
  Json drum = deal.output["drum"];
  deal.output.Set("drum", nullptr);
  if (drum.IsNull() || std::ranges::find(spin.window, elephant) == spin.window.end()) return;
  spin.freeSpins = int(drum["count"].Int());
  deal.kept.Set("kind", drum["kind"]);
  deal.output.Set("fg_type", drum["kind"]);
  deal.output.Set("special", Json::Object({{"symb", covered},
                                           {"deg", 1},
                                           {"win", "0.00"},
                                           {"fs_triggered", spin.freeSpins},
                                           {"pos", std::vector<int>{int(drum["cell"].Int())}}}));
}

const bool dealt = Dealer::Add(
    "farrowin", {.strips = [](const Deal& deal) { return deal.free ? Mode(deal) + "_Reels" : "BG_Reg_Reels"; },
                 .window = Window,
                 .wins = Wins});

}  // namespace
}  // namespace standin
