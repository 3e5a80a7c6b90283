/*
 * Turns milliseconds into a date and keeps a null apart from 0, which is the start of 1970.
 */
#include "models/jackpot/CollectableJackpotData.h"

namespace models {

DateTime ReadUnixTime(const Json& milliseconds) {
  return milliseconds.IsNull() ? DateTime() : DateTime::FromUnixMs(milliseconds.Int());
}

}  // namespace models
