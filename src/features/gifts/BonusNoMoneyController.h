#pragma once
#include "engine/scene/Component.h"
#include "features/gifts/GivenWheels.h"

namespace features::gifts {

// Gives somebody whose money has run out spins of a wheel: after a while, unless he is at the cashier or has money
// again.
class BonusNoMoneyController : public Component {
 public:
  void OnStart() override;

 private:
  void OnNoMoney();
  Routine CoTryGiveBonus(float seconds, Decimal balance);
  void OnAnswer(const ReqEvtArgs& answer);
  void Give(const GivenWheels& given);
  void Tell(const GivenWheels& given);
  Order asking{this}, confirming{this}, confirmingSuper{this};
  Routine waiting;
};

}  // namespace features::gifts
