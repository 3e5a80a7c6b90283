/*
 * Builds the requests for the season's rules, its texts and the saving of a wish. Rules and texts
 * are asked for in the player's language, whose code is read anew for each request.
 */
#include "features/holiday/HolidayRequests.h"

#include "engine/data/Localization.h"

namespace features::holiday {
namespace {

Json Locale() { return Json::Object({{"locale", Localization::Instance().LanguageCode()}}); }

}  // namespace

Request HolidayRequests::GetHolidayEventRules() {
  return Make(POST, {"GetHolidayEventRules", "/api/v2/dreams/getRule", nowhere}, Locale());
}

Request HolidayRequests::GetHolidayEventText() {
  return Make(POST, {"GetHolidayEventText", "/api/v2/dreams/getText", nowhere}, Locale());
}

Request HolidayRequests::SaveHolidayEvent(const std::string& letter) {
  return Make(POST, {"SaveHolidayEvent", "/api/v2/dreams/saveMessage", nowhere}, Json::Object({{"message", letter}}));
}

}  // namespace features::holiday
