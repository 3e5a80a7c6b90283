// Tavrinet: what is in the coins. Dynamite comes only where there is a jackpot to multiply, an upgrade only with the
// game of coins.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Turns the coins of a window into money on top of the lines. Fill settles what the coins hold,
// without paying; Open then pays the plain ones, PaySpecials the special ones and PlayGame the
// jackpot game. They share Coins::sum, which starts at the running total plus the lines and goes
// into the answer as cumul_win after each payment, so their order shows there. In the end the
// growth of the sum goes to bonusWin, and the sum itself is kept for the next free spin.
constexpr int coin = 11;
const std::vector<std::string> jackpots = {"Mini", "Minor", "Major", "Royal"};

bool IsJackpot(const std::string& text) { return std::ranges::find(jackpots, text) != jackpots.end(); }

struct Coins {
  Deal& deal;
  Cents sum;  // of the series by now
  std::vector<std::string> texts = std::vector<std::string>(15);
  Json low = Json::List(), special = Json::List();
  int times = 1;

  // A number is in hundredths of the bet: "250" at a bet of 40 gives 100. Names of special coins
  // must not come here, as std::stoll throws on text without a leading number.
  Cents Worth(const std::string& text) const {
    return IsJackpot(text) ? JackpotPays(deal, text) : std::stoll(text) * deal.bet / 100;
  }
  void Pay(Json& to, int cell, const std::string& value, Cents win) {
    sum += win;  // a boost pays nothing itself: it raises what others have won
    to.Add(Json::Object({{"pos", cell},
                         {"original_value", value},
                         {"win", MoneyText(value.starts_with("Boost") ? 0 : win)},
                         {"windowmisc", texts},
                         {"cumul_win", MoneyText(sum)}}));
  }
};

// Two of the winner are shuffled among the rest and its third is added after the shuffle, so that
// it comes last. Another jackpot comes at most twice, since Next(3) ends at 2, and is never
// complete.
Json Order(Deal& deal, const std::string& won, int boost) {
  std::vector<std::string> things = {won, won};
  for (const std::string& other : jackpots)
    if (other != won)
      for (int i = deal.dice.Next(3); i > 0; --i) things.push_back(other);
  if (boost) things.push_back("Boost");
  for (size_t i = things.size(); i > 1; --i) std::swap(things[i - 1], things[size_t(deal.dice.Next(int(i)))]);
  things.push_back(won);
  Json order = Json::List();
  for (const std::string& one : things)
    order.Add(Json::Object({{"type", one}, {"value", one == "Boost" ? std::to_string(boost) : ""}}));
  return order;
}

// What the coins of a window hold: most of them money or a jackpot, some something special.
struct Contents {
  std::vector<int> plain;              // cells
  std::map<int, std::string> special;  // by cell
  bool isGame = false, isUpgraded = false, isFree = false;
};

Contents Fill(const Deal& deal, std::vector<std::string>& texts) {
  Contents drawn{CellsOf(deal.spin.window, coin)};
  std::vector<int>& plain = drawn.plain;
  auto comes = [&](const char* name) { return deal.dice.Next(int(deal.data["specials"][name].Int())) == 0; };
  // The cell leaves plain, so it gets no value of its own and can't be taken twice. Plain must not
  // be empty here.
  auto take = [&](const std::string& name) {
    size_t at = size_t(deal.dice.Next(int(plain.size())));
    drawn.special[plain[at]] = name;
    plain.erase(plain.begin() + long(at));
  };
  drawn.isGame = !plain.empty() && comes("Jackpot");
  drawn.isFree = !drawn.isGame && !plain.empty() && comes("FreeGame");
  if (drawn.isGame) take("Jackpot");
  drawn.isUpgraded = drawn.isGame && !plain.empty() && deal.dice.Next(2) == 0;
  if (drawn.isUpgraded) take("Upgrade");
  if (drawn.isFree) take("FreeGame");
  for (int cell : plain) texts[size_t(cell)] = DrawName(deal.dice, deal.data["coins"]);
  // The boost takes the place of a money coin beside the jackpot. The value drawn for that coin is
  // lost: its cell leaves plain and its text is overwritten below. If plain holds nothing but
  // jackpots, no boost comes.
  if (std::ranges::any_of(texts, IsJackpot) && plain.size() > 1 && comes("Boost")) {
    auto money = std::ranges::find_if(plain, [&](int cell) { return !IsJackpot(texts[size_t(cell)]); });
    if (money != plain.end()) {
      drawn.special[*money] = "Boost" + std::to_string(1 + deal.dice.Next(3));
      plain.erase(money);
    }
  }
  for (const auto& [cell, name] : drawn.special) texts[size_t(cell)] = name;
  return drawn;
}

void PaySpecials(Coins& coins, const Contents& drawn) {
  for (const char* kind : {"Boost", "Upgrade", "Jackpot", "FreeGame"})
    for (const auto& [cell, name] : drawn.special) {
      if (!name.starts_with(kind)) continue;
      Cents more = 0;
      // Comes on top of what Open has paid for the same jackpots: with Boost2 a Minor worth 200
      // brings 400 more, 600 in all. The factor is the last character of the name, so it must stay
      // a single digit.
      if (kind == std::string_view("Boost"))
        for (int other : drawn.plain)
          if (const std::string& text = coins.texts[size_t(other)]; IsJackpot(text))
            more += coins.Worth(text) * (name.back() - '0');
      coins.Pay(coins.special, cell, name, more);
    }
}

void PlayGame(Deal& deal, Coins& coins, bool isUpgraded) {
  std::string won = DrawName(deal.dice, deal.data["picks"]);
  if (isUpgraded && won == "Mini") won = "Minor";
  int boost = deal.dice.Next(4) == 0 ? 1 + deal.dice.Next(2) : 0;
  Cents win = coins.Worth(won) * (1 + boost);
  coins.sum += win;
  deal.output.Set("jp_Game", Json::Object({{"win", MoneyText(win)},
                                           {"win_symbol", won},
                                           {"order", Order(deal, won, boost)},
                                           {"cumul_win", MoneyText(coins.sum)}}));
}

void Open(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.Win(), before = deal.free ? Cents(deal.kept["runningTotal"].Int()) : 0;
  Coins coins{deal, before + lines};
  const Contents drawn = Fill(deal, coins.texts);
  for (int cell : drawn.plain)
    coins.Pay(coins.low, cell, coins.texts[size_t(cell)], coins.Worth(coins.texts[size_t(cell)]));
  PaySpecials(coins, drawn);
  if (drawn.isGame) PlayGame(deal, coins, drawn.isUpgraded);
  if (drawn.isFree) {
    spin.freeSpins = 10;
    deal.output.Set("retriggerFG", 10);
  }
  if (coins.low.Size()) deal.output.Set("low_prize_pay", std::move(coins.low));
  if (coins.special.Size()) deal.output.Set("special_prize_pay", std::move(coins.special));
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("base_reels", 0)
      .Set("fs_reels", 0)
      .Set(deal.free ? "fs_spin_line_win" : "base_spin_line_win", MoneyText(lines));
  spin.scatters.clear();
  // What coins and game have added, no more: 300 from before, 50 on lines and a sum of 450 leave
  // 100.
  spin.bonusWin += coins.sum - before - lines;
  deal.kept.Set("runningTotal", coins.sum);
}

const bool dealt = Dealer::Add("tavrinet", {.wins = Open});

}  // namespace
}  // namespace standin
