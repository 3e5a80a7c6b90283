#pragma once
#include "slots/game/DefaultSlotService.h"

namespace slots {

// From the last reel at rest back to idle: lines, another kind of win, the big win, or nothing.
class SlotWinService : public DefaultSlotService {
 public:
  void Init(SlotDataStorage* storage) override;

  virtual void OnFullStopCommand(SlotStateMachineState state);
  virtual void OnShowResultCommand(SlotStateMachineState state);
  virtual void OnShowAnotherWin(SlotStateMachineState state) {}
  virtual void OnShowWinLines(SlotStateMachineState state) {}
  virtual void OnShowWinAnimation(bool hasBonusGame);  // it has been shown
  virtual void OnResetCommand(SlotStateMachineState state);
  virtual void OnResetAfterWinCommand(SlotStateMachineState state);

 protected:
  void OnWinLinesShown() { OnTransitionActions(TransitionCommand::ShowResult); }
  void OnAnotherWinShown() { OnTransitionActions(TransitionCommand::ShowResult); }
};

}  // namespace slots
