#include "slots/popups/PopupCoinsController.h"

#include "core/ControllersManager.h"
#include "services/audio/AudioManager.h"

namespace slots {
namespace {
const Component::Known<SlotPopupEffect> effect("SlotPopupEffect");
const Component::Known<PopupCoinsController> known("PopupCoinsController");
using enum BigWinPopupType;
}  // namespace

void SlotPopupEffect::OnStart() {
  canvasGroup = Get<CanvasGroup>();
  for (Particles* one : GetAllBelow<Particles>(Inactive::Include)) particles.push_back(one);
  SetVisible(false);
}

void SlotPopupEffect::SetVisible(bool isVisible) {
  if (canvasGroup) canvasGroup->SetAlpha(isVisible ? 1 : 0);
  for (Particles* one : particles) isVisible ? one->Play() : one->Stop();
}

void PopupCoinsController::SetVisible(const Effects& effects, bool on) {
  for (SlotPopupEffect* one : effects)
    if (one) one->SetVisible(on);
}

// An effect may belong to several sizes: it stays while the next one shows it too.
void PopupCoinsController::SetWinEffectsEnabled(BigWinPopupType winType) {
  const std::map<BigWinPopupType, const Effects*> bySize{{BigWin, &bigWinEffects},
                                                         {MegaWin, &superWinEffects},
                                                         {EpicWin, &epicWinEffects},
                                                         {UltraEpicWin, &epicWinEffects}};
  auto shown = bySize.find(winType);
  for (const auto& [size, effects] : bySize) SetVisible(*effects, false);
  if (shown == bySize.end()) return SetVisible(basicEffects, false);
  SetVisible(*shown->second, true);
  Play(coinsSFXName);
  if (shown->second == &epicWinEffects) Play(fireworksSFXName);
}

void PopupCoinsController::Play(const std::string& sound) const {
  auto* audio = playSound ? GetController<AudioManager>() : nullptr;
  if (audio) audio->PlaySound(sound);
}

void PopupCoinsController::PlayBasicEffects() { SetVisible(basicEffects, true); }

void PopupCoinsController::HideAllEffects() {
  for (const Effects* effects : {&bigWinEffects, &superWinEffects, &epicWinEffects, &basicEffects})
    SetVisible(*effects, false);
}

}  // namespace slots
