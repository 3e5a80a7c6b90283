#pragma once
#include <optional>
#include <string>
#include <vector>

#include "api/ReadAnswer.h"
#include "core/names/PrizeIconType.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/data/Field.h"
#include "features/promo/Promo.h"

// What the casino says of codes, and of campaigns that are over.
namespace features::promo {

// In any case of letters; None, and an error line, for an unknown one.
PrizeIconType ReadTypePrize(const std::string& name);

// A prize of a promo code. Of a VIP status `Amount` says the days.
struct PromoPrize {
  PrizeIconType PrizeType = ReadTypePrize(field("bonus"));
  int Amount = field("count");
};

struct UserPromoCode {
  int Id = field("id");
  std::string Code = field("code");
  std::vector<PromoPrize> Bonuses = field("bonuses");
  DateTime Applied = GetTimeSince1970(std::string(field("applied")));
};

// The answer to a code that was tried.
struct PromoCodeAnswer {
  std::optional<UserPromoCode> UserPromocode = maybe("userPromoCode");
  std::string Error = field("error");          // empty: it did
  Json CampaignsData = raw("bonusCampaigns");  // it opened some
};

struct HistoryPromoItemData {
  std::vector<UserPromoCode> HistoryPromoItems = field("promoCodes");
  bool HasNext = field("hasNext");
};

struct PromoHistoryPrize {
  PrizeIconType PrizeType = ReadTypePrize(field("type"));
  int Count = field("count");
  DateTime Received = GetTimeSince1970(std::string(field("received"))),
           Expired = GetTimeSince1970(std::string(field("expired")));
  bool Used = !std::string(field("used")).empty();
};

// A campaign that brought prizes. Its dates are those of the prize that runs out first, of those that are left.
struct HistoryCampaignItemData {
  int Id = field("id");
  std::string Description = field("description");
  std::vector<PromoHistoryPrize> Prizes = field("prizes");
  bool TellsPrizes = raw("prizes").IsArray();

  const PromoHistoryPrize* NextToExpire() const;  // nothing once all are used or have run out
  int PartGone() const;                           // of its time, in percent; below 0: nothing is left to use
};

struct HistoryCampaignsData {
  std::vector<HistoryCampaignItemData> HistoryPromoItems = field("campaignsHistory");
  bool HasNext = field("hasNext");
};

// "x5", of money "5 BYN", and of a status "2 weeks": weeks and months only where they come out even.
std::string GetAmountPrize(PrizeIconType prize, int amount);

}  // namespace features::promo
