#include "slots/kit/FreeSpinAward.h"

namespace slots {
namespace {
const Component::Known<FreeSpinAward> known("FreeSpinAward");
using enum SlotWinLineAnimationType;
}  // namespace

void FreeSpinAward::Init() {
  hasScatterWin = false;
  fsWin = 0;
  DestroyGame();
}

void FreeSpinAward::DestroyGame() {
  isRunning = false;
  StopRoutines();
  if (additionalFs) additionalFs->ActiveStateChanged.Unsubscribe(this, &FreeSpinAward::OnAdditionalPopup);
  for (SlotGamePopup* popup : {scatterPopup.Get(), additionalFs.Get()})
    if (popup) popup->DeactivateFast();
}

void FreeSpinAward::StartGame(LineOutputPtr result, bool isStarted) {
  output = std::move(result);
  isRunning = true;
  fsWin = output && output->Special ? output->Special->FsWin : 0;
  hasScatterWin |= fsWin != 0;
  if (!hasScatterWin) return Finish();
  Routine award = isStarted ? CoAdditionalAward() : CoFirstAward();
  if (!award.IsRunning()) Finish();  // it can't run on a game that is switched off
}

void FreeSpinAward::Finish() {
  if (std::exchange(isRunning, false)) BonusGameFinished.Raise(output ? output->FsLeft : 0, false);
}

void FreeSpinAward::ShowScattersAnim() {
  if (!output) return;
  for (size_t i = 0; i < output->Window.size(); ++i)
    if (!config->anticipationSymbolIds.empty() && output->Window[i] == config->anticipationSymbolIds.front())
      ScattersFirstAnimationStarted.Raise(static_cast<int>(i) % config->reelsAmount,
                                          static_cast<int>(i) / config->reelsAmount);
  game->sounds.Play("Feature");
}

void FreeSpinAward::ShowScattersPopup() {
  ScatterPopupShown.Raise();
  game->sounds.Play("PU_Welcome");
  if (scatterPopup) scatterPopup->Activate(output ? output->FsLeft : 0);
}

void FreeSpinAward::ShowAdditionalFreeSpinPopup() {
  ScatterPopupShown.Raise();
  game->sounds.Play("PU_Extra_Free_Spins");
  if (additionalFs) additionalFs->Activate(fsWin);
}

Routine FreeSpinAward::CoFirstAward() {
  co_await Seconds(config->GetWinTime(Short));
  ShowScattersAnim();
  co_await Seconds(config->GetWinTime(Full));
  ShowScattersPopup();
  do co_await NextFrame();
  while (scatterPopup && scatterPopup->IsActive());
  Finish();
}

Routine FreeSpinAward::CoAdditionalAward() {
  co_await Seconds(config->GetWinTime(Short));
  ShowScattersAnim();
  co_await Seconds(config->GetWinTime(Full));
  ShowAdditionalFreeSpinPopup();
  if (additionalFs) additionalFs->ActiveStateChanged.Subscribe(this, &FreeSpinAward::OnAdditionalPopup);
  co_await Seconds(additionalFsTime);
  if (additionalFs && additionalFs->IsActive())
    additionalFs->Deactivate();
  else
    OnAdditionalPopup(false);
}

// Closed by us or earlier by the player.
void FreeSpinAward::OnAdditionalPopup(bool isOpen) {
  if (isOpen || !isRunning) return;
  if (additionalFs) additionalFs->ActiveStateChanged.Unsubscribe(this, &FreeSpinAward::OnAdditionalPopup);
  AdditionalFsAdded.Raise(output ? output->FsLeft : 0);
  Finish();
}

}  // namespace slots
