#include "features/vip/privileges/VipRuleTexts.h"

#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "features/vip/VipManager.h"
#include "services/text/MoneyText.h"
#include "services/text/TimeLib.h"

namespace features::vip {

DateTime NextMonth() {
  const DateTime today = ServerNowLocal();
  return DateTime(today.Year(), today.Month(), 1).AddMonths(1);
}

std::string DurationOf(const UserSubscriptionRule& rule) {
  Localization& words = Localization::Instance();
  switch (rule.DaysPeriodType()) {
    case DaysPeriodEnumType::Forever:
      return words.GetTranslation("VipTopTo_forever");
    case DaysPeriodEnumType::MonthEnd:
      return Format(words.GetTranslation("VipTopTo_MonthEnd"), DayAndMonth(NextMonth().AddDays(-1)));
    case DaysPeriodEnumType::YearEnd:
      return words.GetTranslation("VipTopTo_YearEnd");
    case DaysPeriodEnumType::Normal:
      break;
  }
  int days = rule.DaysPeriod();
  return days < 0 ? "" : Format(words.GetTranslation("DaysEnding0"), days, GetLocalizationDay(days));
}

std::optional<RuleTexts> GetRuleTexts(const UserSubscriptionRule& rule) {
  auto text = Localization::Instance().FindTranslation("VipRule_" + rule.Rule);
  if (!text) {
    if (rule.Rule != trialRule) MQLogger::LogWarning("Nobody knows the VIP rule " + rule.Rule + ": it isn't shown");
    return std::nullopt;
  }
  RuleTexts texts;
  std::string value = rule.Rule == depositRule ? MoneyText(rule.Value) : AmountText(rule.Value);
  texts.description = Format(*text, value, VipManager::GetFriendsStringEnd(rule.Value));
  texts.duration = DurationOf(rule);
  return texts;
}

}  // namespace features::vip
