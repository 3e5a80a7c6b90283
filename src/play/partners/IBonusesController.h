#pragma once
#include "play/records/FinishGameResponse.h"

namespace play {

// Tells the player what became of his bonus money.
class IBonusesController {
 public:
  virtual ~IBonusesController() = default;
  virtual void BonusMoneyChanges(const std::vector<play::BonusMoneyChanges>& changes) = 0;
};

}  // namespace play
