#include "slots/game/SpinReelsService.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/scene/StopAll.h"
#include "play/GamesManager.h"
#include "slots/view/SlotView.h"

namespace slots {

using enum SlotStateMachineState;
using Command = TransitionCommand;
using Self = SpinReelsService;

void SpinReelsService::OnStart() {
  auto* remote = GetController<RemoteConfig>();
  if (!remote) return;
  remote->RemoteValuesReceived.Subscribe(this, &Self::OnRemoteValues);
  remote->RemoteValuesErrorReceived.Subscribe(this, &Self::OnRemoteValues);
  OnRemoteValues();
}

void SpinReelsService::OnRemoteValues() {
  auto* remote = GetController<RemoteConfig>();
  changeSpinTimings =
      remote->GetDeserializableJsonValue<ChangeSpinTimingsConfigs>(RemoteConfigParam::ChangeSpinTimings).configs;
  ApplyTimings();
}

void SpinReelsService::ApplyTimings() {
  if (!SetGameChangeSpinTimeConfig() || !slotView || !slotView->ReelsSpinner()) return;
  slotView->ReelsSpinner()->UpdateSpinDelays(currentSpinTime->startReelDelay, currentSpinTime->stopReelDelay);
}

// Another game may be open: this one is kept for the player's return.
bool SpinReelsService::SetGameChangeSpinTimeConfig() {
  auto* game = GetInParents<BetGame>();
  for (const auto& one : changeSpinTimings)
    if (game && one.gameName == NameOf(game->Name())) return currentSpinTime = one, true;
  return false;
}

void SpinReelsService::Init(SlotDataStorage* storage) {
  DefaultSlotService::Init(storage);
  On(Idle, Command::Play, &Self::OnPlayCommand);
  On(Spin, Command::ReceiveData, &Self::OnPlayWithDataCommand);
  On(SpinWithReceivedData, Command::ShowStopAnimation, &Self::OnStopSpinningCommand);
  On(StopAnimation, Command::StopImmediate, &Self::OnStopImmediate);
  On(SpinWithReceivedData, Command::StopImmediate, &Self::OnStopImmediate);
  On(StopAnimation, Command::Anticipate, &Self::OnAnticipate);
  On(Anticipation, Command::ReturnToStopAnimation, &Self::OnStopSpinningCommand);
  On(Anticipation, Command::StopImmediate, &Self::OnStopImmediate);
  ApplyTimings();
}

void SpinReelsService::OnPlayCommand(SlotStateMachineState) {
  MQLogger::Log("Reels start spinning... Zu-zu-zuuuuu...");
  ResetStoppedReelsAmount();
  slotView->SpinReels();
}

void SpinReelsService::OnPlayWithDataCommand(SlotStateMachineState state) {
  MQLogger::Log("Reels've got dataaaaaaaaa...");
  ResetStoppedReelsAmount();
  convertedResponse = dataStorage->PlayResponse();
  spinWait = CoWaitForEndSpinning(state);
}

Routine SpinReelsService::CoWaitForEndSpinning(SlotStateMachineState state) {
  co_await Seconds(SetGameChangeSpinTimeConfig() ? currentSpinTime->pureSpinTime : config->pureSpinTime);
  if (IsStopped(state)) co_return;
  MQLogger::Log("WAITTTTTTTTTTT");
  OnTransitionActions(Command::ShowStopAnimation);
}

void SpinReelsService::OnStopSpinningCommand(SlotStateMachineState state) {
  MQLogger::Log("Reels start stopping... Dzzzzbzzzzz");
  if (!IsStopped(state)) slotView->SetReelsStopping();
}

bool SpinReelsService::AllReelsStand() const {
  IReelsSpinner* spinner = slotView->ReelsSpinner();
  return spinner ? !spinner->TurningReels() : stoppedReelsAmount >= config->reelsAmount;
}

bool SpinReelsService::AllReelsReported() const {
  IReelsSpinner* spinner = slotView->ReelsSpinner();
  return AllReelsStand() && (!spinner || stoppedReelsAmount >= spinner->LandedReels());
}

void SpinReelsService::OnStopImmediate(SlotStateMachineState state) {
  MQLogger::Log("Reels start immediately stopping... Shhhhhhh");
  if (IsStopped(state) || AllReelsStand()) return;
  StopAll(spinWait);  // but not what ends the spin: a feature may have made reels turn again
  slotView->ForcedStopReels();
}

}  // namespace slots
