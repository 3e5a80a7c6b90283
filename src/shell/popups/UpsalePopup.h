#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"
#include "services/popups/PopupUniversal.h"
#include "shell/timers/DigitalTimerAnimation.h"

namespace shell {

// Proposes another amount for a deposit, until a moment that counts down. Then both buttons say their amounts instead.
// Who closes it has chosen neither.
// Data besides those of PopupUniversal: "timerCanvasGroup", "digitalTimer", "closeBtnUp", "descText" (in "rules", which
// "rulesButton" slides open), "hideTimer".
class UpsalePopup : public PopupUniversal {
 public:
  void Initialize(int variantId) override;

  void UpdatDesc(const std::string& text);
  void UpdateAnimTimer(DateTime dateTime, int dayLimit, int dateLimit);
  void StartTimer(DateTime finishTime, std::string title, std::string playerAmount, std::string upsaleAmount);
  void StopTimer() { expiry.Stop(); }

 private:
  void CloseOnMissClick() override { Dismiss(); }
  void RulesShow();
  Routine Expire(DateTime finishTime, std::string title, std::string playerAmount, std::string upsaleAmount);
  Ref<CanvasGroup> timerCanvasGroup = field("timerCanvasGroup");
  Ref<DigitalTimerAnimation> digitalTimer = field("digitalTimer");
  Ref<Text> descText = field("descText");
  Ref<Button> closeBtnUp = field("closeBtnUp");
  Ref<LayoutElement> rules = field("rules");
  Ref<Button> rulesButton = field("rulesButton");
  float hideTimer = field("hideTimer", 0.9f);
  bool rulesIsShow = false;
  Tween sliding;
  Routine expiry;
};

}  // namespace shell
