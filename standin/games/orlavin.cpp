// Orlavin: lines vanish, and from the fourth win in a row on the chest holds a multiplier or free spins.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int reels = 5, rows = 3, blank = 10;
constexpr size_t opensAt = 4;

// What a window pays; each of its lines multiplied by `by` in the end.
struct Round {
  LineSlot::Spin spin;
  std::set<int> gone;
  Cents Win() const { return spin.Win(); }
  Json Lines(Cents by) const {
    Json all = Json::List();
    for (const auto& win : spin.lines)
      all.Add(Json::Object({{"symb", win.symbol},
                            {"line", win.line},
                            {"deg", win.cells},
                            {"win", MoneyText(win.win * by)},
                            {"win_before_mult", MoneyText(win.win)}}));
    return all;
  }
  Json Blanks() const {
    Json window = Json(spin.window);
    for (int cell : gone) window.Items()[size_t(cell)] = blank;
    return window;
  }
};

Round Count(std::vector<int> window, Cents bet) {
  Round round;
  round.spin.window = std::move(window);
  LineSlot::Of("orlavin").Count(round.spin, bet);
  for (const auto& line : round.spin.lines) round.gone.insert(line.places.begin(), line.places.end());
  return round;
}

std::vector<int> Fall(engine::Random& dice, const Round& round, bool free) {
  std::vector<int> after = LineSlot::Of("orlavin").Draw(dice, free).window;
  for (int reel = 0; reel < reels; ++reel)
    for (int row = rows - 1, floor = rows - 1; row >= 0; --row)
      if (int cell = reel + row * reels; !round.gone.contains(cell))
        after[size_t(reel + floor-- * reels)] = round.spin.window[size_t(cell)];
  return after;
}

long long Held(const Json& table, size_t wins) {
  return wins < opensAt ? 0 : table[std::min(wins - opensAt, table.Size() - 1)].Int();
}

void Window(Deal& deal) {
  std::vector<Round> rounds = {Count(deal.spin.window, deal.bet)};
  while (!rounds.back().gone.empty() && rounds.size() < 20)
    rounds.push_back(Count(Fall(deal.dice, rounds.back(), deal.free), deal.bet));
  size_t wins = rounds.size() - 1;
  const Json& chest = deal.data["chest"];
  bool multiplies = deal.dice.Next(100) < chest["share"].Int();
  Cents kept = std::max(1ll, deal.kept["mult"].Int(1)),
        by = !deal.free && multiplies ? std::max(1ll, Held(chest["mult"], wins)) : 1;

  Json list = Json::List();
  Cents sum = 0;
  for (size_t i = 0; i < rounds.size(); ++i) {
    const Round& round = rounds[i];
    Cents times = deal.free ? kept : by, win = round.Win() * times;
    sum += win;
    if (i == 0) {
      deal.output.Set("window", round.spin.window)
          .Set("window_w_blanks", round.Blanks())
          .Set("line_wins", round.Lines(times))
          .Set("spin_line_win", MoneyText(win))
          .Set("persistent_mult", deal.free ? kept : 0);
    } else {
      Json one = Json::Object({{"window", round.spin.window},
                               {"line_wins", round.Lines(times)},
                               {"cumul_win", MoneyText(sum)},
                               {"round_win", MoneyText(win)}});
      one.Set("persistent_mult", deal.free ? kept : 0)
          .Set("current_chest_mult", multiplies ? Held(chest["mult"], i) : 0)
          .Set("current_chest_FG", multiplies ? 0 : Held(chest["spins"], i));
      if (!round.gone.empty()) one.Set("window_w_blanks", round.Blanks());
      list.Add(std::move(one));
    }
    if (deal.free && !round.gone.empty()) ++kept;
  }
  if (deal.free) deal.kept.Set("mult", kept);
  else if (long long spins = multiplies ? 0 : Held(chest["spins"], wins))
    deal.output.Set("special", Json::Object({{"fs_win", spins}}));
  deal.output.Set("cascades_rounds", std::move(list))
      .Set("chest_prize", multiplies ? "Mult" : "FG")
      .Set("game_mode", deal.free ? "FG" : "BG")
      .Set("spin_win", MoneyText(sum));
  deal.spin.window.assign(size_t(reels * rows), blank);  // it has been counted
  deal.spin.bonusWin = sum;
}

void Wins(Deal& deal) { deal.spin.freeSpins = int(deal.output["special"]["fs_win"].Int()); }

const bool dealt = Dealer::Add("orlavin", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
