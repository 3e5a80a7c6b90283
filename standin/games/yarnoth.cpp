// Yarnoth: keys on a reel open its booth, or only make it rattle. What booths hand out changes the window before lines
// are counted; their money joins these, and their multiplier multiplies all of it.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int key = 0, width = 5;

// Free spins run under the kind kept by Wins, and the strips are chosen by the same name.
std::string Mode(const Deal& deal) { return deal.free ? deal.kept["kind"].Text() : "BG"; }

// Leaves "spins" in the output. Open checks for it, so no second booth of the same spin gives free
// spins.
Json FreeGames(Deal& deal) {
  // Free spins won during free spins keep their kind; otherwise one of FG0, FG1 and FG2 is drawn.
  std::string kind = deal.free ? Mode(deal) : "FG" + std::to_string(deal.dice.Next(3));
  int count = DrawNumber(deal.dice, deal.data["booths"][deal.free ? "more" : "spins"]);
  deal.output.Set("spins", count).Set("fg_type", kind);
  return Json::Object({{"fg_type", kind}, {"fg_num", count}});
}

// Free spins are tried first; failing that, the booth gives the wares set for its reel. Credits go
// into money, a multiplier into the output for Wins, and keys straight into the window.
Json Open(Deal& deal, int reel, Cents& money) {
  const Json& rules = deal.data["booths"];
  if (deal.output["spins"].IsNull() && deal.dice.Chance(rules[deal.free ? "again" : "free"].Double()))
    return FreeGames(deal);
  std::string wares = rules["wares"][reel].Text();
  if (wares == "multiplier") {
    int times = DrawNumber(deal.dice, rules["times"]);
    deal.output.Set("multiplier", times);
    return Json::Object({{"wf", wares}, {"multiplier", times}});
  }
  if (wares == "credits") {
    HoldAndWin::Prize prize = HoldAndWin::Of("yarnoth").Draw(deal.dice, deal.bet);
    money += prize.pays;
    return Json::Object({{"wf", wares}, {"sum_credits", prize.Text()}});
  }
  std::vector<int>& window = deal.spin.window;
  std::vector<int> cells;
  // Draws cells until enough without a key were found, so no cell is listed twice. This needs at
  // least as many cells without a key as the number drawn.
  for (int left = DrawNumber(deal.dice, rules["keys"]); left > 0;)
    if (int cell = deal.dice.Next(int(window.size())); window[size_t(cell)] != key) {
      window[size_t(cell)] = key;
      cells.push_back(cell);
      --left;
    }
  return Json::Object({{"wf", "add_wild"},
                       {"add_wilds_poses", cells},
                       {"add_wilds_count", cells.size()},
                       {"window_add_wilds", window}});
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  deal.output.Set("game_mode", Mode(deal)).Set("window", window);
  // Collected before any booth opens, so keys that a booth adds do not open further ones. Reels
  // come in rising order, and comparing with the last one keeps each to one entry.
  std::vector<int> reels;
  for (int reel = 0; reel < width; ++reel)
    for (size_t cell = size_t(reel); cell < window.size(); cell += width)
      if (window[cell] == key && (reels.empty() || reels.back() != reel)) reels.push_back(reel);
  if (reels.empty()) return;
  deal.output.Set("wild_reels", reels);
  // One roll for all reels together. If it fails, wild_reels is already set but no features
  // follow.
  if (!deal.dice.Chance(deal.data["booths"]["open"][Mode(deal)].Double())) return;
  Json wares = Json::List(), names = Json::List();
  Cents money = 0;
  for (int reel : reels) {
    wares.Add(Open(deal, reel, money).Set("wild_reel", reel));
    // Free spins have no "wf", so their "fg_type" serves as the name.
    names.Add(wares[wares.Size() - 1]["wf"].Text(wares[wares.Size() - 1]["fg_type"].Text()));
  }
  deal.output.Set("w_feats", names).Set("wild_features", wares);
  if (money > 0) deal.output.Set("sum_credits", MoneyText(money));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.LineSum();
  // The lines are paid on their own, so the bonus is the rest. Lines of 300, credits of 200 and a
  // multiplier of 2 make 1000 in all, of which 700 is bonus.
  spin.bonusWin =
      (lines + ReadCents(deal.output["sum_credits"])) * std::max(1, int(deal.output["multiplier"].Int())) - lines;
  spin.freeSpins = int(deal.output["spins"].Int());
  // It only carried the count from Window to here; the player sees it as fs_triggered.
  deal.output.Remove("spins");
  if (spin.freeSpins == 0) return;
  // Mode reads this in the free spins that follow.
  deal.kept.Set("kind", deal.output["fg_type"]);
  deal.output.Set(
      "special",
      Json::Object(
          {{"symb", key}, {"deg", 1}, {"win", "0.00"}, {"fs_triggered", spin.freeSpins}, {"pos", Json::List()}}));
}

const bool dealt = Dealer::Add(
    "yarnoth", {.strips = [](const Deal& deal) { return Mode(deal) + "_Reels"; }, .window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
