// Parvessin: a move earns one of three wheels, and what it wins is drawn here. A bonus game is played on a board of its
// own until nothing matches any more: each sweet that goes pays, and so does each power-up.
#include "engine/data/Field.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

constexpr int columns = 6, rows = 6, cells = columns * rows, kinds = 4, bought = 4;
constexpr int bomb = 33, column = 41, row = 42, ball = 55;

struct Board {
  Deal& deal;
  std::vector<int> symbols = std::vector<int>(cells);
  Cents chip = 0;  // what each of them pays
  Cents won = 0;

  int Draw() const { return 1 + deal.dice.Next(kinds); }
  bool IsSweet(int at) const { return symbols[size_t(at)] > 0 && symbols[size_t(at)] < 6; }

  // Three or more side by side, and the power-ups that come of longer ones and of those that cross.
  std::set<int> Matches(std::map<int, int>& boosts) const {
    std::map<int, int> seen;
    for (bool across : {true, false})
      for (int line = 0; line < 6; ++line)
        for (int from = 0, to = 0; from < 6; from = to) {
          auto at = [&](int step) { return across ? line * columns + step : step * columns + line; };
          while (to < 6 && symbols[size_t(at(to))] == symbols[size_t(at(from))]) ++to;
          if (to - from < 3 || !IsSweet(at(from))) continue;
          for (int step = from; step < to; ++step)
            if (++seen[at(step)] > 1) boosts[at(step)] = bomb;
          if (to - from > 3)
            boosts.try_emplace(at(from + (to - from) / 2), to - from > 4 ? ball : across ? column : row);
        }
    std::set<int> all;
    for (const auto& [at, times] : seen) all.insert(at);
    return all;
  }

  Json Fall(const std::set<int>& gone) {  // and says what follows from above
    Json spawned = Json::List();
    for (int i = 0; i < columns; ++i) {
      std::vector<int> stay, fresh;
      for (int j = 0; j < rows; ++j)
        if (int at = j * columns + i; gone.contains(at)) fresh.push_back(Draw());
        else stay.push_back(symbols[size_t(at)]);
      for (int j = 0; j < rows; ++j)
        symbols[size_t(j * columns + i)] = j < int(fresh.size()) ? fresh[size_t(j)] : stay[size_t(j) - fresh.size()];
      spawned.Add(fresh);
    }
    return spawned;
  }

  std::set<int> Blast(int from) const {
    int type = symbols[size_t(from)], wanted = Draw();
    std::set<int> hit;
    for (int at = 0; at < cells; ++at) {
      int dx = std::abs(at % columns - from % columns), dy = std::abs(at / columns - from / columns);
      if (IsSweet(at) && (type == bomb     ? dx < 2 && dy < 2
                          : type == column ? dx == 0
                          : type == row    ? dy == 0
                                           : symbols[size_t(at)] == wanted))
        hit.insert(at);
    }
    return hit;
  }

  Json Round() {
    Json tours = Json::List(), info = Json::List(), cleared = Json::Object();
    for (std::map<int, int> boosts;; boosts.clear()) {
      std::set<int> matched = Matches(boosts);
      if (matched.empty()) break;
      Json appeared = Json::Object();
      Cents win = chip * Cents(matched.size());
      won += win;
      std::vector<int> places(matched.begin(), matched.end());
      for (const auto& [at, type] : boosts) {
        appeared.Set(std::to_string(at), type);
        symbols[size_t(at)] = type;
        matched.erase(at);
      }
      Json spawned = Fall(matched);
      tours.Add(Json::Object({{"match_win", Json::List({Json::Object({{"win", MoneyNumber(win)}, {"poses", places}})})},
                              {"cumul_win", MoneyNumber(won)},
                              {"spawned_symbols_after_matches", spawned},
                              {"boosts__appeared", appeared}}));
    }
    std::set<int> gone, hit;
    for (int at = 0; at < cells; ++at) {
      if (IsSweet(at)) continue;
      std::set<int> these = Blast(at);
      cleared.Set(std::to_string(at), std::vector<int>(these.begin(), these.end()));
      info.Add(Json::Object({{"coord", at}, {"boost", symbols[size_t(at)]}, {"win", MoneyNumber(5 * chip)}}));
      won += 5 * chip;
      gone.insert(at);
      hit.insert(these.begin(), these.end());
    }
    Cents win = chip * Cents(hit.size());
    won += win;
    gone.insert(hit.begin(), hit.end());
    Json spawned = gone.empty() ? Json::List() : Fall(gone);
    return Json::Object({{"cascade_tours", tours},
                         {"boost_info", info},
                         {"coords__boosted_coords", cleared},
                         {"spawned_symbols_after_boosts", spawned},
                         {"cumul_win", MoneyNumber(won)},
                         {"boosted_win", MoneyNumber(win)},
                         {"boosted_count", hit.size()}});
  }
};

Cents Bonus(Deal& deal, Json& output) {
  Board board{deal};
  board.chip = std::llround(deal.data["chip"].Double() * double(deal.bet));
  std::map<int, int> ignored;
  do
    for (int& symbol : board.symbols) symbol = board.Draw();
  while (board.Matches(ignored).empty());
  output.Set("window", board.symbols);
  Json rounds = Json::List();
  do rounds.Add(board.Round());
  while (!board.Matches(ignored).empty());
  output.Set("cascades", std::move(rounds));
  int times = deal.dice.Chance(0.25) ? 2 + deal.dice.Next(4) : 1;
  output.Set("mult", times);
  return board.won * times;
}

Json Play(Deal& deal) {
  int input = int(std::clamp<long long>(deal.input.Int(1), 1, bought));
  Json output = Json::Object({{"mult", 0}, {"base_bet", MoneyNumber(deal.bet)}, {"dimension", input}});
  Cents prize = 0;
  double drawn = deal.dice.NextDouble();
  // The chance of each prize, in bets; 0 is the bonus game.
  if (input != bought)
    for (const auto& [times, chance] : deal.data["wheels"][size_t(input - 1)].Entries()) {
      drawn -= chance.Double();
      if (drawn >= 0) continue;
      prize = times == "0" ? Bonus(deal, output) : std::stoi(times) * deal.bet;
      break;
    }
  else prize = Bonus(deal, output);
  output.Set("cumul_win", MoneyNumber(prize));
  return Json::Object(
      {{"input", input}, {"output", std::move(output)}, {"playPrize", MoneyNumber(prize)}, {"textGame", false}});
}

const bool dealt = Dealer::Add("parvessin", {.answer = Play});

}  // namespace
}  // namespace standin
