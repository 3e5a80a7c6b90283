// Ulvarest (and Mirravel): three lamps open small games on three reels, one for each kind of lamp.
#include "engine/data/Assets.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

// Window redraws the kinds of lamps, and Wins, once three or more are there, plays a run of small
// games for each kind that has fallen. One sum goes through it all: it starts with what the series
// has won plus this spin, Spin adds to it game by game, and it is kept for the next free spin.
// Wins replaces deal.output first, so other fields have to be set after that.
constexpr int firstLamp = 62, kinds = 5, need = 3, star = 23;
// From the cheapest to the dearest. Each lamp holds three of them that follow one another.
constexpr std::array treasures{20, 21, 22, 27, 24, 25, 26};

bool IsLamp(int symbol) { return symbol >= firstLamp && symbol < firstLamp + kinds; }

// Index 2 is the pay for three of a kind: 250 at a bet of 20 gives 50.
Cents PayOfThree(int treasure, Cents bet) {
  static const Json pays = engine::ReadDataFile("games/ulvarest/game.json").value_or(Json())["pays"];
  return ReadCents(pays[std::to_string(treasure)][2]) * bet / 100;
}

// A lamp's dearest treasure comes seldom. Stars stand for any treasure, and multiply.
Json Spin(Deal& deal, int kind, int number, Cents& sum) {
  // Half of the draws take the cheapest of the lamp's three, three in ten the next and two in ten
  // the dearest. The last kind, 4, reaches index 6, the end of the list.
  auto treasure = [&] {
    int drawn = deal.dice.Next(10);
    return treasures[size_t(kind + (drawn < 5 ? 0 : drawn < 8 ? 1 : 2))];
  };
  std::vector<int> window;
  std::vector<std::string> texts;
  bool wins = deal.dice.Next(100) < 42;
  int same = treasure();
  Cents multiplier = 1;
  for (int reel = 0; reel < 3; ++reel) {
    int symbol = wins ? same : treasure();
    std::string text;
    // The first reel may be a star only if a win was planned, and the third not after two stars.
    // So at least one treasure is left to tell what is paid.
    if (deal.dice.Next(9) == 0 && (reel > 0 || wins) && !(reel == 2 && std::ranges::count(window, star) == 2)) {
      int times = deal.dice.Next(2, 6);
      symbol = star;
      text = "x" + std::to_string(times);
      multiplier *= times;
    }
    window.push_back(symbol);
    texts.push_back(text);
  }
  std::set<int> shown(window.begin(), window.end());
  shown.erase(star);
  Json spin = Json::Object({{"window", window},
                            {"windowmisc", texts},
                            {"bonus_type", kind + 1},
                            {"game_mode", "BonusGame"},
                            {"bonus_left", number}});
  // The window decides, not the plan: a treasure followed by two stars wins as well. Stars of x2
  // and x3 pay it six times.
  if (shown.size() == 1) {
    Cents before = PayOfThree(*shown.begin(), deal.bet), win = before * multiplier;
    sum += win;
    spin.Set("line_win", Json::Object({{"symb", *shown.begin()},
                                       {"deg", 3},
                                       {"win_before_wild_mult", MoneyText(before)},
                                       {"wild_mult", multiplier},
                                       {"win", MoneyText(win)}}));
  }
  return spin.Set("cumul_win", MoneyText(sum));
}

// Any lamp may stand where the strips have one, a cheap one more often.
void Window(Deal& deal) {
  // The smaller of two draws favours low kinds: kind 0 comes 9 times in 25, kind 4 once.
  for (int& symbol : deal.spin.window)
    if (IsLamp(symbol)) symbol = firstLamp + std::min(deal.dice.Next(kinds), deal.dice.Next(kinds));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents before = deal.free ? ReadCents(deal.kept["won"]) : 0, sum = before + spin.Win();
  Json special = Json::List(), places = Json::List(), counts = Json::List(), games = Json::List();
  if (!spin.scatters.empty())
    special.Add(Json::Object({{"symb", 12},
                              {"deg", spin.scatters.size()},
                              {"win", MoneyText(spin.scatterWin)},
                              {"fs_win", spin.freeSpins},
                              {"pos", spin.scatters}}));
  deal.output = Json::Object({{"game_mode", deal.free ? "FG" : "BG"},
                              {"special", std::move(special)},
                              {"cumul_win", MoneyText(sum)},
                              {"freespins_retriggered", deal.free ? spin.freeSpins : 0}});
  int number = deal.free ? 0 : deal.dice.Next(5);
  deal.output.Set(deal.free ? "number_fg" : "number_bg", std::vector<int>(5, number));

  int lamps = int(std::ranges::count_if(spin.window, IsLamp));
  if (lamps >= need) {
    // Holds earlier wins too, so that the difference taken below is the small games alone.
    Cents lines = sum;
    for (int kind = 0; kind < kinds; ++kind) {
      std::vector<int> cells;
      Json spins = Json::List();
      int count = 0;
      for (size_t cell = 0; cell < spin.window.size(); ++cell)
        if (spin.window[cell] == firstLamp + kind) {
          cells.push_back(int(cell));
          count += deal.dice.Next(1, 4);
        }
      // The number passed on is what remains after this game, so the last one shows 0.
      for (int left = count; left > 0; --left) spins.Add(Spin(deal, kind, left - 1, sum));
      // Kinds without a lamp get empty entries, which keeps the place in the three lists equal to
      // the kind.
      places.Add(cells);
      counts.Add(count);
      games.Add(std::move(spins));
    }
    spin.bonusWin = sum - lines;
    deal.output.Set(
        "bonus", Json::Object({{"deg", lamps}, {"pos", std::move(places)}, {"bonus_type_count", std::move(counts)}}));
    deal.output.Set("bonus_spins", std::move(games)).Set("bonus_win", MoneyText(spin.bonusWin));
  }
  deal.kept.Set("won", MoneyText(sum));
}

const bool dealt = Dealer::Add("ulvarest", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
