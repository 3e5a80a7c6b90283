#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Toggle.h"

namespace shell {
class FullAnimationNode;
}

namespace play {

class ShowHideSettingsPanel;

// The player's switches inside a game: music, sounds, whole animations, vibration. Each acts at once.
class SettingInGamePopup : public Component {
 public:
  void Init(ShowHideSettingsPanel* panel);  // `panel` is told when the animation setting changes
  void OnEnable() override { Show(); }

 private:
  void Show();
  static void Hear(bool music, bool effects);
  void OnMusic(bool isOn);
  void OnSound(bool isOn);
  void OnAnimation(bool isOn);
  void OnAnimationsTold(bool isOn) { animationToggle->SetOnSilently(isOn); }
  void OnVibration(bool isOn);
  static shell::FullAnimationNode* FullAnimationNode();  // that of the game that is shown

  Ref<Toggle> toggleMusic = field("toggleMusic"), toggleSoundEffects = field("toggleSoundEffects");
  Ref<Toggle> animationToggle = field("animationToggle"), vibrationToggle = field("vibrationToggle");
  Ref<Object> animationSettings = field("animationSettings");  // the row with the switch for animations
  Ref<ShowHideSettingsPanel> settingsPanel;
  int awaited = -1;  // which of the player's choices brings the animations that are on their way
};

}  // namespace play
