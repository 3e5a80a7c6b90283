// Nalbric: keys in a row from the left win a chest. What is in it is drawn with the next spin, which is free.
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int grand = 10, key = 11, width = 5, moreSpins = 3;

std::string Strips(const Deal& deal) {
  if (!deal.free) return deal.dice.Next(4) ? "BG_0" : "BG_1";
  if (!deal.kept.Has("kind")) deal.kept.Set("kind", "FS_" + std::to_string(deal.dice.Next(3))).Set("isFirst", true);
  return deal.kept["kind"].Text();
}

// Nothing counts behind the bars.
void Lock(Deal& deal) {
  for (int cell = 0; cell < width && !deal.free; ++cell)
    if (int& symbol = deal.spin.window[size_t(cell)]; symbol >= grand) symbol = 5 + deal.dice.Next(4);
  deal.spin.counted = deal.spin.window;
  for (int cell = 0; cell < width && !deal.free; ++cell) deal.spin.counted[size_t(cell)] = -1;
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  auto opens = [&](int cell) { return spin.counted[size_t(cell)] == key || spin.counted[size_t(cell)] == grand; };
  int run = 0;
  std::vector<int> keys;
  for (bool goesOn = true; goesOn && run < width; run += goesOn) {
    goesOn = false;
    for (int cell = run; cell < int(spin.window.size()); cell += width)
      if (opens(cell)) {
        keys.push_back(cell);
        goesOn = true;
      }
  }
  bool hasGrand = std::ranges::find(spin.counted, grand) != spin.counted.end();
  Cents before = spin.Win();
  const Json& by = deal.data["chests"][deal.free ? deal.kept["kind"].Text() : "BG"]["by"];
  int times = hasGrand && before > 0 ? DrawNumber(deal.dice, by) : 0;
  for (auto& way : spin.lines) way.win *= std::max(1, times);
  spin.freeSpins = 0;
  spin.scatters.clear();
  if (run >= 3) {
    spin.freeSpins = deal.free ? moreSpins : 0;
    deal.output.Set("special", Json::List({Json::Object({{"symb", key},
                                                         {"fs_win", spin.freeSpins},
                                                         {"fs_type", ""},
                                                         {"win", 0},
                                                         {"deg", run},
                                                         {"pos", keys},
                                                         {"multiplier", times}})}));
    if (!deal.free) deal.output.Set("$free", 1);  // the house keeps the next spin free
  }
  if (deal.free && deal.kept["isFirst"].Bool()) {
    spin.freeSpins += int(deal.data["chests"][deal.kept["kind"].Text()]["spins"].Int()) - 1;
    deal.kept.Set("isFirst", false);
  }
  deal.output.Set(deal.free ? "fs_type" : "bg_type", spin.strips).Set("multiplier", times);
  deal.output.Set("win_bef_mult", MoneyText(before)).Set("win_aft_mult", MoneyText(spin.Win()));
}

const bool dealt = Dealer::Add("nalbric", {.strips = Strips, .window = Lock, .wins = Pay});

}  // namespace
}  // namespace standin
