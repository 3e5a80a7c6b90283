#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace play {

// A change of one account of bonus money, told with the end of a game.
struct BonusMoneyChanges {
  int id = field("id");
  Decimal withdrawAmount = field("withdrawAmount");
  std::string wageringStartTime = field("wageringStartTime");
  std::string type = field("type");
  std::string status = field("status");
  std::string finishCode = field("finishCode");
};

// The answer to a finished game. Its balances have reached the models before anybody reads it.
struct FinishGameResponse {
  Json jackpotProgress = raw("jackpotProgress");
  std::optional<int> trialBetsDelta = maybe("trialBetsDelta");
  Json playerBalance = raw("playerBalance");
  std::optional<std::vector<BonusMoneyChanges>> bonusMoneyChanges = maybe("bonusMoneyChanges");
  // The casino has no unfinished play any more: free spins that are still counted here were played on another device.
  bool areFreeSpinsOver = false;
  bool wasEndedElsewhere = false;  // whether the play was ended on another device before
};

}  // namespace play
