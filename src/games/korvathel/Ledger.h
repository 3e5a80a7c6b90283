#pragma once
#include <string>
#include <vector>

#include "slots/kit/round/LineOutput.h"

namespace games::korvathel {

// What the player saw won in a round, step by step, beside what the casino says. It only writes to the log, for whoever
// is asked about a win later.
class WinLedger {
 public:
  void Begin(std::string context, engine::Decimal counter);
  void Add(engine::Decimal amount, const std::string& stage);
  void AddLines(const std::vector<slots::LineWin>& wins, const std::string& stage);
  void Check(engine::Decimal cumulWin);  // and it is over
  void Drop() { isOpen = false; }

 private:
  bool isOpen = false;
  std::string context, stages;
  engine::Decimal start = 0, added = 0;
};

}  // namespace games::korvathel
