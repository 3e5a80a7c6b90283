#pragma once
#include <optional>
#include <string>
#include <vector>

#include "models/jackpot/JackpotStatusData.h"

namespace models {

struct JackpotWinDigitData {
  std::optional<long long> digit = maybe("digit");
  int reg = field("register");  // its place in the code
};

// The draw that is running.
struct JackpotTourRaffleData : IJackpotTourDates {
  std::string nextSelectDigitTime = field("nextSelectDigitTime");
  std::string startFirstPhase = field("startFirstPhase");
  std::string startSecondPhase = field("startSecondPhase");
  int tourNumber = field("tourNumber");
  std::vector<JackpotWinDigitData> winCodeDigits = field("winCodeDigits");  // drawn so far
  std::string winLeadDigits = field("winLeadDigits");
  std::string raffleOnlineLink = field("raffleOnlineLink");
  std::string startRaffleOnline = field("startRaffleOnline");

  const std::string& StartFirstPhase() const override { return startFirstPhase; }
  const std::string& StartSecondPhase() const override { return startSecondPhase; }
  unsigned GetDigit(int reg) const;  // 0 and an error line while it isn't drawn
};

// The player's way to the next code. The end of every play tells it too.
struct JackpotProgressData {
  int ahead = field("ahead");
  int codeCount = field("codeCount");
  int multiplier = field("multiplier");
  Decimal progress = field("progress");
  friend bool operator==(const JackpotProgressData&, const JackpotProgressData&) = default;
};

}  // namespace models
