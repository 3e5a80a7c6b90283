#pragma once
#include <string>
#include <vector>

#include "api/ReadAnswer.h"
#include "core/pages/PageNameMapping.h"
#include "core/prizes/PrizeNames.h"
#include "core/time/DateTimeExtensions.h"
#include "core/time/ServerClock.h"
#include "engine/base/Text.h"
#include "features/sparks/Sparks.h"
#include "models/profile/AvatarSettingsData.h"

// What the casino says about sparks.
namespace features::sparks {

// Prizes come by their names or as currencies: "RUBY", "TYPE_20".
inline MetaCurrency CurrencyOf(const std::string& word) {
  auto prize = FindWord(ParserTypePrize, word);
  for (auto [currency, same] : BridgerCurrency)
    if (prize == same) return currency;
  return FindWord(ParserCurrency, word).value_or(Sparks);
}
inline PageId PageOf(const std::string& slot) { return PageNameMapping::GetPageId(Lower(slot)); }

struct AmountType {
  Decimal Amount = field("amount");
  MetaCurrency Currency = CurrencyOf(field("type"));
};

struct GameWithSparksData {
  PageId GameWithSpark = PageOf(field("slot"));
  bool Played = field("played");  // in this period
};

// The raffle that runs.
struct MainSparksData {
  long long CrystalAmount = field("prizePool");
  DateTime TimeToDraw = DateOf(field("periodEnd"));
  bool HaveEnablePinata = field("pinataAvailable");
  std::vector<GameWithSparksData> GameWithSparks = field("sparklingSlots");
  float MinerMultiplier = field("minerMultiplier"), DailyMultiplier = field("dailyMultiplier");
  int BetsRemainingForActiveDay = field("betsRemainingForActiveDay");  // below 1: the day counts already
};

struct MySparkHistory {
  DateTime DateDraw = DateOf(field("periodStart"));
  AmountType Prize = field("won"), Collected = field("collected");
};

struct TopWinSparkHistory {
  AmountType Prize = field("prize"), Collected = field("collected");
  AvatarSettingsData AvatarData = field("profile");
  bool ItsMe = field("me");
};

// What the last raffle brought this player.
struct WinPopupSparksData {
  DateTime DateDraw = DateOf(field("lastRaffleDate"));
  AmountType Prize = field("won"), Collected = field("collected");
};

struct PinataDataPage {
  bool Available = field("available");
  DateTime NextAvailableAt = DateOf(field("nextAvailableAt"));
};

// What an open pinata held.
struct PinataPrizeData {
  struct Balance {
    std::vector<AmountType> Amount = field("amount");
  };
  features::sparks::PinataPrizeData::Balance Balance = field("balance");
};

struct SparkLobbyData {
  std::string startTime = field("startTime");
  DateTime TimeToDraw = startTime.empty() ? DateTime() : DateOf(startTime);
  bool HaveDraw = TimeToDraw.ToUtc() > ServerNow();
};

}  // namespace features::sparks
