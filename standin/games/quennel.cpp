// Quennel: a prize behind each door, opened by the raccoon on its reel. Some of them slip into the window at the last
// moment.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Puts a prize behind the door of each reel and pays those whose reel has a raccoon. Place draws
// the prizes into the output and may show a window that still has to slip; the spin's own window
// stays as it is and is the final one. Pay reads the prizes back from the output and looks for
// raccoons in the final window, so Place must come first. The running total in the kept data links
// the spins of a free game.
constexpr int width = 5, rows = 3, raccoon = 10, lowest = 9;

// The order of the tests matters: a plain number is what remains, and std::stoi would throw on a
// jackpot's name. "FS8" becomes 8 free spins, while a jackpot is given by its index in the list.
Json Prize(const std::string& drawn, const Json& jackpots) {
  auto make = [](const char* type, int value) { return Json::Object({{"type", type}, {"value", value}}); };
  if (drawn.empty()) return make("None", 0);
  if (drawn == "COINS") return make("JP_Game", 1);
  if (drawn.starts_with("FS")) return make("Free Spins", std::stoi(drawn.substr(2)));
  for (size_t number = 0; number < jackpots.Size(); ++number)
    if (jackpots[number].Text() == drawn) return make("Jackpot", int(number));
  return make("Credit", std::stoi(drawn));
}

int RowOf(const std::vector<int>& window, int reel) {  // of the first raccoon on it, or -1
  for (int row = 0; row < rows; ++row)
    if (window[size_t(row * width + reel)] == raccoon) return row;
  return -1;
}

void Place(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  Json prizes = Json::List();
  bool hasBonus = false;  // one is enough for a spin
  for (int reel = 0; reel < width; ++reel) {
    std::string drawn = DrawName(deal.dice, deal.data["doors"]);
    bool isBonus = drawn == "COINS" || drawn.starts_with("FS");
    // A second bonus becomes a credit of 100, which is one bet. The exchange runs just for a
    // bonus, so other prizes don't set the flag.
    if (isBonus && std::exchange(hasBonus, true)) drawn = "100";
    prizes.Add(Prize(drawn, deal.data["jackpotsByNumber"]));
  }
  // A raccoon at the edge may have come from outside: then the reel lands a row or two beside it.
  std::vector<int> before = window;
  Json nudges = Json::List();
  for (int reel = 0; reel < width; ++reel) {
    int row = RowOf(window, reel);
    // A raccoon in the middle row never slips, nor does one in front of an empty door.
    bool slips = row >= 0 && row != 1 && prizes[size_t(reel)]["type"].Text() != "None" &&
                 deal.dice.Chance(deal.data["slips"]["chance"].Double());
    // A reel without a raccoon may shake too, but its moves stay zero and nothing comes.
    bool bluffs = row < 0 && deal.dice.Chance(deal.data["slips"]["bluff"].Double());
    if (!slips && !bluffs) continue;
    std::vector<int> moves(width);
    Json shaking = Json::List();
    shaking.Add(reel);
    if (slips) {
      int by = 1 + deal.dice.Next(2);
      for (int at = 0; at < rows; ++at) {
        // With the raccoon in row 0 and a slip of 1, the rows show what ends in rows 1 and 2, then
        // a new symbol. In row 2 it goes the other way.
        int from = row == 0 ? at + by : at - by;
        before[size_t(at * width + reel)] =
            from >= 0 && from < rows ? window[size_t(from * width + reel)] : deal.dice.Next(1, lowest + 1);
      }
      moves[size_t(reel)] = row == 0 ? -by : by;
    }
    nudges.Add(Json::Object({{"ramble_reels", std::move(shaking)}, {"nudges_by_reels", moves}}));
  }
  // The shown window comes first and the counted one is the final window; for reels that don't
  // slip they are alike.
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("window", before)
      .Set("final_window", window)
      .Set("prizes", std::move(prizes));
  if (nudges.Size()) deal.output.Set("nudges", std::move(nudges));
}

// Three of the jackpot that is won, and at most two of each other. The last one isn't in the list.
Json Order(engine::Random& dice, const std::string& won) {
  std::vector<std::string> coins = {won, won};
  // Compared as text, since won is a std::string. With two at most of the others, the jackpot that
  // is won is the one that can reach three.
  for (const char* other : {"Mini", "Minor", "Major", "Royal"})
    for (int i = dice.Next(3); i > 0 && other != won; --i) coins.push_back(other);
  // Shuffles from the end, swapping each place with one at or before it.
  for (size_t i = coins.size(); i > 1; --i) std::swap(coins[i - 1], coins[size_t(dice.Next(int(i)))]);
  return coins;
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // A free spin goes on from the total so far; any other spin starts at zero.
  Cents lines = spin.Win(), before = deal.free ? Cents(deal.kept["runningTotal"].Int()) : 0, sum = before + lines;
  const Json& jackpots = deal.data["jackpotsByNumber"];
  Json paid = Json::List(), bonus, coins;
  for (int reel = 0; reel < width; ++reel) {
    int row = RowOf(spin.window, reel);
    const Json prize = deal.output["prizes"][size_t(reel)];
    std::string type = prize["type"].Text();
    // The prize counts only if its reel has a raccoon in the final window.
    if (row < 0 || type == "None") continue;
    Json one = Json::Object({{"reel", reel}, {"pos", row * width + reel}, {"prize", prize}});
    if (type == "Credit" || type == "Jackpot") {
      Cents win = type == "Credit" ? prize["value"].Int() * deal.bet / 100
                                   : JackpotPays(deal, jackpots[size_t(prize["value"].Int())].Text());
      sum += win;
      paid.Add(one.Set("win", MoneyText(win)).Set("cumul_win", MoneyText(sum)));
      continue;
    }
    if (type == "Free Spins") spin.freeSpins = int(prize["value"].Int());
    else coins = Json::Object({{"win_symb", DrawName(deal.dice, deal.data["coins"])}});
    bonus = one.Set("freespins_triggered", spin.freeSpins).Set("win", "0.00");
  }
  // Paid after the loop, so that its running total includes the credits of later reels.
  if (!coins.IsNull()) {
    Cents win = JackpotPays(deal, coins["win_symb"].Text());
    sum += win;
    coins.Set("win", MoneyText(win))
        .Set("order", Order(deal.dice, coins["win_symb"].Text()))
        .Set("cumul_win", MoneyText(sum));
    deal.output.Set("JP_Game", coins);
  }
  if (paid.Size()) deal.output.Set("activator_immediate_pay", std::move(paid));
  if (!bonus.IsNull()) deal.output.Set("activator_bonus_triggered", bonus.Set("cumul_win", MoneyText(sum)));
  deal.output.Set(deal.free ? "fs_spin_line_win" : "base_spin_line_win", MoneyText(lines));
  // Takes out what was there before and the lines. From 500 with lines of 40 and a credit of 200,
  // sum is 740 and 200 is added.
  spin.bonusWin += sum - before - lines;
  // Also set outside free games, so the first free spin continues from the spin that triggered it.
  deal.kept.Set("runningTotal", sum);
}

const bool dealt = Dealer::Add("quennel", {.window = Place, .wins = Pay});

}  // namespace
}  // namespace standin
