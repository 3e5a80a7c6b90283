// Ambrevon: each wild may be a present. On the wire the first, third and fifth reel have a row above those that they
// show.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int wild = 0, hidden = 10, width = 5;

int Sent(int cell) { return cell % width % 2 == 0 ? cell + width : cell; }

std::vector<int> Sent(const std::vector<int>& window) {
  std::vector<int> sent(window.size(), -1);
  for (int cell = 0; cell < int(window.size()); ++cell)
    if (int at = Sent(cell); at < int(sent.size())) sent[size_t(at)] = window[size_t(cell)];
  return sent;
}

// More wilds fly out of one present only.
Json Open(Deal& deal, int cell) {
  const Json& rules = deal.data["presents"];
  std::vector<int>& window = deal.spin.window;
  int drawn = deal.dice.Next(100);
  auto is = [&](const char* kind) { return (drawn -= int(rules[kind].Int())) < 0; };
  if (is("multiplier")) {
    int times = DrawNumber(deal.dice, rules["times"]);
    deal.spin.times[cell] = times;
    return Json::Object({{"type", 1}, {"mult", times}});
  }
  if (is("spins")) {
    int count = DrawNumber(deal.dice, rules[deal.free ? "moreSpins" : "someSpins"]);
    deal.output.Set("spins", deal.output["spins"].Int() + count);
    return Json::Object({{"type", 3}, {deal.free ? "retrigger" : "fs_left", count}});
  }
  if (is("wilds") && deal.output["wild_pos_with_extra"].IsNull()) {
    int count = DrawNumber(deal.dice, rules["someWilds"]);
    for (int left = count; left > 0;)
      if (int& symbol = window[size_t(deal.dice.Next(int(window.size())))]; symbol > wild) {
        symbol = wild;
        --left;
      }
    deal.output.Set("wild_pos_with_extra", Sent(cell));
    return Json::Object({{"type", 2}, {"wilds", count}, {"window", RowsOf(Sent(window), width)}});
  }
  HoldAndWin::Prize prize = HoldAndWin::Of("ambrevon").Draw(deal.dice, deal.bet);
  deal.spin.bonusWin += prize.pays;
  return Json::Object({{"type", 0}, {prize.IsMoney() ? "credits" : "jackpot", prize.Text()}});
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::vector<int> wilds;
  for (int reel = 0; reel < width; ++reel) {
    int under = DrawNumber(deal.dice, deal.data["hides"][deal.free ? "free" : "base"]);
    for (size_t cell = size_t(reel); cell < window.size(); cell += width) {
      if (window[cell] == hidden) window[cell] = under;
      if (window[cell] == wild) wilds.push_back(int(cell));
    }
  }
  deal.output.Set("window", Sent(window));
  if (wilds.empty() || !deal.dice.Chance(deal.data["presents"]["chance"].Double())) return;
  Json opened = Json::List();
  for (int cell : wilds) opened.Add(Open(deal, cell));
  deal.output.Set("feature", opened);
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Json wins = Json::List();
  Cents lines = 0;
  for (const auto& way : spin.lines) {
    std::vector<int> cells;
    for (int cell : way.places) cells.push_back(Sent(cell));
    wins.Add(Json::Object(
        {{"symb", way.symbol}, {"deg", way.cells}, {"win", MoneyText(way.win)}, {"pc", 1}, {"way_pos", cells}}));
    lines += way.win;
  }
  spin.freeSpins = int(deal.output["spins"].Int());
  deal.output.Set("spins", nullptr).Set("way_wins", nullptr);
  if (wins.Size() > 0) deal.output.Set("line_wins", wins);
  deal.output.Set("spin_line_win", MoneyText(lines)).Set("current_win", MoneyText(spin.Win()));
  deal.output.Set("fs_triggered", deal.free ? 0 : spin.freeSpins).Set("retrigger", deal.free ? spin.freeSpins : 0);
}

const bool dealt = Dealer::Add("ambrevon", {.window = Window, .wins = Wins});

}  // namespace
}  // namespace standin
