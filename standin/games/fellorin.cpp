// Fellorin: acorns turn two wheels, one for a number and one that says of what. In two kinds of free spins acorns hold
// money or multipliers instead.
#include <array>

#include "standin/Dealer.h"

namespace standin {
namespace {

// Window settles the acorns and Wins applies what they gave. In the base game and FG0 three or
// more turn the wheels, and the number and type go to deal.output, from which Wins reads them. In
// FG1 each acorn holds money, added to the win at once, and in FG2 a number, which Wins adds up to
// multiply the lines. The kind of free spins stays in deal.kept.
constexpr int acorn = 10;
// The place in this list is the level, and AddWilds moves a cell one place along.
constexpr std::array wilds = {0, 11, 12, 13, 14};
// Wins compares places in this list with 0, 1 and 3, so the order matters.
const std::vector<std::string> outcomes = {"Credits", "Mult", "Wilds", "FG0", "FG1", "FG2"};

int LevelOf(int symbol) {  // -1: none
  auto found = std::ranges::find(wilds, symbol);
  return found == wilds.end() ? -1 : int(found - wilds.begin());
}

std::string Kind(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() : "BG"; }

void AddWilds(Deal& deal, int count) {
  std::vector<int>& window = deal.spin.window;
  std::vector<int> places;
  while (count-- > 0) {
    int cell = deal.dice.Next(int(window.size()));
    // Acorns and wilds of the last level can't rise, so another cell is drawn; this needs at least
    // one that can.
    while (window[size_t(cell)] == acorn || LevelOf(window[size_t(cell)]) == 4)
      cell = deal.dice.Next(int(window.size()));
    // A cell may be drawn twice: a plain symbol becomes 0, then 11, and is listed twice in places.
    window[size_t(cell)] = wilds[size_t(LevelOf(window[size_t(cell)]) + 1)];
    places.push_back(cell);
  }
  deal.output.Set("duo_wheel_wilds_seq_poses", places);
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::string kind = Kind(deal);
  // BG is 0, FG0 is 1, FG1 is 2 and FG2 is 3.
  int type = kind == "BG" ? 0 : kind[2] - '0' + 1, acorns = int(std::ranges::count(window, acorn));
  deal.output.Set("game_Mode", kind)
      .Set("spin_type", type)
      .Set("window_bef_feats", window)
      .Set("is_duo_wheels", false)
      .Set("is_super_duo_wheels", false);
  std::vector<std::string> texts(window.size());
  if (type > 1) {
    for (size_t cell = 0; cell < window.size(); ++cell) {
      if (window[cell] != acorn) continue;
      std::string held = DrawName(deal.dice, deal.data["acorns"][kind]);
      Cents pays = type == 2 ? ReadCents(Json(held)) * deal.bet / 100 : 0;
      texts[cell] = type == 2 ? MoneyText(pays) : held;
      deal.spin.bonusWin += pays;
    }
  } else if (acorns >= 3) {
    bool isSuper = acorns > 3;
    std::string what = DrawName(deal.dice, deal.data["outcomes"][deal.free ? "FG0" : "BG"]);
    // The three kinds of free spins share one table of numbers.
    const Json& numbers = deal.data["numbers"][isSuper ? "super" : "usual"][what.starts_with("FG") ? "Spins" : what];
    int number = DrawNumber(deal.dice, numbers);
    deal.output.Set(isSuper ? "is_super_duo_wheels" : "is_duo_wheels", true)
        .Set("duo_wheels_value", number)
        .Set("duo_wheels_type", std::ranges::find(outcomes, what) - outcomes.begin());
    if (what == "Wilds") AddWilds(deal, number);
  }
  deal.output.Set("windowmisc", texts);
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  bool hasWheels = deal.output["duo_wheels_value"].Int() > 0;
  int number = int(deal.output["duo_wheels_value"].Int()),
      what = hasWheels ? int(deal.output["duo_wheels_type"].Int()) : -1;
  if (what == 1 && spin.lines.empty()) {
    what = 0;
    deal.output.Set("duo_wheels_type", 0);
  }  // there is nothing to multiply
  int held = 0;
  if (deal.output["spin_type"].Int() == 3)
    for (const Json& text : deal.output["windowmisc"].Items()) held += int(text.Int());
  Cents lines = 0;
  for (auto& line : spin.lines) {
    int times = 0;
    for (int place : line.places)
      if (int level = LevelOf(spin.window[size_t(place)]); level > 0) times += level + 1;
    // A line of 20 with wilds of levels 1 and 2 has times 2 + 3 = 5, and a wheel of 3 makes it
    // 300. Wilds of level 0 add nothing, and the lower bound of 1 keeps a line without higher ones
    // from falling to zero.
    lines += line.win *= std::max(1, times) * (what == 1 ? number : 1) * std::max(1, held);
  }
  if (what == 0) spin.bonusWin += number * deal.bet;
  deal.output.Set("duo_wheel_wins", MoneyText(what == 0 ? number * deal.bet : 0));
  if (what >= 3) {
    spin.freeSpins = number;
    if (!deal.free) deal.kept.Set("kind", outcomes[size_t(what)]);
    deal.output.Set("duo_wheel_fg_type", outcomes[size_t(what)])
        .Set(deal.free ? "duo_wheel_fs_retriggered" : "duo_wheel_fs_triggered", number);
  }
  deal.output.Set("spin_line_win", MoneyText(lines)).Set("current_win", MoneyText(spin.Win()));
}

const bool dealt = Dealer::Add(
    "fellorin", {.strips = [](const Deal& deal) { return Kind(deal) + "_Reels"; }, .window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
