#pragma once
#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "standin/Money.h"

namespace standin {

using engine::Json;

// Boards whose symbols fall, dealt from "cascades", "pays" and "wilds" of a game.json and the game's own strips:
//   "cluster": 5      so many neighbours win; "anywhere": 8 so many wherever they stand
//   "multipliers"     {"on": [10], …} these symbols always carry one, else any may by "chance" ("freeChance"); "values"
class Cascades {
 public:
  struct Board {
    std::vector<int> symbols, multipliers;           // 0: none
    Json Texts(const std::string& kind = "") const;  // "5" or kind + "5"
  };
  struct Win {
    int symbol;
    Cents pays;
    std::vector<int> cells;
  };
  struct Step {
    std::vector<Win> wins;
    Cents win = 0;
    std::vector<int> gone;
    Board before, after;
  };

  static const Cascades& Of(const std::string& game);  // by the folder's name
  Cascades(const Json& game, const Json& strips);

  Board Label(engine::Random& dice, std::vector<int> window, bool free) const;
  std::vector<Step> Play(engine::Random& dice, Board board, Cents bet, bool free) const;
  std::vector<Win> Wins(const std::vector<int>& window, Cents bet) const;
  int Count(const std::vector<int>& window, int symbol) const { return int(std::ranges::count(window, symbol)); }

 private:
  int Multiplier(engine::Random& dice, int symbol, bool free) const;
  void Gather(const std::vector<int>& window, int symbol, int cell, std::set<int>& group) const;

  int reels, rows, need;
  bool isCluster;
  std::set<int> wilds, labelled, apart;  // apart: neither wins nor carries anything by itself
  double chance, freeChance;
  std::map<int, std::vector<Cents>> pays;   // hundredths of the bet, by count from one
  std::vector<std::pair<int, int>> values;  // with the sum of the weights up to each
  std::vector<std::vector<int>> base, free;
};

}  // namespace standin
