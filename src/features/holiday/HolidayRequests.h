/*
 * Declares the holiday page's four requests; a call only builds one, and the caller decides when
 * and how it is sent.
 */
#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/holiday/Holiday.h"

namespace features::holiday {

// Wishes for a holiday.
struct HolidayRequests {
  static Request GetHolidayEventInfo() { return Make(GET, {"GetHolidayEvent", "/api/v2/dreams/getMessage", nowhere}); }
  static Request GetHolidayEventRules();
  static Request GetHolidayEventText();
  static Request SaveHolidayEvent(const std::string& letter);
};

}  // namespace features::holiday
