#pragma once
#include "shell/aids/MotionAids.h"
#include "slots/popups/BigWinConfig.h"

namespace slots {

// Coins and fireworks by the size of a win.
class PopupCoinsController : public Component {
 public:
  void SetWinEffectsEnabled(BigWinPopupType winType);
  void PlayBasicEffects();
  void HideAllEffects();

 private:
  using Effects = std::vector<Ref<CustomFxActivator>>;
  static void SetVisible(const Effects& effects, bool on);
  void Play(const std::string& sound) const;

  Effects bigWinEffects = field("bigWinEffects"), superWinEffects = field("superWinEffects");
  Effects epicWinEffects = field("epicWinEffects"), basicEffects = field("basicEffects");
  std::string coinsSFXName = field("coinsSFXName", "PU_coins"),
              fireworksSFXName = field("fireworksSFXName", "PU_fireworks");
  bool playSound = field("playSound");
};

}  // namespace slots
