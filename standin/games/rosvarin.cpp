// Rosvarin: three buckets begin a walk over the stones around the reels; in free spins each bucket does, and stones get
// better.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int width = 5, stones = 20, bucket = 9, most = 3;
// Together the lists hold each stone from 0 to 19 once. Write takes a stone that is in neither of
// the first two for a corner, so a stone left out would turn into one.
const std::vector<int> credits = {1, 3, 4, 6, 8, 9, 11, 13, 14, 16, 18, 19}, chances = {2, 7, 12, 17},
                       corners = {0, 5, 10, 15};

bool IsIn(const std::vector<int>& list, int one) { return std::ranges::find(list, one) != list.end(); }
// Gives the credit stones next to a stop: 7 gives 6, 8 and 9, and corner 5 gives 4 and 6. The
// remainder closes the ring, so corner 0 gives 19 and 1; the other side needs none, as the last
// corner is 15.
std::vector<int> GroupOf(int stone) {
  if (IsIn(chances, stone)) return {stone - 1, stone + 1, stone + 2};
  return {(stone + stones - 1) % stones, stone + 1};  // beside a corner
}

// Values are hundredths of the bet. The list has a place for all twenty stones so that it can be
// indexed by stone; chances and corners stay at 0.
std::vector<int> DrawStones(Deal& deal) {
  std::vector<int> values(stones);
  for (int stone : credits) values[size_t(stone)] = DrawWeighted(deal.dice, deal.data["probabilities"]);
  return values;
}

int DrawStop(Deal& deal) {
  std::string where = DrawName(deal.dice, deal.data["stops"]);
  return deal.dice.Pick(where == "credits" ? credits : where == "chance" ? chances : corners);
}

Cents Worth(const Deal& deal, int value) { return value * deal.bet / 100; }

Json Write(const Deal& deal, const std::vector<int>& values, int marked, bool isFree) {
  Json board = Json::List();
  for (int stone = 0; stone < stones; ++stone) {
    std::string text = IsIn(credits, stone)   ? "Credits|" + MoneyText(Worth(deal, values[size_t(stone)]))
                       : IsIn(chances, stone) ? (isFree ? "Win_Group" : "Chance")
                       : !isFree              ? "Bonus"
                       : stone % 10 == 0      ? "FG|" + deal.data["extra"][size_t(stone / 10)].Text()
                                              : "Win_Group";
    board.Add(text + (stone == marked ? "|Im_here" : ""));
  }
  return board;
}

// Goes reel by reel from the left, so back() in WalkOnce lies on the rightmost reel with a bucket,
// and the cut in WalkOften keeps the leftmost ones.
std::vector<int> Buckets(const std::vector<int>& window) {
  std::vector<int> cells;
  for (int reel = 0; reel < width; ++reel)
    for (int cell = reel; cell < int(window.size()); cell += width)
      if (window[size_t(cell)] == bucket) cells.push_back(cell);
  return cells;
}

Json Marks(const Deal& deal, const std::vector<int>& cells) {
  Json marks = Json::List();
  for (int cell = 0; cell < int(deal.spin.window.size()); ++cell) marks.Add(IsIn(cells, cell) ? "step" : "");
  return marks;
}

void WalkOnce(Deal& deal) {
  std::vector<int> buckets = Buckets(deal.spin.window), values = DrawStones(deal);
  std::set<int> reels;
  // Reels count, not buckets: cells 2, 7 and 12 share reel 2 and would begin no walk.
  for (int cell : buckets) reels.insert(cell % width);
  if (reels.size() < most) return;
  int stop = DrawStop(deal);
  Cents won = 0;
  if (IsIn(credits, stop)) won = Worth(deal, values[size_t(stop)]);
  if (IsIn(corners, stop)) deal.spin.freeSpins = int(deal.data["spins"].Int());
  if (IsIn(chances, stop)) {
    std::string outcome = DrawName(deal.dice, deal.data["chance"]);
    // Drawn whatever the outcome, as chance_pos is reported each time, but it decides the pay only
    // for Win_Group.
    int group = deal.dice.Pick(chances);
    if (outcome == "Bonus") deal.spin.freeSpins = int(deal.data["spins"].Int());
    std::vector<int> paid = outcome == "Win_All"      ? credits
                            : outcome == "Win_Group"  ? GroupOf(group)
                            : outcome == "Win_Single" ? std::vector<int>{deal.dice.Pick(credits)}
                                                      : std::vector<int>();
    for (int stone : paid) won += Worth(deal, values[size_t(stone)]);
    deal.output.Set("scatter_scen", Json::List({"Chance", "", outcome})).Set("chance_pos", group);
  }
  deal.spin.bonusWin += won;
  deal.output.Set("Map", Write(deal, values, stop, false))
      .Set("n_steps", 1)
      .Set("sum_credits", MoneyText(won))
      .Set("windowmisc", Marks(deal, {buckets.back()}));
}

void WalkOften(Deal& deal) {
  std::vector<int> buckets = Buckets(deal.spin.window), values = NumbersOf(deal.kept["stones"]);
  // min keeps resize from lengthening a short list, which would add buckets at cell 0.
  buckets.resize(std::min(buckets.size(), size_t(most)));
  Json info = Json::Object({{"scatter_count", buckets.size()}});
  Cents total = ReadCents(deal.kept["won"]) + deal.spin.Win();
  for (size_t i = 0; i < buckets.size(); ++i) {
    std::string at = std::to_string(i);
    int stop = DrawStop(deal);
    // Stones 0 and 10 add spins and pay nothing; 5, 15 and the chances pay their group.
    bool adds = stop % 10 == 0;
    std::vector<int> paid = IsIn(credits, stop) ? std::vector<int>{stop} : adds ? std::vector<int>() : GroupOf(stop);
    info.Set("map_" + at, Write(deal, values, stop, true)).Set("prize_type_" + at, "Single");
    if (adds) deal.spin.freeSpins += int(deal.data["extra"][size_t(stop / 10)].Int());
    Json better = Json::List();
    for (int stone : paid) {
      int& value = values[size_t(stone)];
      deal.spin.bonusWin += Worth(deal, value);
      total += Worth(deal, value);
      // The stone pays its old value, then improves: with better at 20, a value of 50 pays 50 and
      // becomes 60, while 4 stays 4 because the division drops the fraction. A later bucket of the
      // same spin meets the improved value.
      value += value * int(deal.data["better"].Int()) / 100;
      better.Add(MoneyNumber(Worth(deal, value)));
    }
    info.Set("total_prize_" + at, MoneyText(total))
        .Set("win_poses__need_upgrade_next_step_" + at, paid)
        .Set("win_prizes__upgraded_next_step_" + at, std::move(better));
  }
  deal.kept.Set("stones", values);
  info.Set("recovery_map", Write(deal, values, -1, true));
  deal.output.Set("Maps_info", std::move(info)).Set("windowmisc", Marks(deal, buckets));
}

void Walk(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  spin.freeSpins = 0;
  spin.scatters.clear();
  // Read before a walk adds to bonusWin, so that its money stays out of spin_line_win.
  Cents lines = spin.Win();
  if (deal.free) WalkOften(deal);
  else WalkOnce(deal);
  if (!deal.free && spin.freeSpins > 0) {
    // The series gets stones of its own, which WalkOften then reads from kept. won goes to zero
    // before this triggering spin is added to it further down, so nothing of an earlier series is
    // carried on.
    std::vector<int> values = DrawStones(deal);
    deal.kept.Set("stones", values).Set("won", MoneyText(0));
    deal.output.Set("init_fg_Map", Write(deal, values, -1, true));
  }
  if (deal.free || spin.freeSpins > 0) deal.kept.Set("won", MoneyText(ReadCents(deal.kept["won"]) + spin.Win()));
  deal.output.Set("spin_line_win", MoneyText(lines)).Set("fs_triggered", spin.freeSpins);
  if (spin.freeSpins > 0)
    deal.output.Set(
        "special",
        Json::Object({{"symb", bucket}, {"deg", 0}, {"win", 0}, {"fs_win", spin.freeSpins}, {"pos", Json::List()}}));
}

const bool dealt = Dealer::Add("rosvarin", {.wins = Walk});

}  // namespace
}  // namespace standin
