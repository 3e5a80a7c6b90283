#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/base/Decimal.h"
#include "engine/data/Json.h"

namespace play {

// A game's pay tables by bet, as the lobby data send them ("coeffs").
class IBetWinsModel {
 public:
  virtual ~IBetWinsModel() = default;
  virtual void Parse(Decimal betAmount, const Json& betData) = 0;
  virtual Decimal GetWinValue(Decimal bet, int column, int row) const = 0;  // rows count from 1; 0 for what isn't there
  // All that a table without symbols pays: for what (a number of hits, or only its place), and how much.
  virtual std::vector<std::pair<int, Decimal>> WinsAt(Decimal bet) const { return {}; }
};

// By symbol (the column): what 1, 2, 3 and more of it pay.
class SlotBetWinsModel : public IBetWinsModel {
 public:
  using Wins = std::map<int, std::vector<Decimal>>;
  void Parse(Decimal betAmount, const Json& betData) override;
  Decimal GetWinValue(Decimal bet, int column, int row) const override;
  const Wins& WinsOf(Decimal bet) const;  // of a bet that isn't there: those of the lowest

 private:
  std::map<Decimal, Wins> wins;
};

// A grid.
class ZarvelBetWinsModel : public IBetWinsModel {
 public:
  using Grid = std::vector<std::vector<Decimal>>;
  void Parse(Decimal betAmount, const Json& betData) override;
  Decimal GetWinValue(Decimal bet, int column, int row) const override;
  std::vector<std::pair<int, Decimal>> WinsAt(Decimal bet) const override;
  static std::vector<std::pair<int, Decimal>> WinsOf(const Grid& table);  // its last column, by rows

 private:
  std::map<Decimal, Grid> data;
};

// One row of wins. Of scratch tickets the first amount is one that wins nothing, whatever stands there.
class SimpleBetWinsModel : public IBetWinsModel {
 public:
  explicit SimpleBetWinsModel(size_t first = 0) : first(first) {}
  void Parse(Decimal betAmount, const Json& betData) override;
  Decimal GetWinValue(Decimal bet, int column, int row) const override;
  std::vector<std::pair<int, Decimal>> WinsAt(Decimal bet) const override;

 private:
  size_t first;
  std::map<Decimal, std::vector<Decimal>> data;
};

// The model of each game, one for as long as the client runs. A game that registers none has a slot's.
class RulesBetPageModelGamesMap {
 public:
  static void RegisterGame(const std::string& id,
                           const std::function<std::shared_ptr<IBetWinsModel>()>& betWinModelProvider);
  static std::shared_ptr<IBetWinsModel> GetModel(GameName name);
};

}  // namespace play
