#pragma once
#include <string>

#include "api/Asking.h"
#include "core/prizes/PrizeNames.h"
#include "features/gifts/Gifts.h"

namespace features::gifts {

// Spins of a wheel that the casino has credited and the player hasn't taken yet. The casino names the wheel in a text
// or by its number; without a name it is the wheel of fortune.
struct GivenWheels {
  BonusBalanceType Currency = BonusBalanceType::None;
  int Count = 0;

  bool IsWheel() const {
    using enum BonusBalanceType;
    return Count > 0 && (Currency == None || Currency == WHEEL_OF_FORTUNE || Currency == SUPER_WHEEL);
  }
  bool IsSuper() const { return Currency == BonusBalanceType::SUPER_WHEEL; }
  std::string Picture() const { return IsSuper() ? "prizes/super_wheel" : "prizes/wheel_of_fortune"; }
  Request Confirmation() const;  // tells the casino that the player takes them
};

Request AskForBalance();  // says what became of spins whose answer got lost
// What waits for an order that gives or takes such spins: the lobby doesn't offer them as well.
std::vector<Ref<ILoading>> OtherOffers();

// The balance before such an order, and what has come into it since.
struct WheelBalances {
  int fortune = Waiting(BonusBalanceType::WHEEL_OF_FORTUNE), super = Waiting(BonusBalanceType::SUPER_WHEEL);
  GivenWheels Since() const;

 private:
  static int Waiting(BonusBalanceType wheel);  // given, and not taken yet
};

}  // namespace features::gifts
