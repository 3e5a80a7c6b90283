#pragma once
#include <deque>
#include <optional>
#include <string>

#include "engine/data/Field.h"

namespace slots {

// A recorded spin or game. `Output` is a single spin, or a text with one spin in each line.
struct ReplayData {
  std::string Input = field("input");
  Json Output = raw("output");
  Decimal BetAmount = field("betAmount");
  Decimal PlayPrize = field("playPrize");
  float AnswersAfter = 1;  // seconds from the start of each spin
};

// The spins of a recorded game, one after the other, in the form of answers to a play.
class ReplayQueue {
 public:
  void Load(const ReplayData& data);
  void Clear();
  bool IsFor(const ReplayData& data) const;
  std::optional<Json> Next();
  const ReplayData& Data() const { return *current; }

 private:
  struct Spin {
    Json output;
    Decimal prize = 0;
  };
  void Add(Json output);
  void ShareOutPrize();

  std::optional<ReplayData> current;
  std::deque<Spin> spins;
};

}  // namespace slots
