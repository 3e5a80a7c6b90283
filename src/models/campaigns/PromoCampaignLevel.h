#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "models/campaigns/PromoCampaignPrize.h"

namespace models {

// Servers mark a step by any text: a moment, "true". Blanks and "null" are none.
bool HasMarker(const std::string& value);
bool IsFinishTime(const std::string& milliseconds);  // within the years 1 to 9999

// A condition of a campaign and its prizes.
struct PromoCampaignLevel {
  int Id = field("id");
  std::vector<PromoCampaignPrize> Prizes = field("bonuses");
  Decimal Min = field("min");
  std::optional<Decimal> Max = NoneIfZero(maybe("max"));  // absent: no upper bound
  bool Completed = HasMarker(field("completed"));
  std::optional<Decimal> Bet = maybe("bet");
  int Count = field("count");  // bets or deposits it needs
  int CurrentCount = AtMost(Count, field("currCount"));
  Decimal Sum = field("sum");
  Decimal CurrentSum = AtMost(Sum, field("currSum"));
  Decimal Divider = field("divider");
  std::string Finish = field("finish");  // its own end; may be empty
  bool Activated = HasMarker(field("activated"));
  std::string Rules = field("description"), Title = field("title");
  bool Confirmed = HasMarker(field("confirmed"));
  bool HasNewAnimation = false, Current = false;  // for the screens

  bool IsValid() const;
  bool Equals(const PromoCampaignLevel& other) const;  // but for what the screens noted

 private:
  static std::optional<Decimal> NoneIfZero(std::optional<Decimal> limit) {
    return limit && *limit > 0 ? limit : std::nullopt;
  }
  static int AtMost(int limit, int value) { return std::min(limit, value); }
  static Decimal AtMost(const Decimal& limit, const Decimal& value) { return std::min(limit, value); }
};

}  // namespace models
