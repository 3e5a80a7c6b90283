/*
 * Reads the casino's words for prizes, works out how far the time of a past campaign has run, and
 * writes prize amounts as text. PartGone builds on NextToExpire, so both speak of the same prize.
 * Both compare with ServerNow() on each call, so their results change as time passes.
 */
#include "features/promo/PromoRecords.h"

#include "core/prizes/PrizeNames.h"
#include "core/time/ServerClock.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "services/text/MoneyText.h"
#include "services/text/NumeralEndingHelper.h"

namespace features::promo {

PrizeIconType ReadTypePrize(const std::string& name) {
  std::string word = Upper(name);
  if (auto prize = FindWord(ParserTypePrize, word)) return *prize;
  if (word.find("SECRET_WHEEL") != word.npos) return PrizeIconType::SecretWheel;
  if (!name.empty()) MQLogger::LogError("Can't Parse " + name + " to PrizeIconType");
  return PrizeIconType::None;
}

const PromoHistoryPrize* HistoryCampaignItemData::NextToExpire() const {
  const PromoHistoryPrize* next = nullptr;
  // Of prizes that expire together the first in the list stays. The pointer leads into Prizes and
  // is good only while that vector is unchanged.
  for (const auto& prize : Prizes)
    if (!prize.Used && prize.Expired.ToUtc() > ServerNow() && (!next || prize.Expired < next->Expired)) next = &prize;
  return next;
}

int HistoryCampaignItemData::PartGone() const {
  const auto* next = NextToExpire();
  if (!next) return -1;
  double total = (next->Expired - next->Received).TotalSeconds(),
         gone = (ServerNow() - next->Received.ToUtc()).TotalSeconds();
  // With 10 days in total and 2.5 gone this gives 25. A receipt that lies ahead of the server's
  // clock counts as 0, and a span of zero or less gives -1.
  return total > 0 && gone < total ? static_cast<int>(100 * std::max(gone, 0.0) / total) : -1;
}

std::string GetAmountPrize(PrizeIconType prize, int amount) {
  bool isStatus = prize == PrizeIconType::VipBronze || prize == PrizeIconType::VipSilver ||
                  prize == PrizeIconType::VipGold || prize == PrizeIconType::VipDiamond;
  if (prize == PrizeIconType::Money) return MoneyText(amount);
  if (!isStatus) return "x" + AmountText(amount);
  // 56 days are 2 months and 35 are 5 weeks, but 28 are 4 weeks and 7 stay 7 days, so no unit is
  // ever counted as one.
  bool isMonths = amount > 28 && amount % 28 == 0, isWeeks = amount >= 14 && amount % 7 == 0;
  int count = amount / (isMonths ? 28 : isWeeks ? 7 : 1);
  std::string ending = isMonths ? "MonthEnding" : isWeeks ? "WeekEnding" : "DayEnding";
  auto word = [&](const char* number) { return Term(ending + number); };
  return std::to_string(count) + " " + NumeralEndingHelper(word("1"), word("2"), word("3")).GetTicketLeftEnding(count);
}

}  // namespace features::promo
