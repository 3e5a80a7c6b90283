// Eskavel: the first reel full of llamas (1) makes the others respin. What lands covered (16) helps them, and in the
// end their lines pay.
#include <array>

#include "standin/Dealer.h"

namespace standin {
namespace {

// A first reel full of symbol 1 makes Wins hand the window to Sit, which plays respins on its own
// copy until none are left or every cell is a llama. In each respin the cells without a llama are
// drawn again, Act carries out the sign of each covered cell, and all llamas take the current
// level. The result is worked out anew each time from lines, prizes and multiplier, so the last
// one is the pay.
constexpr int width = 6, cells = 24, covered = 16, lowest = 2, highest = 9;
// Ordered by level: an upgrade moves one place along, 1 to 13 to 14 to 15, and stops at the last.
constexpr std::array llamas = {1, 13, 14, 15};
using Window = std::vector<int>;

bool IsLlama(int symbol) { return std::ranges::find(llamas, symbol) != llamas.end(); }

struct Sitting {  // what has been collected
  Window window;
  int left, level = 0, times = 1;
  Cents prizes = 0;
};

void Act(Sitting& now, int cell, const std::string& sign, Cents bet) {
  size_t bar = sign.find('|');
  std::string kind = sign.substr(0, bar);
  int value = bar == sign.npos ? 0 : std::stoi(sign.substr(bar + 1));
  if (kind == "Retrigger") now.left += value;
  if (kind == "Prize") now.prizes += value * bet / 100;
  // Adds to a start of 1, so two signs of 2 give 5.
  if (kind == "Multiplier") now.times += value;
  if (kind == "Upgrade") now.level = std::min(now.level + 1, int(llamas.size()) - 1);
  // The eight neighbours in a window six wide. The first reel is left out, which also stops a step
  // off the right edge: 11 + 1 is 12, the first cell of the next row. A covered neighbour waits
  // for its own turn to become a llama.
  for (int by : {-7, -1, 5, -6, 6, -5, 1, 7})
    if (int at = cell + by;
        kind == "Expand" && at >= 0 && at < cells && at % width > 0 && now.window[size_t(at)] != covered)
      now.window[size_t(at)] = llamas[0];
  now.window[size_t(cell)] = llamas[0];
}

// Three respins, and what hourglasses add.
Cents Sit(Deal& deal, int spins, Json& respins) {
  const Json& rules = deal.data["respins"];
  double chance = rules["chance"].Double(), special = rules["special"].Double();
  Sitting now{deal.spin.window, spins};
  Cents total = 0;
  respins = Json::List();
  while (now.left > 0) {
    Json fresh = Json::List(), others = Json::List(), places = Json::List();
    std::vector<std::string> texts(cells);
    std::vector<int> specials;
    for (int reel = 1; reel < width; ++reel)
      for (int cell = reel; cell < cells; cell += width) {
        int& symbol = now.window[size_t(cell)];
        if (IsLlama(symbol)) continue;
        double drawn = deal.dice.NextDouble();
        // One draw, three bands: with 0.1 and 0.05, a draw of 0.12 is covered, and from 0.15 up
        // comes a symbol of 2 to 9.
        symbol = drawn < chance             ? llamas[size_t(now.level)]
                 : drawn < chance + special ? covered
                                            : deal.dice.Next(lowest, highest + 1);
        if (symbol == covered) {
          texts[size_t(cell)] = DrawName(deal.dice, deal.data["signs"]);
          specials.push_back(cell);
        }
        (IsLlama(symbol) || symbol == covered ? fresh : others).Add(cell);
      }
    for (int i = 0; i < 3; ++i) places.Add(deal.dice.Next(40));
    // Taken before the signs act; window_after_expand_upgrade has the state after them.
    Json one =
        Json::Object({{"window", now.window}, {"windowmisc", texts}, {"specials_pos_on_reel", std::move(places)}});
    --now.left;
    for (int cell : specials) Act(now, cell, texts[size_t(cell)], deal.bet);
    for (int& symbol : now.window)
      if (IsLlama(symbol)) symbol = llamas[size_t(now.level)];
    // A full window ends it even when signs have just added respins.
    if (std::ranges::all_of(now.window, IsLlama)) now.left = 0;
    LineSlot::Spin end;
    end.window = now.window;
    LineSlot::Of("eskavel").Count(end, deal.bet);
    Cents lines = end.LineSum();
    // Replaces the earlier total: lines of 100, prizes of 50 and times 3 make 450.
    total = (lines + now.prizes) * now.times;
    one.Set("new_prize_symbols", std::move(fresh))
        .Set("non_prize_symbols", std::move(others))
        .Set("respins_left", now.left);
    one.Set("window_after_expand_upgrade", now.window)
        .Set("mult", now.times)
        .Set("pic_a_level", now.level)
        .Set("respins_total_win_after_mult", MoneyText(total));
    one.Set("special_respins", Json::Object({{"line_wins", now.left > 0 ? Json::List() : end.Lines()},
                                             {"respins_line_win", MoneyText(lines)},
                                             {"respins_prize_win", MoneyText(now.prizes)},
                                             {"respins_total_win", MoneyText(lines + now.prizes)}}));
    respins.Add(std::move(one));
  }
  return total;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  deal.output.Set("game_mode", deal.free ? "FG" : "BG").Set("respins_left", 0);
  for (int cell = 0; cell < cells; cell += width)
    if (spin.window[size_t(cell)] != llamas[0]) return;
  spin.lines.clear();  // they count when all is over
  int spins = int(deal.data["respins"]["spins"].Int());
  Json respins;
  Cents total = 0;
  // Each try starts again from the dealt window and refills respins, so just the last one is
  // reported; after 50 tries a zero stands.
  for (int tries = 0; total == 0 && tries < 50; ++tries) total = Sit(deal, spins, respins);  // nobody sits for nothing
  deal.output.Set("respins_left", spins).Set("respins", std::move(respins));
  deal.output.Set("special_respins",
                  Json::Object({{"respins_triggered", spins}, {"respins_total_win", MoneyText(total)}}));
  spin.bonusWin += total;
}

const bool dealt = Dealer::Add("eskavel", {.wins = Wins});

}  // namespace
}  // namespace standin
