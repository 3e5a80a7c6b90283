#include "slots/game/SlotWinService.h"

#include "engine/base/Log.h"
#include "slots/view/SlotView.h"

namespace slots {

using enum SlotStateMachineState;
using Command = TransitionCommand;
using Self = SlotWinService;

void SlotWinService::Init(SlotDataStorage* storage) {
  DefaultSlotService::Init(storage);
  On(StopAnimation, Command::Stop, &Self::OnFullStopCommand);
  On(StopImmediateAnimation, Command::Stop, &Self::OnFullStopCommand);
  On(Anticipation, Command::Stop, &Self::OnFullStopCommand);
  On(Stopped, Command::ShowResult, &Self::OnShowResultCommand);
  On(Stopped, Command::ShowWinLines, &Self::OnShowWinLines);
  On(WinLineAnimation, Command::ShowResult, &Self::OnShowResultCommand);
  On(Stopped, Command::Reset, &Self::OnResetCommand);
  On(WinShown, Command::Reset, &Self::OnResetAfterWinCommand);
  On(Stopped, Command::ShowAnotherWin, &Self::OnShowAnotherWin);
  On(AnotherWinAnimation, Command::ShowResult, &Self::OnShowResultCommand);
  On(WinLineAnimation, Command::Reset, &Self::OnResetCommand);
  On(SpinWithReceivedData, Command::Stop, &Self::OnFullStopCommand);
}

void SlotWinService::OnFullStopCommand(SlotStateMachineState) {
  MQLogger::Log("Reels finally stopped... Hoorayyyy");
  convertedResponse = dataStorage->PlayResponse();
}

void SlotWinService::OnShowResultCommand(SlotStateMachineState) { MQLogger::Log("You won!!!! Yoooo"); }

void SlotWinService::OnShowWinAnimation(bool hasBonusGame) {
  OnTransitionActions(hasBonusGame ? Command::PlayBonusGame : Command::Reset);
}

void SlotWinService::OnResetCommand(SlotStateMachineState) {
  MQLogger::Log("You won nothing!!!! Just try again");
  slotView->HideShadowAndTwins();
}

void SlotWinService::OnResetAfterWinCommand(SlotStateMachineState) {
  MQLogger::Log("Play again!");
  slotView->HideShadowAndTwins();
}

}  // namespace slots
