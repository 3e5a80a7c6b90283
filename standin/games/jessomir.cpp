// Jessomir: tridents on the first reel pay the pearls of their rows, one of which may hold free spins.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int width = 5, trident = 10, pearl = 11;

void Window(Deal& deal) {
  const std::vector<int>& window = deal.spin.window;
  std::vector<int> activators, won, lost, moneyAt, spinsAt;
  // Cells without a pearl keep an empty text.
  std::vector<std::string> texts(window.size());
  Json money = Json::List();
  int freeSpins = 0;
  bool hasSpins = false;
  for (size_t cell = 0; cell < window.size(); ++cell) {
    if (window[cell] == trident) activators.push_back(int(cell));
    if (window[cell] != pearl) continue;
    // Dividing and multiplying by width gives the first cell of the row: cell 13 leads to cell 10.
    bool isWon = window[cell / width * width] == trident;
    (isWon ? won : lost).push_back(int(cell));
    const Json& spins = deal.data["spins"];
    // At most one pearl in a window holds free spins. It uses up that chance even in a row without
    // a trident, where its count is shown but not won.
    if (!hasSpins && deal.dice.Chance(spins[deal.free ? "again" : "chance"].Double())) {
      hasSpins = true;
      int count = int(spins[deal.free ? "more" : "first"].Int());
      texts[cell] = "FG|" + std::to_string(count);
      if (isWon) {
        freeSpins = count;
        spinsAt = {int(cell)};
      }
      continue;
    }
    // Drawn for lost pearls too, since their worth is shown as well; the test further down keeps
    // it out of the win.
    HoldAndWin::Prize one = HoldAndWin::Of("jessomir").Draw(deal.dice, deal.bet);
    // Credits are hundredths of the bet: 250 at a bet of 50 is sent as 500. The bet must not be
    // zero.
    texts[cell] = one.IsMoney() ? "Credits|" + std::to_string(one.pays * 100 / deal.bet) : "Jackpot|" + one.name;
    if (!isWon) continue;
    moneyAt.push_back(int(cell));
    money.Add(MoneyText(one.pays));
    deal.spin.bonusWin += one.pays;
  }
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("reels", deal.free ? 2 : 0)
      .Set("activators", activators)
      .Set("windowmisc", texts);
  deal.output.Set("WinPrizesPositions", won)
      .Set("nonWinPrizesPositions", lost)
      .Set("money_pos", moneyAt)
      .Set("money_prize", std::move(money));
  // Left out when nothing was won, so the key itself tells that free spins were.
  if (freeSpins > 0)
    deal.output.Set("special",
                    Json::Object({{"symb", pearl}, {"deg", 1}, {"pos", spinsAt}, {"fs_triggered", freeSpins}}));
}

// Window left the count in the output; it is handed to the spin from there.
void Wins(Deal& deal) { deal.spin.freeSpins = int(deal.output["special"]["fs_triggered"].Int()); }

const bool dealt = Dealer::Add("jessomir", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
