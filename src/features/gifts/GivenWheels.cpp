/*
 * Compares the wheel spins that wait for the player before and after an order. A WheelBalances
 * keeps the counts of the moment when it is made, and Since() makes a second one and returns the
 * growth. The super wheel comes first, so growth in both returns that one alone.
 */
#include "features/gifts/GivenWheels.h"

#include "core/ControllersManager.h"
#include "core/names/GameName.h"
#include "features/wheels/WheelPopupController.h"
#include "features/wheels/WheelProxy.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"

namespace features::gifts {

Request GivenWheels::Confirmation() const {
  return wheels::WheelProxy{IsSuper() ? GameName::SuperWheel : GameName::WheelOfFortune}.ConfirmBonusBalance();
}

Request AskForBalance() { return wheels::WheelProxy::AskForBalance(); }

std::vector<Ref<ILoading>> OtherOffers() { return {Ref<ILoading>(GetController<wheels::WheelPopupController>())}; }

int WheelBalances::Waiting(BonusBalanceType wheel) {
  const auto* balance = GetModel<PlayerBalanceModel>()->PlayerBalance.GetBalanceByCurrency(wheel);
  return balance ? static_cast<int>(balance->UnconfirmedBalance()) : 0;
}

GivenWheels WheelBalances::Since() const {
  WheelBalances now;
  if (now.super > super) return {BonusBalanceType::SUPER_WHEEL, now.super - super};
  // Without growth the count is zero or negative, which IsWheel() turns down.
  return {BonusBalanceType::WHEEL_OF_FORTUNE, now.fortune - fortune};
}

}  // namespace features::gifts
