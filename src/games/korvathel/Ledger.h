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
  bool HasStage(const std::string& stage) const { return stages.find(stage + "=") != std::string::npos; }
  // The sum is taken over as it is: who comes back has won it before.
  static void Set(engine::Decimal before, engine::Decimal now, const std::string& reason);
  void Check(engine::Decimal cumulWin);  // and it is over
  void Drop() { isOpen = false; }

 private:
  void Enter(engine::Decimal amount, const std::string& stage, const std::string& more);
  bool isOpen = false;
  std::string context, stages;
  engine::Decimal start = 0, added = 0;
};

}  // namespace games::korvathel
