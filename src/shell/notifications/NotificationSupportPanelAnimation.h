#pragma once
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace shell {

// On a message: the ways to the casino's people. Closed it draws a little attention; a tap opens it, another one calls.
class NotificationSupportPanelAnimation : public Component {
 public:
  void ToggleAnimation();
  void VipDial();
  void SupportDial();
  void OnClickChat();
  void Viber();
  void WhatsApp();
  void Telegram();

  void OnEnable() override;
  void OnDisable() override { KillTweens(this); }

 private:
  void Report(const char* contact) const;
  void ShowCircles(float alpha, float seconds);
  Routine Attract();

  Ref<Object> panel = field("panel"), logo = field("logo");  // what widens, and what shows only then
  Ref<Image> operatorButton = field("operatorButton");
  Ref<Text> infoText = field("infoText");  // stands beside it while it is closed
  std::string closedSprite = field("closedSprite"), openSprite = field("openSprite");
  std::vector<Ref<CanvasGroup>> circles = field("circles");
  float closedWidth = field("closedWidth", 128.0f), openWidth = field("openWidth", 437.0f);
  float fadeDuration = field("fadeDuration", 0.7f), delayBetweenCycles = field("delayBetweenCycles", 1.0f);

  enum class State { Closed, Opening, Open } state = State::Closed;
  Routine attracting;
};

}  // namespace shell
