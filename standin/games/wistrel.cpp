// Wistrel: iron on reels that stand in the fire is pulled in whole, and pays. How many of them do is what the player
// has paid for.
#include <cctype>

#include "standin/Dealer.h"

namespace standin {
namespace {

// The window is stored row by row, so cell % 5 is the reel.
constexpr int width = 5, rows = 3, iron = 9;

// "250" is so many hundredths of the bet, "Mini" a jackpot, "FG|2" itself.
std::string Label(const Deal& deal, const std::string& drawn) {
  if (drawn.find('|') != drawn.npos || drawn == "Wheel") return drawn;
  // At a bet of 40 cents "250" becomes "Credit|" and the text of 100 cents.
  if (std::isdigit(static_cast<unsigned char>(drawn[0])))
    return "Credit|" + MoneyText(std::stoll(drawn) * deal.bet / 100);
  return "Jackpot|" + drawn + "|" + MoneyText(JackpotPays(deal, drawn));
}

// The amount is what follows the last bar, which fits both "Credit|amount" and
// "Jackpot|name|amount". Free spins, the wheel and empty labels are worth no money here; Pay
// handles them.
Cents Worth(const std::string& label) {
  return label.starts_with("FG") || label == "Wheel" || label.empty()
             ? 0
             : ReadCents(Json(label.substr(label.rfind('|') + 1)));
}

// Works out which reels stand in the fire and gives each iron cell its label. The pulled window
// goes to the output only; the spin's own window stays as it landed.
void Forge(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  // The fire spreads from the middle reel: a choice of 1, 2 or 3 gives 1, 3 or 5 reels. Choices
  // outside that range are clamped, and free spins have all five.
  int reach = deal.free ? 2 : std::clamp(int(deal.input.Int(1)), 1, 3) - 1;
  std::vector<int> fire, after = window;
  for (int reel = width / 2 - reach; reel <= width / 2 + reach; ++reel) fire.push_back(reel);
  std::vector<std::string> labels(window.size());
  bool hasWheel = false;
  for (int reel = 0; reel < width; ++reel) {
    bool isInFire = std::ranges::count(fire, reel) > 0, hasIron = false;
    for (int row = 0; row < rows; ++row) hasIron |= window[size_t(row * width + reel)] == iron;
    // A reel without iron is skipped even in the fire. Iron outside the fire gets a label too, but
    // is not pulled in and does not pay.
    for (int row = 0; row < rows && hasIron; ++row) {
      size_t cell = size_t(row * width + reel);
      if (isInFire) after[cell] = iron;
      if (after[cell] != iron) continue;
      std::string drawn = DrawName(deal.dice, deal.data["iron"][deal.free ? "FG" : "BG"]);
      // At most one wheel may lie in the fire. Outside it a wheel becomes "20" at once and does
      // not set the flag, so a later one in the fire can still count.
      if (drawn == "Wheel" && (!isInFire || std::exchange(hasWheel, true))) drawn = "20";
      labels[cell] = Label(deal, drawn);
    }
  }
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("reels", deal.free ? "FG_Reels" : "BG_Reels")
      .Set("srtike_reels", fire)
      .Set("windowmisc", labels);
  // Left out when no reel had to be pulled.
  if (after != window) deal.output.Set("window_after_nudge", after);
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // The labels are read back from the output, so what pays is what Forge has shown.
  const Json labels = deal.output["windowmisc"], fire = deal.output["srtike_reels"];
  std::vector<int> won;
  Cents money = 0;
  int spins = 0;
  bool turns = false;
  for (int cell = 0; cell < width * rows; ++cell) {
    std::string label = labels[size_t(cell)].Text();
    bool isInFire = false;
    for (size_t i = 0; i < fire.Size(); ++i) isInFire |= fire[i].Int() == cell % width;
    if (label.empty() || !isInFire) continue;
    won.push_back(cell);
    money += Worth(label);
    turns |= label == "Wheel";
    // Skips the three characters of "FG|", so "FG|2" adds 2.
    if (label.starts_with("FG")) spins += std::stoi(label.substr(3));
  }
  deal.output.Set("sum_fg", spins);
  // The wheel turns after all cells are added up, and what it stops at joins the same money and
  // spins.
  if (turns) {
    std::vector<std::string> sectors;
    // The sectors go through Label as the stop does, so both are written in the same form.
    for (const auto& [sector, chance] : deal.data["drum"].Entries()) sectors.push_back(Label(deal, sector));
    std::string stop = Label(deal, DrawName(deal.dice, deal.data["drum"]));
    money += Worth(stop);
    if (stop.starts_with("FG")) spins += std::stoi(stop.substr(3));
    deal.output.Set("wheel", sectors).Set("wheel_win", stop);
  }
  // spin_line_win is written before the money of the iron and the wheel goes into bonusWin.
  deal.output.Set("win_poses", won).Set("sum_credits", MoneyText(money)).Set("spin_line_win", MoneyText(spin.Win()));
  // Replaces whatever count the spin had; only labels and the wheel give free spins.
  spin.freeSpins = spins;
  spin.bonusWin += money;
}

const bool dealt = Dealer::Add("wistrel", {.window = Forge, .wins = Pay});

}  // namespace
}  // namespace standin
