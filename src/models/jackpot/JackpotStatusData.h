#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace models {

struct JackpotTourStatus {
  int id = field("id");
  int number = field("number");
  int codesLimit = field("codesLimit");
  int progressBetSum = field("progressBetSum");  // bets worth one code
  std::string status = field("status");
  friend bool operator==(const JackpotTourStatus&, const JackpotTourStatus&) = default;
};

// When the two phases of a draw began: milliseconds since 1970 or a date.
struct IJackpotTourDates {
  virtual ~IJackpotTourDates() = default;
  virtual const std::string& StartFirstPhase() const = 0;
  virtual const std::string& StartSecondPhase() const = 0;
};

// The last draw, as long as its result is to be shown.
struct LastJackpotTourPrizeData : IJackpotTourDates {
  int tourId = field("tourId");
  int tourNumber = field("tourNumber");
  bool owner = field("owner");  // the player's own code won
  std::string prizeName = field("prizeName");
  std::string prizeType = field("prizeType");
  std::string winCode = field("winCode");
  std::string startFirstPhase = field("startFirstPhase");
  std::string startSecondPhase = field("startSecondPhase");

  const std::string& StartFirstPhase() const override { return startFirstPhase; }
  const std::string& StartSecondPhase() const override { return startSecondPhase; }
  bool operator==(const LastJackpotTourPrizeData& other) const;  // of the dates only whether there are any
};

struct JackpotStatusData {
  std::string jackpotStatus = field("jackpotStatus");
  std::string jackpotStartDate = field("jackpotStartDate");
  std::vector<JackpotTourStatus> jackpotTours = field("jackpotTours");
  std::optional<LastJackpotTourPrizeData> lastTourPrize = maybe("lastTourPrize");
  int tourCodesLeft = field("tourCodesLeft");
  int tourMultiplier = field("tourMultiplier");
  float widgetWinAmount = field("widgetWinAmount");  // the progress after which a game shows the jackpot
  float widgetWinAmountSlot = field("widgetWinAmountSlot");

  bool operator==(const JackpotStatusData& other) const;
};

}  // namespace models
