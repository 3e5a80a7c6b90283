#pragma once
#include <string>

namespace core {

// A new player has signed in. The casino has applied his promo code, if he gave one.
struct SignedUpEvent {
  std::string promoCode;
};

}  // namespace core
