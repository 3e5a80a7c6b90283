// Istrova: three cuckoos turn the dial of a clock. What it gives is decided before the ways are counted, since wilds
// change them.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int wild = 0, cuckoo = 11;

// In free spins the choice comes from what Pay kept when they were won, in the base game from the
// input, where 2 means night.
bool IsNight(const Deal& deal) { return deal.free ? deal.kept["night"].Bool() : deal.input.Int() == 2; }

std::string Strips(const Deal& deal) {
  return !deal.free ? "Base_default" : IsNight(deal) ? "Free2_default" : "Free1_default";
}

// A credit prize is held as a multiple of the bet and becomes money text here; other prizes pass
// through as drawn.
Json Sector(Deal& deal, const std::string& name) {
  const Json& holds = deal.data["dial"]["holds"][name];
  Json held = deal.dice.Pick(holds.Items());
  if (name == "Credit Prize") held = MoneyText(held.Int() * deal.bet);
  return Json::List({name, held});
}

void Dial(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  // Counted before wilds are added; those skip cuckoo cells, so the count stays true.
  bool isTurned = std::ranges::count(window, cuckoo) >= 3;
  const Json& chances = deal.data["dial"][deal.free ? "free" : "base"];
  Json dial = Json::List();
  // Five sectors are drawn even when the dial stands still. The first decides the prize, the
  // others are just shown.
  for (int i = 0; i < 5; ++i) dial.Add(Sector(deal, DrawName(deal.dice, chances)));
  deal.output.Set("initial_window", window).Set("wheel_triggered", isTurned).Set("extra_wilds", nullptr);
  if (isTurned && dial[0][0].Text() == "Extra Wilds") {
    std::vector<int> free, cells;
    for (int cell = 0; cell < int(window.size()); ++cell)
      if (window[size_t(cell)] != wild && window[size_t(cell)] != cuckoo) free.push_back(cell);
    // Shuffling the cells and taking them from the front gives distinct places, and the limit
    // below covers a prize larger than the number of free cells.
    deal.dice.Shuffle(free);
    for (int i = 0; i < std::min(int(dial[0][1].Int()), int(free.size())); ++i) {
      window[size_t(free[size_t(i)])] = wild;
      cells.push_back(free[size_t(i)]);
    }
    deal.output.Set("extra_wilds", Json::Object({{"count", cells.size()}, {"pos", cells}}));
  }
  deal.output.Set("wheel", std::move(dial));
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Json dial = deal.output["wheel"];
  bool isTurned = deal.output["wheel_triggered"].Bool();
  // Just the first sector is exchanged for a credit prize; the other four keep their places.
  if (isTurned && dial[0][0].Text() == "Multiplier" && spin.lines.empty()) {  // there is nothing to multiply
    Json rest = Json::List({Sector(deal, "Credit Prize")});
    for (int i = 1; i < 5; ++i) rest.Add(dial[i]);
    dial = std::move(rest);
  }
  std::string won = isTurned ? dial[0][0].Text() : "";
  // Taken after the exchange, because it refers into dial. It must be read before dial is moved
  // into the output at the end.
  const Json& value = dial[0][1];
  int times = won == "Multiplier" ? int(value.Int()) : 0;
  // times is 0 without a multiplier, and the maximum with 1 then leaves the wins as they are.
  for (auto& way : spin.lines) way.win *= std::max(1, times);
  Cents credit = won == "Credit Prize" ? ReadCents(value) : 0, jackpot = 0;
  Json record;
  if (won == "Jackpot") {
    jackpot = JackpotPays(deal, value.Text());
    record = Json::Object({{"type", value}, {"win", MoneyText(jackpot)}});
  }
  spin.bonusWin += credit + jackpot;
  if (won == "Free Games") {
    spin.freeSpins = int(value.Int());
    // Kept on the way out of the base game alone, so free games won again inside free games go on
    // with the same choice.
    if (!deal.free) deal.kept.Set("night", IsNight(deal));
  }
  deal.output.Set("multiplier", times)
      .Set("credit_prize", MoneyText(credit))
      .Set("jackpot", std::move(record))
      .Set("fs_type", IsNight(deal) ? "FG1" : "FG0")
      .Set("special", nullptr);
  // Written a second time, since the first sector may differ from the one Dial sent.
  deal.output.Set("wheel", std::move(dial));
}

const bool dealt = Dealer::Add("istrova", {.strips = Strips, .window = Dial, .wins = Pay});

}  // namespace
}  // namespace standin
