// Varnoss: a carpet below a window wins what is in it. One that rolls out does so before lines are counted.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Prizes hang over reels 1 to 3 only, so the entries for reels 0 and 4 keep their defaults in each
// list that Open writes.
constexpr int width = 5, rows = 3, carpet = 0, first = 1, last = 3;

// The cell of a row and reel is row * 5 + reel, so row 2 of reel 3 is cell 13.
int RowOf(const std::vector<int>& window, int reel) {  // of the first carpet on it, or -1
  for (int row = 0; row < rows; ++row)
    if (window[size_t(row * width + reel)] == carpet) return row;
  return -1;
}

// The first character decides. Whatever is not empty, "expand", 'x' or 'F' counts as credits, and
// Open then reads it as a number.
std::string KindOf(const std::string& prize) {
  if (prize.empty() || prize == "expand") return prize;
  return prize[0] == 'x' ? "mult" : prize[0] == 'F' ? "fg" : "credits";
}

std::string Strips(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() + "_Reels" : "BG0_Reels"; }

// Runs before lines are counted, so carpets rolled out here take part in the line wins. Pay later
// reads the prizes back from the output instead of drawing again.
void Open(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<std::string> prizes(width, "Nothing"), shown(width), won(width);
  std::vector<int> reels;
  // Set before the loop, which may roll carpets out over whole reels.
  deal.output.Set("window", window);
  bool hasSpins = false;  // one window with free spins is enough
  for (int reel = first; reel <= last; ++reel) {
    std::string prize = DrawName(deal.dice, deal.data["windows"][deal.free ? deal.kept["kind"].Text() : "BG"]),
                kind = KindOf(prize);
    // The exchange runs only for a free spins prize: the first one sets the flag and stays, a
    // later one turns into a carpet that rolls out.
    if (kind == "fg" && std::exchange(hasSpins, true)) kind = prize = "expand";
    if (prize.empty()) continue;
    shown[size_t(reel)] = kind;
    // Credits are hundredths of the bet: "250" at a bet of 40 cents is 100 cents.
    if (kind == "credits") prize = MoneyText(std::stoll(prize) * deal.bet / 100);
    // Pay splits the kind from the number at this underscore.
    if (kind == "fg") prize.replace(prize.find('|'), 1, "_");
    prizes[size_t(reel)] = prize;
    // A prize without a carpet on its reel is still shown, but it is neither won nor rolled out.
    if (RowOf(window, reel) < 0) continue;
    reels.push_back(reel);
    won[size_t(reel)] = kind;
    for (int row = 0; row < rows && kind == "expand"; ++row) window[size_t(row * width + reel)] = carpet;
  }
  deal.output.Set("topprizes", prizes)
      .Set("show_bonuses", shown)
      .Set("reels", Strips(deal))
      .Set("game_mode", deal.free ? deal.kept["kind"].Text() : "BG");
  if (!reels.empty()) deal.output.Set("wild_reels", reels).Set("win_bonuses", won);
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  const Json won = deal.output["win_bonuses"], prizes = deal.output["topprizes"];
  Cents money = 0;
  int times = 0, triggered = 0;
  for (size_t reel = 0; reel < won.Size(); ++reel) {
    std::string kind = won[reel].Text(), prize = prizes[reel].Text();
    if (kind == "credits") money += ReadCents(prizes[reel]);
    // Multipliers add up before they are used: x2 and x3 make 5, not 6.
    if (kind == "mult") times += std::stoi(prize.substr(1));
    if (kind == "fg") {
      triggered = std::stoi(prize.substr(prize.find('_') + 1));
      // Only a paid spin chooses the kind. Free spins won during free spins go on with the kind
      // already kept.
      if (!deal.free) deal.kept.Set("kind", prize.substr(0, prize.find('_')));
    }
  }
  // Without a multiplier times is 0, and the 1 leaves the wins as they are.
  for (auto& line : spin.lines) line.win *= std::max(1, times);
  // Written after the lines are multiplied but before the credits go into bonusWin.
  deal.output.Set("spin_line_win", MoneyText(spin.Win()));
  spin.bonusWin += money * std::max(1, times);
  spin.freeSpins = triggered;
  if (deal.free || triggered) deal.output.Set("fg_type", deal.kept["kind"].Text() + "_");
  deal.output.Set("fs_triggered", triggered).Set("retrigger_fs", deal.free ? triggered : 0);
  if (!deal.free) return;
  Cents sum = deal.kept["runningTotal"].Int() + spin.Win();
  deal.kept.Set("runningTotal", sum);
  deal.output.Set("fspin_win", MoneyText(sum)).Set("cumul_win", MoneyText(spin.Win()));  // that of this spin alone
}

const bool dealt = Dealer::Add("varnoss", {.strips = Strips, .window = Open, .wins = Pay});

}  // namespace
}  // namespace standin
