/*
 * Holds the player's referral code and the bonus levels, and works out of the levels the sums that
 * the pages print. TakeFromProfile replaces levels and limit from the referral entry among the
 * profile's wheel bonuses. MaxBonus and MinPayment are worked out afresh at each call, so they are
 * 0 while there are no levels.
 */
#include "features/referral/ReferralData.h"

#include "core/time/DateTimeExtensions.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"

namespace features::referral {

void ReferralData::SetCode(std::string value) {
  code = std::move(value);
  CodeChanged.Raise(code);
}

int ReferralData::MaxBonus() const {
  int sum = 0;
  for (const ReferralBonus& level : ReferralBonuses) sum += level.bonus;
  return sum;
}

long long ReferralData::MinPayment() const {
  // Goes by the level's number, not by its place in the list or by the smallest sum.
  auto first = std::ranges::find(ReferralBonuses, 1, &ReferralBonus::level);
  return first == ReferralBonuses.end() ? 0 : first->paymentSum;
}

bool ReferralData::TakeFromProfile() {
  const auto& kinds = GetModel<ProfileModel>()->ProfileData.WheelOfFortuneBonusTypes;
  auto referral = std::ranges::find(kinds, WheelOfFortuneBonusType::REFERRAL, &WheelOfFortuneBonusTypes::Type);
  // The list of levels may come as a text that holds it.
  const Json config = referral == kinds.end() ? Json() : referral->Config();
  const Json& told = config["bonusList"];
  Json levels = told.IsText() ? Json::Parse(told.Text()).value_or(Json()) : told;
  if (!levels.IsArray()) {
    MQLogger::LogWarning("the profile names no levels for friends");
    return false;
  }
  ReferralBonuses = ReadValue<std::vector<ReferralBonus>>(levels);
  if (config.Has("limitCount")) Limit = config["limitCount"].Int();
  return true;
}

}  // namespace features::referral
