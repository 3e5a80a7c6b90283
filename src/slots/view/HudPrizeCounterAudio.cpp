/*
 * Follows the text counter on the same object: its start event plays the ticking sound and its
 * finish event stops it; without a counter nothing is subscribed.
 */
#include "slots/view/HudPrizeCounterAudio.h"

#include "core/ControllersManager.h"
#include "services/audio/AudioManager.h"
#include "shell/widgets/TextCounter.h"

namespace slots {
namespace {
const Component::Known<HudPrizeCounterAudio> known;
constexpr const char* ticking = "Hud_Prize_Changing";
}  // namespace

void HudPrizeCounterAudio::OnStart() {
  audioManager = GetController<AudioManager>();
  auto* counter = Get<shell::TextCounter>();
  if (!counter) return;
  counter->StartChangingPrize.Subscribe(this, &HudPrizeCounterAudio::OnStartChanging);
  counter->FinishChangingPrize.Subscribe(this, &HudPrizeCounterAudio::OnFinishChanging);
}

void HudPrizeCounterAudio::OnStartChanging() {
  if (audioManager) audioManager->PlaySound(ticking);
}
void HudPrizeCounterAudio::OnFinishChanging() {
  // OnDisable comes here too, so the sound is stopped when the object is disabled in the middle of
  // a count.
  if (audioManager) audioManager->StopSound(ticking);
}

}  // namespace slots
