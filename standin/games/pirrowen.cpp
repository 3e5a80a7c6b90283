// Pirrowen: six dishes begin respins. A green monster that comes tastes all dishes, a red one the green monsters'
// share, too; each is worth what it has eaten. A bell orders one more respin.
#include "engine/base/Decimal.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

// Runs respins on a board of fifteen cells where dishes and monsters stay once they land. Pay
// seats the pies that landed and, if there are enough, calls Respin until no spins are left, then
// pays the worth of the seats. The table is the state they share: cells in it don't turn again,
// and Taste fills in the worth of monsters from the seats of lower kinds. The numbers of the kinds
// must therefore keep their order, dishes below green below red.
constexpr int pie = 10, jelly = 11, greenMonster = 12, redMonster = 13, bell = 14, blank = 15, cells = 15;

struct Seat {
  int who;
  Cents bets;  // in hundredths
};
using Table = std::map<int, Seat>;

// In one decimal: two would be an amount of money, which follows the bet.
Json Texts(const Table& table) {
  Json texts = Json::List();
  for (int cell = 0; cell < cells; ++cell) {
    auto seat = table.find(cell);
    texts.Add(seat == table.end() ? std::string() : engine::Decimal(double(seat->second.bets) / 100).Trimmed().Text());
  }
  return texts;
}

struct Feast {
  Deal& deal;
  // Its initialiser reads deal, so deal has to be declared before it.
  const Json& rules = deal.data["respins"];
  Table table = {};

  // Chances count to four decimals: 0.05 means 500 of 10,000 numbers.
  bool Luck(const char* chance) { return deal.dice.Next(10'000) < int(rules[chance].Double() * 10'000); }
  Cents Dish() { return ReadCents(Json(HoldAndWin::Of("pirrowen").Draw(deal.dice, deal.bet).name)); }

  Json Taste(int who) {
    Json all = Json::List();
    for (auto& [to, seat] : table) {
      // A monster that has eaten is skipped from then on, so dishes that come later add nothing to
      // it.
      if (seat.who != who || seat.bets > 0) continue;
      Json from = Json::List();
      for (const auto& [cell, other] : table)
        if (other.who < who) {
          from.Add(cell);
          // What is eaten keeps its own worth. Pies of 100 and 250 make a green monster 350 and
          // then a red one 700, so together they pay 1400.
          seat.bets += other.bets;
        }
      all.Add(Json::Object({{"from", std::move(from)}, {"to", to}}));
    }
    return all;
  }

  Json Respin(int& left) {
    Json turning = Json::List(), fresh = Json::List(), bells = Json::List(), held = Json::List(), window = Json::List();
    std::vector<int> symbols(cells, blank);
    for (int cell = 0; cell < cells; ++cell) {
      if (table.contains(cell)) continue;
      turning.Add(cell);
      // A bell isn't seated, so its cell turns again in the next respin.
      if (Luck("bell")) {
        bells.Add(cell);
        symbols[size_t(cell)] = bell;
      } else if (Luck("chance")) {
        int who = Luck("red") ? redMonster : Luck("green") ? greenMonster : deal.dice.Next(2) ? pie : jelly;
        // Monsters start at zero, which marks them as hungry for Taste.
        table[cell] = {who, who < greenMonster ? Dish() : 0};
        fresh.Add(cell);
      }
    }
    // With one spin left of two, one bell and nothing new, left is 1 + 1 = 2. A new seat starts
    // again from the full number.
    left = (fresh.Size() > 0 ? int(rules["spins"].Int()) : left - 1) + int(bells.Size());
    // Green goes first, since the red monsters also count what the green ones have just eaten.
    Json first = Taste(greenMonster), second = Taste(redMonster);
    for (const auto& [cell, seat] : table) {
      held.Add(cell);
      symbols[size_t(cell)] = seat.who;
    }
    // A full table ends the respins, even if bells have just added some.
    if (int(table.size()) == cells) left = 0;
    return Json::Object({{"non_prize_pos", std::move(turning)},
                         {"prize_pos", std::move(held)},
                         {"new_prize_pos", std::move(fresh)},
                         {"extra_spin_pos", std::move(bells)},
                         {"window", symbols},
                         {"windowmisc", Texts(table)},
                         {"respins_left", left},
                         {"win1_anim", std::move(first)},
                         {"win2_anim", std::move(second)}});
  }
};

void Pay(Deal& deal) {
  Feast feast{deal};
  std::vector<int> dishes;
  for (int cell = 0; cell < cells; ++cell)
    if (deal.spin.window[size_t(cell)] == pie) {
      dishes.push_back(cell);
      feast.table[cell] = {pie, feast.Dish()};
    }
  deal.output.Set("windowmisc", Texts(feast.table));
  Json special = Json::List();
  if (int left = int(feast.rules["spins"].Int()); int(dishes.size()) >= int(feast.rules["need"].Int())) {
    special.Add(Json::Object({{"symb", pie}, {"deg", dishes.size()}, {"respin_win", left}, {"pos", dishes}}));
    deal.output.Set("respins_left", left);
    Json respins = Json::List();
    while (left > 0) respins.Add(feast.Respin(left));
    Cents win = 0;
    // Rounded down seat by seat: 150 at a bet of 33 pays 49.
    for (const auto& [cell, seat] : feast.table) win += seat.bets * deal.bet / 100;
    deal.spin.bonusWin += win;
    deal.output.Set("respins", Json::Object({{"respin_total_win", MoneyText(win)}, {"respins", std::move(respins)}}));
  }
  deal.output.Set("special", std::move(special));
}

const bool dealt = Dealer::Add("pirrowen", {.wins = Pay});

}  // namespace
}  // namespace standin
