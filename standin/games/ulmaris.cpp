// Ulmaris: jellyfish asleep on neighbouring reels bring free spins. Some wake and are wild; in free spins they stay.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Wake finds the sleepers in the window, wakes some of them and turns these into wilds before the
// lines are counted. It leaves both lists in deal.output, from which Pay works out the free spins
// and the wilds that stay, so Pay must come second. The cells that stay are handed on in
// deal.kept.
constexpr int lamp = 0, sleeper = 10, awake = 11, width = 5, need = 3;
using Cells = std::vector<int>;

bool Holds(const Cells& cells, int cell) { return std::ranges::count(cells, cell) > 0; }

// Those that stay turn with no reel; what falls asleep below one wakes at once.
void Wake(Deal& deal) {
  Cells& window = deal.spin.window;
  Cells kept = NumbersOf(deal.kept["lamps"]), asleep, woken;
  deal.output = Json::Object({{"game_mode", deal.free ? "FG0" : "BG"},
                              {"spin_type", int(deal.free)},
                              {"window_aft_inners_replacement", window}});
  for (int cell = 0; cell < int(window.size()); ++cell) {
    bool isKept = deal.free && Holds(kept, cell);
    if (window[size_t(cell)] == sleeper) {
      asleep.push_back(cell);
      // On a kept cell no dice are thrown, the sleeper wakes for certain.
      if (isKept || deal.dice.Next(100) < deal.data["wake"][deal.free ? "FG" : "BG"].Int()) woken.push_back(cell);
    }
    if (isKept || Holds(woken, cell)) window[size_t(cell)] = lamp;
  }
  Cells last = window;
  // The answer shows the woken as 11, while the window that is counted holds 0, the wild.
  for (int cell : woken) last[size_t(cell)] = awake;
  deal.output.Set("scatters", asleep).Set("wildscatters", woken).Set("final_window", last);
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cells asleep = NumbersOf(deal.output["scatters"]), woken = NumbersOf(deal.output["wildscatters"]),
        kept = NumbersOf(deal.kept["lamps"]), active;
  int reels = 0;
  while (reels < width && std::ranges::any_of(asleep, [=](int cell) { return cell % width == reels; })) ++reels;
  // Reels count from the left without a gap: sleepers on reels 0, 1, 2 and 4 give three reels, and
  // the one on reel 4 is not active.
  if (reels >= need)
    for (int cell : asleep)
      if (cell % width < reels) active.push_back(cell);
  // In free spins whatever wakes stays; in a paid spin it must also be one of the active ones.
  for (int cell : woken)
    if ((deal.free || Holds(active, cell)) && !Holds(kept, cell)) kept.push_back(cell);
  std::ranges::sort(kept);
  deal.kept.Set("lamps", kept);
  spin.scatters.clear();
  // Three active sleepers bring 6 spins.
  spin.freeSpins = 2 * int(active.size());
  deal.output.Set("active_scatters", active.size())
      .Set("all_stickywilds", deal.free || !active.empty() ? kept : Cells())
      .Set("spin_line_win", MoneyText(spin.Win()));
  deal.output.Set("retrigger", deal.free && !active.empty()).Set("retrigger_num", deal.free ? spin.freeSpins : 0);
  if (!active.empty())
    deal.output.Set("special",
                    Json::List({Json::Object({{"symb", sleeper}, {"deg", active.size()}, {"pos", active}})}));
}

const bool dealt = Dealer::Add("ulmaris", {.window = Wake, .wins = Pay});

}  // namespace
}  // namespace standin
