#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "models/balance/PlayerBalanceData.h"
#include "models/profile/UserSubscriptionData.h"

namespace models {

NAMED_ENUM(WheelOfFortuneBonusType, REGISTRATION_FINISHED = 0, BALANCE_DEPOSIT = 1, NOT_PLAYED_LONG_TIME = 2,
           CONTINUOUS_GAME = 3, DAILY_BETS_SUM = 4, EXPIRING_BETS_SUM = 5, PROMOCODE = 6, MANUAL = 7, EMPTY = 8,
           REFERRAL = 9, REFERRAL_REGISTRATION = 10)

// One way in which the player can earn a spin of the wheel.
struct WheelOfFortuneBonusTypes {
  bool Active = field("active");
  int Id = field("id");
  WheelOfFortuneBonusType Type = field("type");
  Json config = raw("config");

  const Json& Config() const { return config["params"][0]; }  // null without one
};

// What the casino knows about a signed-in player.
struct ProfileData {
  std::string Email = field("email");
  std::string PhoneNumber = field("phoneNumber");  // with the country's code
  bool SubscribedToEmail = field("subscribedToEmail");
  bool SubscribedToSms = field("subscribedToSms");
  long long UserId = field("userId", -1);
  std::vector<models::WheelOfFortuneBonusTypes> WheelOfFortuneBonusTypes = field("wheelOfFortuneBonusTypes");
  std::optional<models::SuperVipData> SuperVipData = maybe("superVip");
  PlayerBalanceData PlayerBalance = field("playerBalance");
  std::map<std::string, std::string> CustomConfigurations = field("customConfigurations");  // settings kept for him
  std::optional<UserSubscriptionData> subscription = maybe("subscription");

  std::optional<std::string> GetCustomClientConfiguration(const std::string& key) const {
    auto found = CustomConfigurations.find(key);
    return found == CustomConfigurations.end() ? std::nullopt : std::optional(found->second);
  }
};

}  // namespace models
