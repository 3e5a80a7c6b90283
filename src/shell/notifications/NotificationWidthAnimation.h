#pragma once
#include "engine/scene/Component.h"
#include "shell/notifications/NotificationAnimationPopup.h"

namespace shell {

// Widens its object while something stands in the place of a message's text, as far as its parent has room.
class NotificationWidthAnimation : public Component {
 public:
  void OnEnable() override;

 private:
  void OnInfoPanelAnim(bool opens);

  float originalWidth = field("originalWidth", 437.0f), targetWidth = field("targetWidth", 818.0f);
  float animationDuration = field("animationDuration", 1.0f);
};

}  // namespace shell
