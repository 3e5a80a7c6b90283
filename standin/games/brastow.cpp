// Brastow and Estravoy: wilds spread before the lines are counted, and a wheel draws the free spins.
#include "engine/data/Assets.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int wild = 0, scatter = 9, width = 5;

Json Own(const std::string& file, const char* key) { return engine::ReadDataFile(file).value_or(Json())[key]; }

// They fill their reel; from the middle row, and from everywhere during free spins, those beside it too.
void Spread(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<int> after = window;
  for (int from = 0; from < int(window.size()); ++from) {
    if (window[size_t(from)] != wild) continue;
    bool far = deal.free || from / width == 1;
    for (int to = 0; to < int(window.size()); ++to)
      if (std::abs(to % width - from % width) <= far && window[size_t(to)] != wild && window[size_t(to)] != scatter)
        after[size_t(to)] = far ? 11 : 12;
  }
  const char* mode = deal.free ? "FG" : "BG";
  deal.output =
      Json::Object({{"game_mode", mode}, {"reel_set", mode}, {"window", window}, {"window_after_exp", after}});
  window = std::move(after);
}

// Three scatters turn it, during free spins two. Its largest numbers come up more seldom than they look.
void TurnWheel(Deal& deal) {
  auto& spin = deal.spin;
  Cents lines = spin.LineSum();
  deal.output.Set("spin_line_win", MoneyText(lines));
  std::vector<int> cells = CellsOf(spin.window, scatter);
  spin.freeSpins = 0;
  if (cells.size() < (deal.free ? 2u : 3u)) return;
  static const Json wheel = Own("games/brastow/game.json", "wheel");
  const Json& sectors = wheel[deal.free ? "free" : "base"];
  int stop;
  do {
    stop = deal.dice.Next(int(sectors.Size()));
    spin.freeSpins = int(sectors[stop].Int());
  } while (spin.freeSpins >= (deal.free ? 10 : 25) && deal.dice.Next(8) > 0);
  deal.output.Set("special", Json::Object({{"symb", scatter},
                                           {"deg", cells.size()},
                                           {"pos", cells},
                                           {"scatter_win", spin.scatterWin * 100 / deal.bet},
                                           {"fs_win", spin.freeSpins},
                                           {"wheel_stop", stop}}));
}

// ---- Estravoy: the bonus can be bought, and some wilds carry a multiplier

void Dive(Deal& deal) {
  auto& window = deal.spin.window;
  if (deal.input.Int() == 2 && !deal.free)
    for (int reel : {0, 2, 4}) window[size_t(reel + width * deal.dice.Next(3))] = scatter;
  Json texts = Json::List();
  for (int symbol : window)
    texts.Add(symbol == wild && deal.dice.Next(3) == 0 ? std::to_string(deal.dice.Next(2, 4)) : "");
  Spread(deal);
  deal.output.Set("windowmisc", std::move(texts));
}

void Multiply(Deal& deal) {
  static const Json rows = Own("slots/lines.json", "reef50");
  for (auto& line : deal.spin.lines) {
    int times = 0;
    for (int reel = 0; reel < line.cells; ++reel) {
      int row = int(std::string_view("TMB").find(rows[line.line - 1].Text()[size_t(reel)]));
      times += int(deal.output["windowmisc"][row * width + reel].Int());
    }
    line.win *= std::max(1, times);
  }
  TurnWheel(deal);
  if (deal.output.Has("special")) deal.output.At("special").Set("scatter_win", MoneyText(deal.spin.scatterWin));
  deal.output.Set("base_bet", MoneyNumber(deal.bet));
}

const bool dealt = Dealer::Add("brastow", {.window = Spread, .wins = TurnWheel}) &&
                   Dealer::Add("estravoy", {.window = Dive, .wins = Multiply});

}  // namespace
}  // namespace standin
