#pragma once
#include <cstdlib>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "standin/Money.h"

namespace standin {

struct Deal;
using engine::Json;

// Prizes, and respins of single cells that hold them: drawn from "prizes" and "respins" of a game.json.
class HoldAndWin {
 public:
  struct Prize {
    std::string name;  // a jackpot, or so many bets: "2.5"
    Cents pays = 0;

    bool IsMoney() const { return std::atof(name.c_str()) > 0; }
    std::string Text() const;        // "12.50", or "Mini"
    std::string Hundredths() const;  // of the bet: "250"
  };
  using Board = std::map<int, Prize>;  // by cell
  struct Respin {
    std::vector<int> turning;
    Board board;  // after it
    int left = 0;
  };
  struct Round {
    std::vector<Respin> respins;
    Cents win = 0, grand = 0;  // the second is a part of the first: what a full board pays besides
  };

  static const HoldAndWin& Of(const std::string& game);  // by the folder's name
  explicit HoldAndWin(const Json& game);

  Board Label(engine::Random& dice, const std::vector<int>& window, Cents bet) const;  // the prizes of a window
  bool Begins(const Board& board) const { return need > 0 && int(board.size()) >= need; }
  Round Play(engine::Random& dice, Board board, Cents bet) const;

  // As most answers have them: a window of `cells`, whose others are drawn from `fillers`, and the texts beside it.
  Json Window(engine::Random& dice, const Board& board, const std::vector<int>& fillers) const;
  Json Texts(const Board& board, const std::function<std::string(const Prize&)>& write) const;

  // A respin as most answers have it: "window", "stops" (-1: the cell is held), "windowmisc", "respins_left".
  Json Answer(engine::Random& dice, const Respin& respin, const std::vector<int>& fillers,
              const std::function<std::string(const Prize&)>& write) const;
  // Everything lies as low as it can; says what fell from where.
  static Json Fall(Board& board, int reels, int rows);

  Prize Draw(engine::Random& dice, Cents bet) const;

  // "0.5", as the game's prizes are counted; a jackpot by its name.
  std::string Write(const Prize& prize) const;

  int Spins() const { return spins; }
  int Cells() const { return cells; }

 private:
  int cells, symbol, need, spins;
  std::string unit;
  double chance;
  Cents grand;                                       // hundredths of the bet
  std::vector<std::pair<std::string, Cents>> worth;  // by name
  std::vector<std::pair<size_t, int>> upTo;          // place in `worth`, sum of the weights
  std::vector<int> fillers;                          // symbols that are neither prizes, scatters nor wilds
  friend Cents DealRespins(Deal& deal);
};

// The plain kind, which a game with "respins" and no dealer of its own has: what its prizes hold, and the respins that
// enough of them begin. What those bring.
Cents DealRespins(Deal& deal);

}  // namespace standin
