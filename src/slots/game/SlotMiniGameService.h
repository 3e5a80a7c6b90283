#pragma once
#include "slots/game/DefaultSlotService.h"

namespace slots {

// Bonus games: free spins awarded, respins, wheels. All on data that came with the spin.
class SlotMiniGameService : public DefaultSlotService {
 public:
  void Init(SlotDataStorage* storage) override;

  virtual void OnPlayBonusGame(SlotStateMachineState state);
  virtual void OnBonusGameFinished(SlotStateMachineState state);
  virtual void OnShowWinLinesAfterBonusGame(SlotStateMachineState state) {}
  virtual void OnShowResultAfterBonusGame(SlotStateMachineState state) {}
};

}  // namespace slots
