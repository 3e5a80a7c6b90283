#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/holiday/Holiday.h"

namespace features::holiday {

// Wishes for a holiday.
struct HolidayRequests : Builders {
  static Request GetHolidayEventInfo() { return Make(GET, Key::GetHolidayEvent); }
  static Request GetHolidayEventRules();
  static Request GetHolidayEventText();
  static Request SaveHolidayEvent(const std::string& letter);
};

}  // namespace features::holiday
