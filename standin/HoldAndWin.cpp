/*
 * Plays rounds of respins in which prizes stay on the board, and writes them as the client reads
 * them. DealRespins leads: it labels the prize symbols of a spin, and if the board is enough to
 * begin, plays the round to its end, writes each respin and adds the win to the spin. The rules
 * come from the game's game.json. A board maps cell numbers to prizes, counted row by row, so a
 * cell is reel + row * reels.
 */
#include "standin/HoldAndWin.h"

#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "standin/Dealer.h"

namespace standin {

// Rules are read once for each game. The references stay good because a std::map doesn't move its
// entries when it grows. Without a file the rules have no prizes, and DealRespins then deals
// nothing.
const HoldAndWin& HoldAndWin::Of(const std::string& game) {
  static std::map<std::string, HoldAndWin> all;
  auto known = all.find(game);
  if (known != all.end()) return known->second;
  return all.emplace(game, HoldAndWin(engine::ReadDataFile("games/" + game + "/game.json").value_or(Json())))
      .first->second;
}

// Without a grid there are 5 * 3 = 15 cells; "boardRows" counts before "rows" where a board is
// higher than the reels.
HoldAndWin::HoldAndWin(const Json& game)
    : cells(int(game["grid"]["reels"].Int(5) * game["grid"]["boardRows"].Int(game["grid"]["rows"].Int(3)))),
      symbol(int(game["prizes"]["symbols"][0].Int(-1))),
      need(int(game["respins"]["need"].Int())),
      spins(int(game["respins"]["spins"].Int(3))),
      unit(game["prizes"]["unit"].Text()),
      chance(game["respins"]["chance"].Double()),
      grand(ReadCents(game["respins"]["grand"])) {
  const Json& jackpots = game["prizes"]["jackpots"];
  int sum = 0;
  // Worth is kept in hundredths of a bet. A name that is no jackpot is itself the number: "2.50"
  // is 250. A jackpot of 10.00 is 1000 * 6 / 5 = 1200, twelve bets.
  for (const auto& [name, weight] : game["prizes"]["chances"].Entries()) {
    // Weights are summed up: 5, 3 and 2 become the limits 5, 8 and 10. The index is right only
    // because worth grows after this line.
    upTo.emplace_back(worth.size(), sum += int(weight.Int()));
    // Another casino's jackpots are worth something else than the client's own file says: so are this one's.
    worth.emplace_back(name, jackpots.Has(name) ? ReadCents(jackpots[name]) * 6 / 5 : ReadCents(Json(name)));
  }
  auto lists = [](const Json& list, const Json& one) {
    return std::ranges::find(list.Items(), one) != list.Items().end();
  };
  // What is neither prize, scatter nor wild may fill the cells without a prize.
  for (const Json& one : game["symbols"].Items())
    if (!lists(game["prizes"]["symbols"], one["id"]) && !lists(game["scatter"]["ids"], one["id"]) &&
        !lists(game["wilds"], one["id"]))
      fillers.push_back(int(one["id"].Int()));
}

// Needs a prize with a weight above 0. With the limits 5, 8 and 10, a drawn 6 is the second prize.
// A worth of 250 at a bet of 40 cents pays 250 * 40 / 100 = 100 cents, fractions dropped.
HoldAndWin::Prize HoldAndWin::Draw(engine::Random& dice, Cents bet) const {
  int drawn = dice.Next(std::max(1, upTo.back().second));
  auto at = std::ranges::find_if(upTo, [&](const auto& one) { return drawn < one.second; });
  const auto& [name, pays] = worth[at->first];
  return {name, pays * bet / 100};
}

HoldAndWin::Board HoldAndWin::Label(engine::Random& dice, const std::vector<int>& window, Cents bet) const {
  Board board;
  // The window lies at the bottom of the board: with 20 cells and a window of 15, its cell 0 is
  // cell 5 of the board.
  int above = cells - int(window.size());  // a board may be higher than the reels
  for (size_t cell = 0; cell < window.size(); ++cell)
    if (window[cell] == symbol) board[int(cell) + std::max(0, above)] = Draw(dice, bet);
  return board;
}

// Each new prize brings the count of respins back.
HoldAndWin::Round HoldAndWin::Play(engine::Random& dice, Board board, Cents bet) const {
  // With three spins and no luck, left goes 2, 1, 0. A board that is full from the start gets no
  // respin, but still the grand.
  Round round;
  for (int left = spins; left > 0 && int(board.size()) < cells;) {
    Respin& respin = round.respins.emplace_back();
    size_t before = board.size();
    for (int cell = 0; cell < cells; ++cell) {
      if (board.contains(cell)) continue;
      // Noted before the draw, so a cell that wins its prize in this respin counts as turning too.
      respin.turning.push_back(cell);
      if (dice.Next(10'000) < int(chance * 10'000)) board[cell] = Draw(dice, bet);
    }
    left = board.size() > before ? spins : left - 1;
    // Overrides the fresh count, so the last respin of a full board says that none is left.
    if (int(board.size()) == cells) left = 0;
    respin.board = board;
    respin.left = left;
  }
  // Prizes are paid once, at the end, including those that opened the round.
  for (const auto& [cell, prize] : board) round.win += prize.pays;
  if (int(board.size()) == cells) round.grand = grand * bet / 100;
  round.win += round.grand;
  return round;
}

Json HoldAndWin::Window(engine::Random& dice, const Board& board, const std::vector<int>& fillers) const {
  Json window = Json::List();
  // Prizes share one symbol here; what they hold is in "windowmisc". Fillers take from the same
  // dice, so another number of picks changes the draws that follow.
  for (int cell = 0; cell < cells; ++cell) window.Add(board.contains(cell) ? symbol : dice.Pick(fillers));
  return window;
}

Json HoldAndWin::Answer(engine::Random& dice, const Respin& respin, const std::vector<int>& fillers,
                        const std::function<std::string(const Prize&)>& write) const {
  Json stops = Json::List();
  for (int cell = 0; cell < cells; ++cell)
    stops.Add(std::ranges::find(respin.turning, cell) == respin.turning.end() ? -1 : dice.Next(30));
  return Json::Object({{"window", Window(dice, respin.board, fillers)},
                       {"stops", std::move(stops)},
                       {"windowmisc", Texts(respin.board, write)},
                       {"respins_left", respin.left}});
}

// Goes up each reel from the bottom, with floor as the next free row. With 5 reels and 3 rows,
// prizes in cells 2 and 7 go to 7 and 12. One that already lies right isn't listed. Rows and reels
// must cover the board, or prizes outside them are lost.
Json HoldAndWin::Fall(Board& board, int reels, int rows) {
  Json drops = Json::List();
  Board after;
  for (int reel = 0; reel < reels; ++reel)
    for (int row = rows - 1, floor = rows - 1; row >= 0; --row) {
      int from = reel + row * reels, to = reel + floor * reels;
      auto prize = board.find(from);
      if (prize == board.end()) continue;
      after[to] = prize->second;
      if (from != to) drops.Add(Json::Object({{"from", from}, {"to", to}}));
      --floor;
    }
  board = std::move(after);
  return drops;
}

// One text for each cell, empty where no prize lies, so that it lines up with the window.
Json HoldAndWin::Texts(const Board& board, const std::function<std::string(const Prize&)>& write) const {
  Json texts = Json::List();
  for (int cell = 0; cell < cells; ++cell) {
    auto prize = board.find(cell);
    texts.Add(prize == board.end() ? std::string() : write(prize->second));
  }
  return texts;
}

std::string HoldAndWin::Prize::Text() const {
  return IsMoney() ? MoneyText(pays) : name.substr(0, 1) + engine::Lower(name.substr(1));
}

std::string HoldAndWin::Prize::Hundredths() const {
  // Rounded, because 4.35 * 100 is a little less than 435 in a double.
  return std::to_string(std::llround(std::atof(name.c_str()) * 100));
}

// A jackpot goes by its name in any unit. The prize "2.50" at a bet of 40 cents is "250" in
// Hundredths, "1.00" in Money and otherwise "2.50".
std::string HoldAndWin::Write(const Prize& prize) const {
  return !prize.IsMoney()       ? prize.name
         : unit == "Hundredths" ? prize.Hundredths()
         : unit == "Money"      ? MoneyText(prize.pays)
                                : prize.name;
}

Cents DealRespins(Deal& deal) {
  if (deal.data["respins"]["need"].Int() < 1) return 0;
  const HoldAndWin& rules = HoldAndWin::Of(deal.data["id"].Text());
  if (rules.upTo.empty()) return 0;  // nobody says what its prizes hold
  auto write = [&](const HoldAndWin::Prize& prize) { return rules.Write(prize); };
  HoldAndWin::Board board = rules.Label(deal.dice, deal.spin.window, deal.bet);
  // Set before the round is decided, so prizes show what they hold even when too few came.
  deal.output.Set("windowmisc", rules.Texts(board, write));
  if (!rules.Begins(board)) return 0;

  HoldAndWin::Round round = rules.Play(deal.dice, board, deal.bet);
  Json respins = Json::List(), paid = Json::List();
  for (const auto& one : round.respins) respins.Add(rules.Answer(deal.dice, one, rules.fillers, write));
  // The running sum goes on from the spin's win: after 2.00, prizes of 1.00 and 3.00 give 3.00 and
  // 6.00.
  Cents sum = deal.spin.Win();
  auto pay = [&](int cell, const std::string& name, Cents pays) {
    sum += pays;
    paid.Add(Json::Object(
        {{"pos", cell}, {"prize", name}, {"prize_value", MoneyText(pays)}, {"cumul_win", MoneyText(sum)}}));
  };
  // A board that was full at once has no respins to take the last one from.
  const HoldAndWin::Board& last = round.respins.empty() ? board : round.respins.back().board;
  int reels = int(deal.data["grid"]["reels"].Int(5));
  // Prizes are paid reel by reel from the top: with five reels cells 0, 5, 10, then 1, 6, 11.
  for (int reel = 0; reel < reels; ++reel)
    for (int cell = reel; cell < rules.cells; cell += reels)
      if (auto prize = last.find(cell); prize != last.end()) pay(cell, write(prize->second), prize->second.pays);
  if (round.grand > 0) {
    deal.output.Set("Grand", MoneyText(round.grand));
    if (deal.dice.Next(2)) pay(-1, "Grand", round.grand);  // some casinos leave it out of the list
  }
  // Holds the grand whether or not it was listed above.
  deal.spin.bonusWin += round.win;
  deal.output.Set("respins", std::move(respins))
      .Set("show_prize_pay", std::move(paid))
      .Set("respins_left", rules.spins);
  return round.win;
}

}  // namespace standin
