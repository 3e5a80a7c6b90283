/*
 * Decides when two jackpot answers count as equal, leaving out differences too small or too
 * unimportant to matter.
 */
#include "models/jackpot/JackpotStatusData.h"

namespace models {

bool LastJackpotTourPrizeData::operator==(const LastJackpotTourPrizeData& other) const {
  // A date that moves is no change, but one that appears or vanishes is.
  return startFirstPhase.empty() == other.startFirstPhase.empty() &&
         startSecondPhase.empty() == other.startSecondPhase.empty() && tourId == other.tourId &&
         tourNumber == other.tourNumber && owner == other.owner && prizeName == other.prizeName &&
         prizeType == other.prizeType && winCode == other.winCode;
}

bool JackpotStatusData::operator==(const JackpotStatusData& other) const {
  // Floats are equal within a thousandth: 0.5 and 0.5005 are, 0.5 and 0.502 are not. The tours and
  // the last prize use their own ==, and two absent prizes are equal.
  auto near = [](float a, float b) { return std::abs(a - b) < 0.001f; };
  return jackpotStatus == other.jackpotStatus && jackpotStartDate == other.jackpotStartDate &&
         near(widgetWinAmount, other.widgetWinAmount) && near(widgetWinAmountSlot, other.widgetWinAmountSlot) &&
         jackpotTours == other.jackpotTours && lastTourPrize == other.lastTourPrize &&
         tourCodesLeft == other.tourCodesLeft && tourMultiplier == other.tourMultiplier;
}

}  // namespace models
