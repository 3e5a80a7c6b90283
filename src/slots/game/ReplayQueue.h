#pragma once
#include "engine/data/Field.h"

namespace slots {

// A recorded spin or game. `Output` is one text that holds the spins line by line.
struct ReplayData {
  std::string Input = field("input");
  Json Output = raw("output");
  Decimal BetAmount = field("betAmount");
  Decimal PlayPrize = field("playPrize");
};

// The spins of a recorded game, each in the form of a play answer.
class ReplayQueue {
 public:
  void Load(const ReplayData& data);
  void Clear();
  bool IsFor(const ReplayData& data) const;
  std::optional<std::string> Next();
  const ReplayData& Data() const { return *current; }

 private:
  std::optional<ReplayData> current;
  std::deque<Json> spins;
};

}  // namespace slots
