// Xandrel: three alike in the middle row open the fourth reel: money, a multiplier, a game of spins or free spins.
#include <cstdlib>

#include "standin/Dealer.h"

namespace standin {
namespace {

// Cells 4 to 7 are the middle row, and last is the cell of the fourth reel in it.
constexpr int any = 0, blank = 10, prize = 11, game = 12, multiplier = 13, manyTimes = 24, last = 7;

// Draws anew at each call, so the texts have to be made once and then used for both paying and
// showing. Prizes are hundredths of the bet.
std::string TextOf(Deal& deal, int symbol) {
  if (symbol == prize) return std::to_string(100 * DrawWeighted(deal.dice, deal.data["prizes"]["chances"]));
  if (symbol == multiplier) return DrawName(deal.dice, deal.data["fourth"]["times"]);
  return symbol == game ? DrawName(deal.dice, deal.data["fourth"]["games"]) : "";
}

// What the fourth reel adds to three in the middle row. Its money stands now in the win of the line, now beside it.
void Open(engine::Random& dice, LineSlot::Spin& spin, const std::vector<std::string>& texts, Cents bet) {
  // Looks only at the first line, and only if it covers three cells.
  if (spin.lines.empty() || spin.lines.front().cells != 3) return;
  auto& line = spin.lines.front();
  // Half the time the money raises the line, otherwise bonusWin. "500" at a bet of 20 cents is 100
  // cents.
  if (spin.window[last] == prize)
    (dice.Next(2) ? line.win : spin.bonusWin) += std::atoll(texts[last].c_str()) * bet / 100;
  if (spin.window[last] == multiplier) line.win *= std::atoll(texts[last].c_str());
}

// To be called when the window is settled, as a text belongs to the symbol at the same place.
std::vector<std::string> Texts(Deal& deal, const std::vector<int>& window) {
  std::vector<std::string> texts;
  for (int symbol : window) texts.push_back(TextOf(deal, symbol));
  return texts;
}

// Plays a whole game of spins at once. sum comes in with what was won so far and grows by each
// spin, so the caller finds the win of the game as the difference.
Json FreeGame(Deal& deal, const std::string& kind, Cents& sum) {
  Json spins = Json::List();
  const Cents before = sum;
  // FG0 has 5 spins, FG3 has 3 and the others 4. The multiplier is drawn once for the game and
  // used by FG0 alone.
  int count = kind == "FG0" ? 5 : kind == "FG3" ? 3 : 4, times = deal.dice.Next(2, 6);
  // Counts the spins still to come: with 5 spins it runs from 4 down to 0.
  for (int left = count - 1; left >= 0; --left) {
    LineSlot::Spin spin = LineSlot::Of("xandrel").Draw(deal.dice, true);
    // A game cannot open another one: on the fourth reel its symbol becomes a multiplier,
    // elsewhere in the window a blank. In FG2 a blank on the fourth reel becomes a multiplier as
    // well.
    if (spin.window[last] == game || (kind == "FG2" && spin.window[last] == blank)) spin.window[last] = multiplier;
    for (int& symbol : spin.window)
      if (symbol == game) symbol = blank;
    // Placed before Count, so that the lines are counted with it.
    if (kind == "FG0") spin.window[5] = any;
    if (kind == "FG1") spin.window[4] = spin.window[6] = any;
    Json record = Json::Object({{"fs_type", kind}, {"fs_left", left}});
    Cents won = 0;
    std::vector<std::string> texts;
    if (kind == "FG3") {
      // No lines are counted in this kind. Each of the four cells holds a prize six times in ten.
      for (int cell = 4; cell <= last; ++cell) spin.window[size_t(cell)] = deal.dice.Next(10) < 6 ? prize : blank;
      texts = Texts(deal, spin.window);
      for (int cell = 4; cell <= last; ++cell)
        if (spin.window[size_t(cell)] == prize) {
          // Prizes count half here, and the text is halved to match: "500" at a bet of 20 cents
          // pays 50 cents and shows "250".
          won += std::atoll(texts[size_t(cell)].c_str()) * deal.bet / 200;
          texts[size_t(cell)] = std::to_string(std::atoi(texts[size_t(cell)].c_str()) / 2);
        }
      // sum does not hold this spin yet, so won is added to it.
      record.Set("prizewin", MoneyText(sum + won - before));  // of the whole game
    } else {
      LineSlot::Of("xandrel").Count(spin, deal.bet);
      texts = Texts(deal, spin.window);
      Open(deal.dice, spin, texts, deal.bet);
      won += spin.bonusWin;
      Json lines = Json::List();
      for (auto& one : spin.lines) {
        // Comes after Open, so it also multiplies money that the fourth reel has put into the
        // line.
        if (kind == "FG0" && one.cells >= 2) one.win *= times;
        won += one.win;
        lines.Add(
            Json::Object({{"symb", one.symbol}, {"line", one.line}, {"deg", one.cells}, {"win", MoneyText(one.win)}}));
      }
      record.Set("line_wins", std::move(lines));
      if (kind == "FG0") {
        // Swapped in only after counting and paying, which needed the other symbol in this cell.
        spin.window[5] = manyTimes;
        texts[5] = "x" + std::to_string(times);
      }
    }
    sum += won;
    spins.Add(record.Set("window", spin.window)
                  .Set("windowmisc", texts)
                  .Set("current_win", MoneyText(won))
                  .Set("cumul_win", MoneyText(sum)));
  }
  return spins;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // In free spins two of three game symbols become multipliers. This must come before the texts
  // are drawn.
  if (deal.free && spin.window[last] == game && deal.dice.Next(3)) spin.window[last] = multiplier;
  std::vector<std::string> texts = Texts(deal, spin.window);
  // A game symbol left in free spins stands for more of them, never for a game of spins.
  if (deal.free && spin.window[last] == game) texts[last] = "FG4";
  Open(deal.dice, spin, texts, deal.bet);
  // Free spins go on from the sum kept by the spin before; a paid spin starts from zero.
  Cents sum = (deal.free ? ReadCents(deal.kept["won"]) : 0) + spin.Win();
  // Replaces the whole output, so everything else has to be set after it.
  deal.output = Json::Object({{"windowmisc", texts}, {"fs_type", deal.free ? "FG4" : "BG"}});
  if (!spin.lines.empty() && spin.lines.front().cells == 3 && spin.window[last] == game) {
    if (texts[last] == "FG4") {
      // Eight spins from a paid spin, three more from a free one.
      spin.freeSpins = deal.free ? 3 : 8;
      deal.output.Set("special", Json::Object({{"symb", game},
                                               {"deg", 1},
                                               {"win", "0.00"},
                                               {"fs_win", spin.freeSpins},
                                               {"pos", std::vector<int>{last}}}));
    } else {
      Cents before = sum;
      deal.output.Set("fg", FreeGame(deal, texts[last], sum));
      // FreeGame has raised sum; the part it added is booked as bonus.
      spin.bonusWin += sum - before;
      deal.output.Set("fg_win", MoneyText(sum - before));
    }
  }
  // Kept for the next free spin, with the win of a game included.
  deal.kept.Set("won", MoneyText(sum));
}

const bool dealt = Dealer::Add("xandrel", {.wins = Wins});

}  // namespace
}  // namespace standin
