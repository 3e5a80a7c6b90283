#pragma once
#include "core/Names.h"
#include "engine/data/Json.h"

namespace play {

// A game's pay tables by bet, as the lobby data send them ("coeffs").
class IBetWinsModel {
 public:
  virtual ~IBetWinsModel() = default;
  virtual void Parse(float betAmount, const Json& betData) = 0;
  virtual double GetWinValue(float bet, int column, int row) const = 0;  // rows count from 1; 0 for what isn't there
};

// By symbol (the column): what 1, 2, 3 and more of it pay.
class SlotBetWinsModel : public IBetWinsModel {
 public:
  using Wins = std::map<int, std::vector<double>>;
  void Parse(float betAmount, const Json& betData) override;
  double GetWinValue(float bet, int column, int row) const override;
  const Wins& WinsOf(float bet) const;  // of a bet that isn't there: those of the lowest

 private:
  std::map<float, Wins> wins;
};

// A grid.
class ZarvelBetWinsModel : public IBetWinsModel {
 public:
  using Grid = std::vector<std::vector<double>>;
  void Parse(float betAmount, const Json& betData) override;
  double GetWinValue(float bet, int column, int row) const override;
  const std::map<float, Grid>& Data() const { return data; }

 private:
  std::map<float, Grid> data;
};

// One row of wins.
class SimpleBetWinsModel : public IBetWinsModel {
 public:
  void Parse(float betAmount, const Json& betData) override;
  double GetWinValue(float bet, int column, int row) const override;
  const std::map<float, std::vector<double>>& Data() const { return data; }

 private:
  std::map<float, std::vector<double>> data;
};

// The model of each game, one for as long as the client runs. A game that registers none has a slot's.
class RulesBetPageModelGamesMap {
 public:
  static void RegisterGame(GameName name, const std::function<std::shared_ptr<IBetWinsModel>()>& betWinModelProvider);
  static std::shared_ptr<IBetWinsModel> GetModel(GameName name);
};

}  // namespace play
