#include "features/gifts/GivenWheels.h"

#include "features/wheels/WheelProxy.h"

namespace features::gifts {

Request GivenWheels::Confirmation() const {
  return wheels::WheelProxy{IsSuper() ? GameName::SuperWheel : GameName::WheelOfFortune}.ConfirmBonusBalance();
}

Request AskForBalance() { return wheels::WheelProxy::AskForBalance(); }

}  // namespace features::gifts
