#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "slots/kit/round/LineOutput.h"

// The casino's answer to a spin of Travessin. Its amounts of money aren't rounded.
namespace games::travessin {
using namespace slots;

constexpr int wild = 9, activatorWild = 10, blank = 12, reels = 4;

// The kinds of prizes, in the order in which they are given out.
enum class PrizeKind { Cash, Multiplier, FreeSpins, WildSymbols, Other };

// The prize above a reel.
struct TravessinPrize {
  PrizeKind Kind = PrizeKind::Cash;
  int Reel = -1;
  Decimal Value;  // an amount, a factor, or how many spins or wilds
  TravessinPrize();
  TravessinPrize(PrizeKind kind, int reel, Decimal value) : Kind(kind), Reel(reel), Value(value) {}
};

struct TravessinSpecialGame {
  std::string Type = field("type");
  std::vector<TravessinPrize> Prizes = field("prizes");
  std::optional<std::vector<int>> Activated;  // the reels whose prizes are won; without a value, all are

  TravessinSpecialGame();
  bool IsActivated(int reel) const;
  std::vector<TravessinPrize> GetActivatedPrizesSorted() const;  // without wild symbols, which are given out earlier
  std::vector<TravessinPrize> GetActivatedWildPrizes() const;

 private:
  std::vector<TravessinPrize> Sorted(bool wilds) const;
  void ReadTyped(const Json& positions);
  void ReadNumeric(const Json& positions);
};

Decimal GetMultiplierSum(const std::vector<TravessinPrize>& prizes);  // 1 if there are no multipliers

// A cell whose symbol changes after the reels have stopped.
struct TravessinChangeSymbol {
  int Position = field("position", -1), Symbol = -1, Previous = -1;
  TravessinChangeSymbol();
  void Apply(std::vector<int>& window) const { Put(Symbol, window); }
  void ApplyReverse(std::vector<int>& window) const { Put(Previous, window); }

 private:
  void Put(int symbol, std::vector<int>& window) const;
};

struct PlayTravessinOutputParam : LineOutput {
  std::vector<int> GameField = field("game_field");  // after all changes; the reels land on `Window`
  std::vector<TravessinChangeSymbol> FieldManipulations = field("field_manipulations");
  TravessinSpecialGame SpecialGame = Default<TravessinSpecialGame>();
  Decimal ExactResultWin, SumLineWinsExact;
  int AwardedFreeSpins = 0;
  // Whether the answer has these values. If not, they are calculated from the spins before.
  bool HasFreespinsLeft = false, HasCumulWin = false;

  PlayTravessinOutputParam();
  Decimal GetCashForReelExact(int reel) const;
  bool HasBonus() const override { return AwardsFreeSpins(); }
  const std::vector<int>& LastWindow() const override { return GameField; }

 private:
  void ReadLines();
  void ReadWins();
  Decimal SumCashWinsExact() const;
  std::map<int, Decimal> specialGameWins;  // by reel
  std::optional<Decimal> specialGameSum;
};

// Chooses which prizes are hidden until they are won. This is only for suspense, and changes no win.
struct TravessinMysteryConfig {
  float ChanceWithoutActivatedPrize = field("chanceWithoutActivatedPrize", 0.5f);
  float ChanceWithActivatedPrize = field("chanceWithActivatedPrize", 0.5f);
  int MysteryCount = field("mysteryCount", 1);

  // `roll` is a random number from 0 to 1, and `next` returns a random number below its argument. The player waits for
  // the first reel that is returned.
  std::vector<int> SelectReels(std::vector<int> candidates, bool hasActivated, float roll,
                               const std::function<int(int)>& next) const;
};

}  // namespace games::travessin
