/*
 * Starts the reels, lets them spin on for a while once the result is there, and calls `stand` when
 * all have landed. `BeginLanding` resets the count, `turning` then runs out or is cut short by the
 * player, and each report of a stopped reel leads to `EndLanding`, which checks whether the
 * landing is complete. Remote timings for this game take the place of the configured ones.
 */
#include "slots/game/SlotRound.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/scene/StopAll.h"
#include "play/BetGame.h"
#include "slots/view/SlotView.h"

namespace slots {

void SlotRound::OnStart() {
  auto* remote = GetController<RemoteConfig>();
  if (!remote) return;
  remote->RemoteValuesReceived.Subscribe(this, &SlotRound::OnRemoteValues);
  remote->RemoteValuesErrorReceived.Subscribe(this, &SlotRound::OnRemoteValues);
  // Values that came before the subscription raise no event for it, so they are read once here.
  OnRemoteValues();
}

void SlotRound::Init(SlotDataStorage* storage, SlotStateMachine* states) {
  dataStorage = storage;
  machine = states;
  ApplyTimings();
}

void SlotRound::OnRemoteValues() {
  auto* remote = GetController<RemoteConfig>();
  changeSpinTimings =
      remote->GetDeserializableJsonValue<ChangeSpinTimingsConfigs>(RemoteConfigParam::ChangeSpinTimings).configs;
  ApplyTimings();
}

// Remote values can arrive before there is a view or a spinner. They are kept, and `Init` applies
// them again.
void SlotRound::ApplyTimings() {
  const auto* own = OwnTimings();
  if (own && slotView && slotView->ReelsSpinner())
    slotView->ReelsSpinner()->UpdateSpinDelays(own->startReelDelay, own->stopReelDelay);
}

const ChangeSpinTimingsConfig* SlotRound::OwnTimings() const {
  const auto* game = GetInParents<BetGame>();
  for (const auto& one : changeSpinTimings)
    if (game && one.gameName == NameOf(game->Name())) return &one;
  return nullptr;
}

// ---- the reels

void SlotRound::SpinReels() { slotView->SpinReels(); }

void SlotRound::BeginLanding() {
  stand = {};
  // With 5 left over from the last landing of 5 reels, `stand` would be called before a late
  // report has come.
  stoppedReels = 0;
  turning = CoKeepSpinning();
}

Routine SlotRound::CoKeepSpinning() {
  const auto* own = OwnTimings();
  co_await Seconds(own ? own->pureSpinTime : config->pureSpinTime);
  MQLogger::Log("WAITTTTTTTTTTT");
}

void SlotRound::StopInTurn(TransitionCommand command) {
  // After the player's StopImmediate, ShowStopAnimation no longer fits the state, and the reels
  // aren't told to stop a second time.
  if (!Tell(command)) return;
  slotView->SetReelsStopping();
  // If features hold all reels, no report will come, and this check alone can call `stand`.
  EndLanding();
}

void SlotRound::StopAtOnce() {
  if (slotView->ReelsSpinner()->SpinningReels()) {
    StopAll(turning);  // ends the time for which the reels spin on
    slotView->ForcedStopReels();
  }
  EndLanding();
}

void SlotRound::OnReelStop(int) {
  ++stoppedReels;
  EndLanding();
}

// The view may report a reel late, when something still plays on it. One that a feature holds never turns, nor reports.
void SlotRound::EndLanding() {
  IReelsSpinner* spinner = slotView->ReelsSpinner();
  if (!spinner->SpinningReels() && stoppedReels >= spinner->LandedReels()) stand();
}

}  // namespace slots
