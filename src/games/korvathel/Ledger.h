#pragma once
#include <string>
#include <vector>

#include "slots/kit/round/LineOutput.h"

namespace games::korvathel {

// Writes to the log what the player has seen won in each step of a round, and in the end whether that is what the
// casino has paid. It helps those who have to explain a win later.
class WinLedger {
 public:
  void Begin(std::string context, engine::Decimal counter);
  void Add(engine::Decimal amount, const std::string& stage);
  void AddLines(const std::vector<slots::LineWin>& wins, const std::string& stage);
  bool HasStage(const std::string& stage) const { return stages.find(stage + "=") != std::string::npos; }
  // Notes that WIN was set to another sum, as when the player comes back to a round.
  static void Set(engine::Decimal before, engine::Decimal now, const std::string& reason);
  void Check(engine::Decimal cumulWin);  // ends the round
  void Drop() { isOpen = false; }

 private:
  void Enter(engine::Decimal amount, const std::string& stage, const std::string& more);
  bool isOpen = false;
  std::string context, stages;
  engine::Decimal start = 0, added = 0;
};

}  // namespace games::korvathel
