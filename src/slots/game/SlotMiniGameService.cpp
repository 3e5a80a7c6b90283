/*
 * Ties bonus games to the slot's states: each handler is bound to a command and the state in which
 * it is given. A bonus can start in six states, from the spin with its data to the shown win, and
 * all lead to one handler.
 */
#include "slots/game/SlotMiniGameService.h"

#include "slots/view/SlotView.h"

namespace slots {

using enum SlotStateMachineState;
using Command = TransitionCommand;
using Self = SlotMiniGameService;

void SlotMiniGameService::Init(SlotDataStorage* storage) {
  DefaultSlotService::Init(storage);
  On(WinShown, Command::PlayBonusGame, &Self::OnPlayBonusGame);
  On(Stopped, Command::PlayBonusGame, &Self::OnPlayBonusGame);
  On(BonusGame, Command::Reset, &Self::OnBonusGameFinished);
  On(BonusGame, Command::ShowWinLines, &Self::OnShowWinLinesAfterBonusGame);
  On(WinLineAnimation, Command::ShowResultAfterBonusGame, &Self::OnShowResultAfterBonusGame);
  On(BonusGame, Command::ShowResultAfterBonusGame, &Self::OnShowResultAfterBonusGame);
  On(StopAnimation, Command::PlayBonusGame, &Self::OnPlayBonusGame);
  On(StopImmediateAnimation, Command::PlayBonusGame, &Self::OnPlayBonusGame);
  On(SpinWithReceivedData, Command::PlayBonusGame, &Self::OnPlayBonusGame);
  On(WinLineAnimation, Command::PlayBonusGame, &Self::OnPlayBonusGame);
}

void SlotMiniGameService::OnPlayBonusGame(SlotStateMachineState) {
  MQLogger::Log("Bonus game is started!");
  // Fetched at each start, since every accepted answer puts a new record in the storage.
  convertedResponse = dataStorage->PlayResponse();
}

// Reset leads from BonusGame straight to Idle. A bonus that goes on to its win lines leaves by
// ShowWinLines instead.
void SlotMiniGameService::OnBonusGameFinished(SlotStateMachineState) {
  slotView->HideShadowAndTwins();
  MQLogger::Log("Bonus game failed");
}

}  // namespace slots
