#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/names/PrizeIconType.h"
#include "core/names/VipStatus.h"
#include "engine/data/Field.h"
#include "features/vip/Vip.h"

namespace features::vip {

std::optional<VipStatus> ReadStatus(const std::string& name);  // in any case of letters; nothing for an unknown one

// What a month asks for one status.
struct VipStatusConfigData {
  std::optional<VipStatus> Status = ReadStatus(field("vipStatus"));
  Decimal MonthDepositSum = field("currentMonthBetsSum");
  int MonthActivityDays = field("currentMonthActivityDays");
};

// How far the month's play has come.
struct VipStatusProgressData {
  Decimal CurrentMonthDepositSum = field("currentMonthBetsSum");
  int CurrentMonthActivityDays = field("currentMonthActivityDays");
  std::vector<VipStatusConfigData> Config = field("configs");

  const VipStatusConfigData* GetConfigByStatus(VipStatus status) const;  // nothing when the casino asks nothing for it
};

// A pack of prizes that fills with play.
struct BonusPackItem {
  PrizeIconType CurrencyType = PrizeIconType::None;
  int MaxAmount = 0, AccruedAmount = 0;
};

// A mark on the scale of the daily prize: from this sum of bets on it pays so many.
struct MilestoneData {
  Decimal ValueOnSlider;
  int BonusCount = 0;
  PrizeIconType PrizeIconType = PrizeIconType::None;
};

struct MilestoneProgressData {
  std::vector<MilestoneData> SliderValue;
  Decimal MaxValueSlider;  // at the right end
};

struct AccumulatedCurrency {
  int Amount = field("amount");
  int DaysPeriod = field("daysPeriod");  // 0: none is named
};

// The daily prize, and the day's bets towards it.
struct UserDailySumBet {
  PrizeIconType BonusCurrencyType = ReadPrize(field("currencyType"));
  Decimal CurrentAmountBet = field("currentAmount");
  vip::MilestoneProgressData MilestoneProgressData = ReadMilestones(raw("intervals"), BonusCurrencyType);
  vip::AccumulatedCurrency AccumulatedCurrency = field("accumulatedCurrency");

  static PrizeIconType ReadPrize(const std::string& name);  // an unknown one is logged and `None`

 private:
  static vip::MilestoneProgressData ReadMilestones(const Json& intervals, PrizeIconType prize);
};

// What the player's status pays.
struct VipStatusPopupProgressData {
  std::vector<vip::BonusPackItem> BonusPackItem = ReadPacks(raw("progressEntries"), raw("metaMoneyProgressEntries"));
  std::vector<UserDailySumBet> UserDailySumBets = field("intervalProgressEntries");
  std::optional<VipStatus> NextMonthVipStatus = ReadStatus(field("nextMonthVipStatus"));

 private:
  static std::vector<vip::BonusPackItem> ReadPacks(const Json& packs, const Json& metaMoneyPacks);
};

}  // namespace features::vip
