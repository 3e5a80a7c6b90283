#include "features/vip/privileges/VipRuleTexts.h"

#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/vip/VipManager.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "services/text/MoneyText.h"
#include "services/text/TimeLib.h"

namespace features::vip {

namespace {

// "until 31 March", for what is over as `next` begins. East of the casino's clock his own first of January begins some
// hours earlier. "Until 31 December" would promise him a year then: it ends today.
std::string Until(const char* term, DateTime next) {
  return Format(Term(term), DayAndMonth(std::max(next.AddDays(-1), ServerNowLocal().Date())));
}

// The day from which it counts: who has this status already renews it from its end on, perhaps a month's last second.
DateTime BeginOf(const UserSubscriptionRule& rule) {
  const auto& own = GetModel<ProfileModel>()->ProfileData.subscription;
  const auto end = own && own->VipStatus == rule.VipStatus ? FindTimeSince1970(own->EndTime) : std::nullopt;
  return std::max(ServerNow(), end ? end->AddSeconds(1) : ServerNow());
}

DateTime MonthAfter(const DateTime& day) { return DateTime(day.Year(), day.Month(), 1).AddMonths(1); }

std::string EndOf(const UserSubscriptionRule& rule, const char* forever, const char* monthEnd, const char* yearEnd) {
  if (rule.DaysPeriodType() == DaysPeriodEnumType::Forever) return Term(forever);
  return rule.DaysPeriodType() == DaysPeriodEnumType::MonthEnd
             ? Until(monthEnd, MonthAfter(BeginOf(rule)))
             : Until(yearEnd, DateTime(BeginOf(rule).Year() + 1, 1, 1));
}

}  // namespace

DateTime NextMonth() { return MonthAfter(ServerNow()); }

std::string DurationOf(const UserSubscriptionRule& rule) {
  int days = rule.DaysPeriod();
  if (rule.DaysPeriodType() == DaysPeriodEnumType::Normal)
    return days < 0 ? "" : Format(Term("DaysEnding0"), days, GetLocalizationDay(days));
  return EndOf(rule, "VipTopTo_forever", "VipTopTo_MonthEnd", "VipTopTo_YearEnd");
}

std::string GetVipText(const UserSubscriptionRule& rule) {
  int days = rule.DaysPeriod();
  if (rule.DaysPeriodType() == DaysPeriodEnumType::Normal)
    return Format(Term("VipGet"), days, Upper(GetLocalizationDay(days)));
  return EndOf(rule, "GetForever", "GetForMonthEnd", "GetForYearEnd");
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
