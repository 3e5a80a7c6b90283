#include "slots/popups/PopupCoinsController.h"

#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "engine/motion/TweenAnimation.h"
#include "services/audio/AudioManager.h"

namespace slots {
namespace {
const Component::Known<PopupCoinsController> known;
using enum BigWinPopupType;
}  // namespace

void PopupCoinsController::SetVisible(const Effects& effects, bool on) {
  for (CustomFxActivator* one : effects)
    if (one) one->Switch(on);
}

// An effect may belong to several sizes: all are hidden before those of this one show.
void PopupCoinsController::SetWinEffectsEnabled(BigWinPopupType winType, bool hasTitle) {
  if (winType == Default) return HideAllEffects();
  for (const Effects* effects : {&bigWinEffects, &superWinEffects, &epicWinEffects}) SetVisible(*effects, false);
  bool isEpic = winType == EpicWin || winType == UltraEpicWin;
  SetVisible(isEpic ? epicWinEffects : winType == MegaWin ? superWinEffects : bigWinEffects, true);
  ShowTitle(hasTitle ? winType : Default);
  Play(coinsSFXName);
  if (isEpic) Play(fireworksSFXName);
}

void PopupCoinsController::ShowTitle(BigWinPopupType type) {
  auto own = std::ranges::find(titles, type, &Title::type);
  bool isShown = title && own != titles.end();
  if (title) title->Host()->SetActive(isShown);
  if (ribbon) ribbon->SetActive(!isShown);
  if (!isShown) return;
  title->SetPictureName(own->picture + (Localization::Instance().LanguageCode() == "ru" ? "_ru" : "_en"));
  if (auto* motion = title->Get<TweenAnimation>()) motion->Play("show");
  Play(own->sound);
}

void PopupCoinsController::Play(const std::string& sound) const {
  auto* audio = playSound ? GetController<AudioManager>() : nullptr;
  if (audio) audio->PlaySound(sound);
}

void PopupCoinsController::PlayBasicEffects() { SetVisible(basicEffects, true); }

void PopupCoinsController::HideAllEffects() {
  ShowTitle(Default);
  for (const Effects* effects : {&bigWinEffects, &superWinEffects, &epicWinEffects, &basicEffects})
    SetVisible(*effects, false);
}

}  // namespace slots
