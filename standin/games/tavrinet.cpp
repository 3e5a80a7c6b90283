// Tavrinet: what is in the coins. Dynamite comes only where there is a jackpot to multiply, an upgrade only with the
// game of coins.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int coin = 11;
const std::vector<std::string> jackpots = {"Mini", "Minor", "Major", "Royal"};

bool IsJackpot(const std::string& text) { return std::ranges::find(jackpots, text) != jackpots.end(); }

struct Coins {
  Deal& deal;
  Cents sum;  // of the series by now
  std::vector<std::string> texts = std::vector<std::string>(15);
  Json low = Json::List(), special = Json::List();
  int times = 1;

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

void Open(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.Win(), before = deal.free ? Cents(deal.kept["runningTotal"].Int()) : 0;
  std::vector<int> cells = CellsOf(spin.window, coin);
  Coins coins{deal, before + lines};
  const Json& rare = deal.data["specials"];
  auto comes = [&](const char* name) { return deal.dice.Next(int(rare[name].Int())) == 0; };
  std::map<int, std::string> specials;
  auto take = [&](const std::string& name) {
    if (cells.empty()) return;
    size_t at = size_t(deal.dice.Next(int(cells.size())));
    specials[cells[at]] = name;
    cells.erase(cells.begin() + long(at));
  };
  bool isGame = !cells.empty() && comes("Jackpot"), isFree = !isGame && !cells.empty() && comes("FreeGame"),
       isUpgraded = false;
  if (isGame) take("Jackpot");
  if (isGame && !cells.empty() && deal.dice.Next(2) == 0) {
    take("Upgrade");
    isUpgraded = true;
  }
  if (isFree) take("FreeGame");
  for (int cell : cells) coins.texts[size_t(cell)] = DrawName(deal.dice, deal.data["coins"]);
  bool hasJackpot = std::ranges::any_of(coins.texts, IsJackpot);
  if (hasJackpot && cells.size() > 1 && comes("Boost")) {
    auto plain = std::ranges::find_if(cells, [&](int cell) { return !IsJackpot(coins.texts[size_t(cell)]); });
    if (plain != cells.end()) {
      coins.texts[size_t(*plain)].clear();
      specials[*plain] = "Boost" + std::to_string(1 + deal.dice.Next(3));
      cells.erase(plain);
    }
  }
  for (const auto& [cell, name] : specials) coins.texts[size_t(cell)] = name;
  for (int cell : cells) coins.Pay(coins.low, cell, coins.texts[size_t(cell)], coins.Worth(coins.texts[size_t(cell)]));
  for (const char* kind : {"Boost", "Upgrade", "Jackpot", "FreeGame"})
    for (const auto& [cell, name] : specials) {
      if (!name.starts_with(kind)) continue;
      Cents more = 0;
      if (kind == std::string_view("Boost"))
        for (int other : cells)
          if (IsJackpot(coins.texts[size_t(other)]))
            more += coins.Worth(coins.texts[size_t(other)]) * (name.back() - '0');
      coins.Pay(coins.special, cell, name, more);
    }
  if (isGame) {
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
  if (isFree) {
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
  spin.bonusWin += coins.sum - before - lines;
  deal.kept.Set("runningTotal", coins.sum);
}

const bool dealt = Dealer::Add("tavrinet", {.wins = Open});

}  // namespace
}  // namespace standin
