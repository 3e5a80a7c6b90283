#include "play/panel/SettingInGamePopup.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/phone/Phone.h"
#include "play/page/GamePage.h"
#include "play/panel/HudPopups.h"
#include "services/audio/AudioManager.h"
#include "services/device/VibrationManager.h"
#include "shell/pages/PageNavigator.h"

namespace play {
namespace {
const Component::Known<SettingInGamePopup> known;

// Analytics get the new mute state, as from every other sound switch of the client.
void TellMuted(bool muted, const char* type) {
  Analytic::Send({"mq_audio", {{"mq_on", muted}, {"mq_type", type}, {"mq_source", "hud"}}});
}
}  // namespace

shell::FullAnimationNode* SettingInGamePopup::FullAnimationNode() {
  auto* navigator = GetController<shell::PageNavigator>();
  auto* page = navigator ? dynamic_cast<GamePage*>(navigator->CurrentPage()) : nullptr;
  return page ? &page->FullAnimationNode() : nullptr;
}

void SettingInGamePopup::Init(ShowHideSettingsPanel* panel) {
  settingsPanel = panel;
  if (toggleMusic) toggleMusic->Changed.Subscribe(this, &SettingInGamePopup::OnMusic);
  if (toggleSoundEffects) toggleSoundEffects->Changed.Subscribe(this, &SettingInGamePopup::OnSound);
  if (animationToggle) animationToggle->Changed.Subscribe(this, &SettingInGamePopup::OnAnimation);
  if (vibrationToggle) vibrationToggle->Changed.Subscribe(this, &SettingInGamePopup::OnVibration);
  if (auto* node = FullAnimationNode()) panel->FullAnimationChanged.Raise(node->NeedFullAnimation());
  if (animationSettings) animationSettings->SetActive(CountryContainer::OffersAnimations());
}

void SettingInGamePopup::Show() {
  if (auto* node = FullAnimationNode(); node && animationToggle) {
    node->AnimationTypeChanged.Subscribe(this, &SettingInGamePopup::OnAnimationsTold);
    animationToggle->SetOnSilently(node->NeedFullAnimation() || awaited == shell::FullAnimationNode::Choices());
  }
  if (auto* audio = GetController<AudioManager>()) {
    if (toggleMusic) toggleMusic->SetOnSilently(!audio->IsMute() && !audio->IsMuteMusic());
    if (toggleSoundEffects) toggleSoundEffects->SetOnSilently(!audio->IsMute() && !audio->IsMuteSoundEffects());
  }
  if (!vibrationToggle) return;
  if (auto* vibration = GetController<VibrationManager>())
    vibrationToggle->SetOnSilently(vibration->IsActiveVibration());
  if (!CountryContainer::Current().vibrationOptions.IsActive() || !Phone::Current().IsPhone())
    vibrationToggle->Host()->SetActive(false);
}

// The menu can mute everything and leave both switches in their places, so each tap counts for what both show here.
void SettingInGamePopup::Hear(bool music, bool effects) {
  auto* audio = GetController<AudioManager>();
  if (!audio) return;
  audio->MuteUnmuteMusic(!music);
  audio->MuteUnmuteSoundEffects(!effects);
}

void SettingInGamePopup::OnMusic(bool isOn) {
  Hear(isOn, toggleSoundEffects && toggleSoundEffects->IsOn());
  TellMuted(!isOn, "music");
}

void SettingInGamePopup::OnSound(bool isOn) {
  Hear(toggleMusic && toggleMusic->IsOn(), isOn);
  TellMuted(!isOn, "sound");
}

void SettingInGamePopup::OnVibration(bool isOn) {
  if (auto* vibration = GetController<VibrationManager>()) vibration->SetActiveVibration(isOn);
  Analytic::Send({"mq_vibration_clicked", {{"mq_on", isOn}}});
}

// Animations are switched off at once. Before they are switched on, the game may have to load them; meanwhile the
// switch stands where the player has put it.
void SettingInGamePopup::OnAnimation(bool isOn) {
  if (auto* node = FullAnimationNode()) {
    if (isOn) node->DurationChangeUseFullAnimation(true);
    else node->FastChangeUseFullAnimation(false);
    if (isOn) awaited = shell::FullAnimationNode::Choices();
  }
  Analytic::Send({"mq_animation_clicked", {{"mq_on", isOn}}});
  if (settingsPanel) settingsPanel->FullAnimationChanged.Raise(isOn);
}

}  // namespace play
