#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "shell/helpers/MotionHelpers.h"
#include "slots/popups/BigWinConfig.h"

namespace slots {

// The large title, coins and fireworks of a popup, which depend on the size of a win.
class PopupCoinsController : public Component {
 public:
  void SetWinEffectsEnabled(BigWinPopupType winType, bool hasTitle = true);
  void PlayBasicEffects();
  void HideAllEffects();

 private:
  struct Title {  // its picture is NAME_en or NAME_ru
    BigWinPopupType type = field("type", BigWinPopupType::Default);
    std::string picture = field("picture"), sound = field("sound");
  };
  using Effects = std::vector<Ref<CustomFxActivator>>;
  void ShowTitle(BigWinPopupType type);
  static void SetVisible(const Effects& effects, bool on);
  void Play(const std::string& sound) const;

  Effects bigWinEffects = field("bigWinEffects"), superWinEffects = field("superWinEffects");
  Effects epicWinEffects = field("epicWinEffects"), basicEffects = field("basicEffects");
  std::string coinsSFXName = field("coinsSFXName", "PU_coins"),
              fireworksSFXName = field("fireworksSFXName", "PU_fireworks");
  bool playSound = field("playSound");
  std::vector<Title> titles = field("titles");
  Ref<Image> title = field("title");
  Ref<Object> ribbon = field("ribbon");  // a text that is hidden while a title shows
};

}  // namespace slots
