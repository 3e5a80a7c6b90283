#include "features/holiday/HolidayRequests.h"

#include "engine/data/Localization.h"

namespace features::holiday {
namespace {

Json Locale() { return Json::Object({{"locale", Localization::Instance().LanguageCode()}}); }

}  // namespace

Request HolidayRequests::GetHolidayEventRules() { return Make(POST, Key::GetHolidayEventRules, Locale()); }

Request HolidayRequests::GetHolidayEventText() { return Make(POST, Key::GetHolidayEventText, Locale()); }

Request HolidayRequests::SaveHolidayEvent(const std::string& letter) {
  return Make(POST, Key::SaveHolidayEvent, Json::Object({{"message", letter}}));
}

}  // namespace features::holiday
