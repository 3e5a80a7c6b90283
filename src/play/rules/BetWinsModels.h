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
  // Rows count from 1; 0 if there is no such win.
  virtual Decimal GetWinValue(Decimal bet, int column, int row) const = 0;
  // All rows of a table without symbols, each with its number of hits or its place among the wins.
  virtual std::vector<std::pair<int, Decimal>> WinsAt(Decimal bet) const { return {}; }
};

// The pay table of a slot. A column is a symbol, and a row is how many of it win.
class SlotBetWinsModel : public IBetWinsModel {
 public:
  using Wins = std::map<int, std::vector<Decimal>>;
  void Parse(Decimal betAmount, const Json& betData) override;
  Decimal GetWinValue(Decimal bet, int column, int row) const override;
  const Wins& WinsOf(Decimal bet) const;  // if there is no such bet, those of the lowest

 private:
  std::map<Decimal, Wins> wins;
};

// The pay table of a game that sends a grid of wins.
class ZarvelBetWinsModel : public IBetWinsModel {
 public:
  using Grid = std::vector<std::vector<Decimal>>;
  void Parse(Decimal betAmount, const Json& betData) override;
  Decimal GetWinValue(Decimal bet, int column, int row) const override;
  std::vector<std::pair<int, Decimal>> WinsAt(Decimal bet) const override;
  static std::vector<std::pair<int, Decimal>> WinsOf(const Grid& table);  // the last column, but only what wins

 private:
  std::map<Decimal, Grid> data;
};

// A pay table with a single row. For scratch tickets the first amount counts as no win, whatever it is.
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

// The model for each game's pay table. A game that registers none gets that of a slot.
class RulesBetPageModelGamesMap {
 public:
  static void RegisterGame(const std::string& id,
                           const std::function<std::shared_ptr<IBetWinsModel>()>& betWinModelProvider);
  static std::shared_ptr<IBetWinsModel> GetModel(GameName name);
};

}  // namespace play
