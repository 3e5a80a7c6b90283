#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "play/records/FinishGameResponse.h"

namespace play {

// Knows the player's bonuses, and tells him what became of his bonus money.
class IBonusesController {
 public:
  virtual ~IBonusesController() = default;
  virtual void BonusMoneyChanges(const std::vector<play::BonusMoneyChanges>& changes) = 0;
  virtual void LookForChanges() = 0;                       // the answer that would have told them got lost
  virtual std::string WaitingBonus() const { return {}; }  // in a sentence: what it gives, and from which deposit on
  virtual Decimal GetMinDepositForActiveBonus() const { return -1; }  // -1: none is active
  virtual void Refresh() {}                                           // a deposit came in, or is about to be chosen
  // Before a deposit is ordered: `then` runs once the casino has said which bonuses he has, or couldn't.
  virtual void WhenKnown(std::function<void()> then) { then(); }
  // A deposit is too small for the bonus that waits for one: another sum, or none of the bonus.
  virtual void ShowLowDepositPopup(std::function<void()> changeSum, std::function<void()> withoutBonus) {}
  Event<> Updated;
};

}  // namespace play
