#include "slots/cascade/CascadeServices.h"

#include "play/panel/BetView.h"
#include "slots/cascade/CascadeBoardRunner.h"
#include "slots/cascade/CascadeSlotView.h"

namespace slots {
namespace {
const Component::Known<CascadeSpinService> spin("CascadeSpinService");
const Component::Known<CascadeWinService> win("CascadeWinService");
}  // namespace

using Command = TransitionCommand;

CascadeSlotView& CascadeSpinService::Board() const { return dynamic_cast<CascadeSlotView&>(*slotView); }

Routine CascadeSpinService::CoWaitForEndSpinning(SlotStateMachineState state) {
  do co_await NextFrame();
  while (!slotView->AreAllReelsStarted());
  if (!IsStopped(state)) OnTransitionActions(Command::ShowStopAnimation);
}

Routine CascadeSpinService::CoBeforeStop() {
  if (hud) hud->ValidateStopButton(NewState() == SlotStateMachineState::StopAnimation);
  co_await LineSpinService::CoBeforeStop();
  if (hud) hud->ValidateStopButton(false);
}

void CascadeSpinService::OnStopImmediate(SlotStateMachineState state) {
  Board().Runner().Finish();
  LineSpinService::OnStopImmediate(state);
}

Command CascadeWinService::AfterStop(const LineOutput& result) const {
  if (dynamic_cast<const CascadeOutput&>(result).SpinWin > 0) return Command::ShowResult;
  return HasBonus(result) ? Command::PlayBonusGame : Command::Reset;
}

}  // namespace slots
