// Jorvath: some places turn on after the others and bring more lanterns. Six of them begin respins.
#include "engine/data/Assets.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int width = 5, lantern = 10, tiger = 13;
const std::vector<int> fillers = {1, 2, 3, 4, 5, 6, 7, 8, 9};

void Turn(Deal& deal) {
  // Read once, on the first spin, and shared by all later ones. A file that cannot be read leaves
  // an empty value instead.
  static const Json power = engine::ReadDataFile("games/jorvath/strips.json").value_or(Json())["Power_spin"];
  std::vector<int>& window = deal.spin.window;
  std::vector<int> chosen;
  const Json& rules = deal.data["power"];
  if (deal.dice.Next(int(rules["chance"].Int())) == 0) {
    std::vector<int> cells(window.size());
    for (size_t cell = 0; cell < cells.size(); ++cell) cells[cell] = int(cell);
    // Cell numbers are shuffled and a piece is cut from the front, so no place turns twice.
    deal.dice.Shuffle(cells);
    chosen.assign(cells.begin(),
                  cells.begin() + deal.dice.Next(int(rules["cells"][0].Int()), int(rules["cells"][1].Int())));
    // Each place draws from the weights of its own reel, so cell 7 uses those of reel 2, and
    // replaces what had landed there.
    for (int cell : chosen) window[size_t(cell)] = DrawNumber(deal.dice, power[cell % width]);
  }
  // Sent in any case; the list is empty when nothing turned.
  deal.output.Set("random_prize_positions", chosen);
}

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  const HoldAndWin& rules = HoldAndWin::Of("jorvath");
  auto write = [](const HoldAndWin::Prize& prize) { return prize.name; };
  // In this copy tigers count as lanterns, so they help to begin the respins and get prizes.
  // spin.window keeps them apart for the count and for the steps below.
  std::vector<int> window = spin.window;
  std::ranges::replace(window, tiger, lantern);
  HoldAndWin::Board board = rules.Label(deal.dice, window, deal.bet);
  deal.output.Set("windowmisc", rules.Texts(board, write))
      .Set("random_prize_wildprize2_count", std::ranges::count(spin.window, tiger))
      .Set("special", Json::List());
  // Too few lanterns leave special as an empty list, and no respins are sent.
  if (!rules.Begins(board)) return;
  HoldAndWin::Round round = rules.Play(deal.dice, board, deal.bet);
  Json respins = Json::List(), places = Json::List();
  // The lanterns that began the round, not those that came later.
  for (const auto& [cell, prize] : board) places.Add(cell);
  for (const auto& one : round.respins) {
    Json answer = rules.Answer(deal.dice, one, fillers, write);
    // The round was played from the copy and knows no tigers, so they are put back into each
    // window that is sent.
    for (size_t cell = 0; cell < spin.window.size(); ++cell)
      if (spin.window[cell] == tiger) answer.At("window").Items()[cell] = tiger;
    // A cell that turned and now has a prize has just got it, so these are the new ones of this
    // step.
    Json fresh = Json::List();
    for (int cell : one.turning)
      if (one.board.contains(cell)) fresh.Add(cell);
    respins.Add(answer.Set("non_prize_symbols", one.turning).Set("new_prize_symbols", std::move(fresh)));
  }
  spin.bonusWin += round.win;
  // Replaces the empty list set above.
  deal.output.Set("special", Json::List({Json::Object({{"symb", lantern},
                                                       {"deg", board.size()},
                                                       {"win", 0},
                                                       {"fs_win", 0},
                                                       {"respin_win", rules.Spins()},
                                                       {"pos", std::move(places)}})}));
  deal.output.Set("respins_left", rules.Spins())
      .Set("respins", Json::Object({{"respin_total_win", MoneyText(round.win)},
                                    {"respins", std::move(respins)},
                                    {"grand", MoneyText(round.grand)}}));
}

const bool dealt = Dealer::Add("jorvath", {.window = Turn, .wins = Pay});

}  // namespace
}  // namespace standin
