#pragma once
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"

namespace models {

// Real money and bonus money: what the top panel shows. Whatever tells the player what he will have starts from it.
inline Decimal AllMoney() {
  const auto& money = GetModel<PlayerBalanceModel>()->PlayerBalance;
  return money.Balance + money.BonusMoneyTotalBalance;
}

}  // namespace models
