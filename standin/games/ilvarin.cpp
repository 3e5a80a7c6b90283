// Ilvarin: wilds as tall as a reel copy themselves onto others; two of them let a flower be seen, and a flower turns a
// wheel.
#include "standin/Dealer.h"

namespace standin {
namespace {

// Copies wild reels, shows a flower and turns its wheel. Copy works on the landed window, writes
// the answer and leaves in deal.kept whether the wheel turns. TurnWheel follows, reading the
// flower and the mode back from that answer, and pays money or grants free spins. The mode it
// keeps then chooses strips, copy chance and wheel for the free spins to come.
constexpr int wild = 0, noFlower = 11, yellow = 12, purple = 13, width = 6, rows = 3;
using Window = std::vector<int>;

int Wilds(const Window& window, int reel) {
  int count = 0;
  for (int row = 0; row < rows; ++row) count += window[size_t(row * width + reel)] == wild;
  return count;
}

// As the answer has it: the flower stands in the middle of a seventh reel.
Json WithFlower(const Window& window, int flower) {
  Json all = Json::List();
  for (int row = 0; row < rows; ++row) {
    for (int reel = 0; reel < width; ++reel) all.Add(window[size_t(row * width + reel)]);
    all.Add(row == 1 ? flower : noFlower);
  }
  return all;
}

void Copy(Deal& deal) {
  Window& window = deal.spin.window;
  // Wilds are looked for in this copy, so reels filled during the loop don't change what was seen.
  const Window landed = window;
  const std::string mode = deal.free ? deal.kept["mode"].Text("FG") : "BG";
  Json copies = Json::List();
  std::vector<int> nudges(width + 1);
  std::set<int> used;
  // Stops before the last reel, because a target always lies further right.
  for (int from = 0; from < width - 1; ++from) {
    int seen = Wilds(landed, from);
    // At most two copies are made, and a reel takes part in only one. The die is thrown last, so a
    // reel that can't copy uses no draw.
    if (!seen || used.contains(from) || copies.Size() > 1 || deal.dice.Next(100) >= deal.data["copy"][mode].Int())
      continue;
    int to = deal.dice.Next(from + 1, width);
    // A target that is taken ends the try; no other is drawn.
    if (used.contains(to)) continue;
    // Whoever stands too low is pulled up, and who stands too high comes down.
    nudges[size_t(from)] = seen == rows                                        ? 0
                           : landed[size_t((rows - 1) * width + from)] == wild ? rows - seen
                                                                               : seen - rows;
    for (int row = 0; row < rows; ++row) window[size_t(row * width + from)] = window[size_t(row * width + to)] = wild;
    used.insert({from, to});
    copies.Add(Json::List({from, to}));
  }
  int full = 0;
  for (int reel = 0; reel < width; ++reel) full += Wilds(window, reel) == rows;
  int flower = noFlower;
  if (full >= 2 && deal.dice.Next(100) < deal.data["flower"].Int()) flower = deal.dice.Next(2) ? yellow : purple;
  // With fewer than two full reels a flower may still be shown, but "turns" stays false and the
  // wheel doesn't move.
  if (full < 2 && deal.dice.Next(3) == 0) flower = deal.dice.Next(2) ? yellow : purple;  // behind the lock
  deal.output = Json::Object({{"game_mode", mode},
                              {"initial_window", WithFlower(landed, flower)},
                              {"final_window", WithFlower(window, flower)},
                              {"nudges", nudges}});
  if (copies.Size() > 0) deal.output.Set("copy_reels", std::move(copies));
  deal.kept.Set("turns", full >= 2 && flower != noFlower);
}

void TurnWheel(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  // Free spins come from the wheel alone, so this is cleared before the early return.
  spin.freeSpins = 0;
  spin.scatters.clear();
  deal.output.Set("spin_line_win", MoneyText(spin.Win()));
  if (!deal.kept["turns"].Bool()) return;
  // The answer's rows are seven wide, so 13 is row 1, reel 6, where the flower stands. It is a
  // position here, not the symbol purple.
  bool isFirst = deal.output["final_window"][13].Int() == yellow;
  const Json& sectors = deal.data["wheel"][deal.output["game_mode"].Text() + (isFirst ? "_A" : "_B")];
  int stop = deal.dice.Next(int(sectors.Size()));
  std::string prize = sectors[stop].Text(), kind = prize.substr(0, prize.find('|'));
  int value = std::stoi(prize.substr(kind.size() + 1));
  // A sector "Money|500" at a bet of 20 pays 100; the number is in hundredths of the bet.
  if (kind == "Money") spin.bonusWin = value * deal.bet / 100;
  else {
    spin.freeSpins = value;
    // A kept SFG stays, even if the wheel now stops at FG.
    deal.kept.Set("mode", kind == "SFG" || deal.kept["mode"].Text() == "SFG" ? "SFG" : "FG");
  }
  deal.output.Set("special", Json::Object({{"wheel", isFirst ? "WheelA" : "WheelB"},
                                           {"wheel_stop", stop},
                                           {"fs_mode", kind == "Money" ? Json() : Json(kind)},
                                           {"fs_win", spin.freeSpins},
                                           {"wheel_win", MoneyText(spin.bonusWin)}}));
  if (deal.free) deal.output.Set("fs_retrigger", spin.freeSpins);
}

const bool dealt = Dealer::Add(
    "ilvarin", {.strips = [](const Deal& deal) { return deal.free ? deal.kept["mode"].Text("FG") : std::string("BG"); },
                .window = Copy,
                .wins = TurnWheel});

}  // namespace
}  // namespace standin
