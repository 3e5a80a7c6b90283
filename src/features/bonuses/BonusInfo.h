#pragma once
#include <algorithm>
#include <cmath>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Field.h"
#include "features/bonuses/Bonuses.h"

namespace features::bonuses {

NAMED_ENUM(BonusMoneyType, FIRST_DEPOSIT = 0, EVERY_DEPOSIT = 1)
NAMED_ENUM(BonusMoneyAccountStatus, ACTIVATED = 0, IN_PROGRESS = 1, PREPARED = 2, COMPLETED = 3, CANCELED = 4,
           FINISHED = 5)

// A bonus that can be taken.
struct BonusInfo {
  int id = field("id");
  std::string title = field("title");
  BonusMoneyType type = field("type", BonusMoneyType::EVERY_DEPOSIT);
  Decimal minDepositAmount = field("minDepositAmount"), maxBonusAmount = field("maxBonusAmount");  // 0: no limit
  double multiplier = field("multiplier");  // 1.5: half as much again on top of the deposit
  double maxWithdrawBonusMultiplier = field("maxWithdrawBonusMultiplier");
  int wageringNumber = field("wageringNumber");                   // how often it must be played
  std::vector<std::string> allowedGames = field("allowedGames");  // by their names at the casino; none: all

  Decimal For(const Decimal& deposit) const {
    Decimal bonus = (deposit * Decimal(multiplier)).Rounded(2);
    return maxBonusAmount > 0 ? std::min(bonus, maxBonusAmount) : bonus;
  }
  int Percent() const { return static_cast<int>(std::lround(multiplier * 100)); }
  friend bool operator==(const BonusInfo&, const BonusInfo&) = default;
};

// A bonus that was taken. Its words: from the casino's list, others cost this entry.
struct BonusHistoryInfo {
  int id = field("id");
  std::optional<BonusMoneyAccountStatus> status =
      ParseEnum<BonusMoneyAccountStatus>(static_cast<std::string>(field("status")));
  Decimal balance = field("balance"), initBalance = field("initBalance");
  Decimal wageringBalance = field("wageringBalance"), wageringMinBalance = field("wageringMinBalance");
  std::string wageringStartTime = field("wageringStartTime"), wageringEndTime = field("wageringEndTime"),
              createdAt = field("createdAt"), closedAt = field("closedAt");
  std::string finishCode = field("finishCode");      // why it has ended
  Decimal withdrawAmount = field("withdrawAmount");  // what was left of it, and is his own money since
  BonusInfo rule = ForHim(field("rule"), field("allowedGames"));

  bool Is(BonusMoneyAccountStatus wanted) const { return status == wanted; }
  bool IsOpen() const {  // it waits for its deposit, or is played
    return Is(BonusMoneyAccountStatus::ACTIVATED) || Is(BonusMoneyAccountStatus::IN_PROGRESS);
  }
  // The rule may name other games by now than when he took it.
  static BonusInfo ForHim(BonusInfo rule, std::vector<std::string> games) {
    if (!games.empty()) rule.allowedGames = std::move(games);
    return rule;
  }
  friend bool operator==(const BonusHistoryInfo&, const BonusHistoryInfo&) = default;
};

}  // namespace features::bonuses
