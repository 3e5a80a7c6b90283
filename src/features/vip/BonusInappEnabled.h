#pragma once
#include <map>
#include <string>

#include "engine/data/Field.h"
#include "features/vip/Vip.h"

namespace features::vip {

// The kinds of bonus that the player's status pays by itself: they aren't offered to him in a popup.
struct BonusInappEnabled {
  bool SuperMysteryBox = field("SUPER_MYSTERY_BOX");
  bool WheelOfFortune = field("WHEEL_OF_FORTUNE");
  bool MysteryBox = field("MYSTERY_BOX");
  bool SuperWheel = field("SUPER_WHEEL");
  std::map<std::string, bool> SecretWheels;  // "SECRET_WHEEL_3"
};

}  // namespace features::vip

template <> struct engine::Reading<features::vip::BonusInappEnabled> {
  static features::vip::BonusInappEnabled Read(const Json& json);
};
