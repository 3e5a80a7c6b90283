// Gorvessa: a moon that carries a line on brings a flask of free spins, in which crystal balls pay what the line has
// won.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int reels = 5, ball = 9, moon = 10;

// The flask that is drunk in this spin, which takes one out of it. Those before it are empty from now on.
Cents Drink(Json& flasks) {
  for (Json& flask : flasks.Items()) {
    long long left = flask["fspins_left"].Int();
    flask.Set("fspins_left", left > 0 ? left - 1 : -1);
    if (left > 0) return ReadCents(flask["activator_pay"]);
  }
  return 0;
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Json& flasks = deal.kept.At("flasks");
  if (flasks.IsNull()) flasks = Json::List();
  auto balls = std::ranges::count(spin.window, ball);
  if (deal.free) {
    Cents pay = Drink(flasks);
    spin.bonusWin = pay * balls;
    deal.output.Set("this_spin_activator_bonus_pay", MoneyText(pay))
        .Set("ACTIVATOR_bonus_payouts", MoneyNumber(spin.bonusWin));
  } else {
    Json row = Json::List();
    for (int reel = 0; reel < reels && int(row.Size()) == reel; ++reel)
      for (int cell = reel; cell < int(spin.window.size()) && int(row.Size()) == reel; cell += reels)
        if (spin.window[size_t(cell)] == ball) row.Add(cell);
    if (row.Size() > 1) {
      spin.bonusWin = LineSlot::Of("gorvessa").PayApart(ball, row.Size(), deal.bet);
      deal.output.Set("pos_ACTIVATORs_for_regular_payout", row)
          .Set("ACTIVATOR_regular_payouts", MoneyNumber(spin.bonusWin));
    }
  }
  Json lines = Json::List();
  for (const auto& line : spin.lines) {
    if (line.cells < 4 || spin.window[size_t(line.places[3])] != moon) continue;
    lines.Add(line.line);
    flasks.Add(Json::Object({{"activator_pay", MoneyNumber(line.win)}, {"fspins_left", deal.data["flask"]}}));
    spin.freeSpins += int(deal.data["flask"].Int());
  }
  if (lines.Size() > 0) deal.output.Set("SCATTER_win_lines_nums", lines);
  deal.output.Set("game_mode", deal.free ? "FG" : "BG").Set("ACTIVATOR_count", balls).Set("fs_queue", flasks);
}

const bool dealt = Dealer::Add("gorvessa", {.wins = Wins});

}  // namespace
}  // namespace standin
