/*
 * Looks up a drawn digit of the winning code by its register, whatever its position in the list.
 */
#include "models/jackpot/JackpotTourRaffleData.h"

#include "engine/base/Log.h"

namespace models {

unsigned JackpotTourRaffleData::GetDigit(int reg) const {
  auto found = std::ranges::find(winCodeDigits, reg, &JackpotWinDigitData::reg);
  if (found != winCodeDigits.end()) return static_cast<unsigned>(found->digit.value_or(0));
  MQLogger::LogError("No digit with register : " + std::to_string(reg));
  return 0;
}

}  // namespace models
