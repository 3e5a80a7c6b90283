#pragma once
#include <string>
#include <vector>

#include "core/IActivatable.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "play/interfaces/SlotPopupInterfaces.h"
#include "slots/popups/PopupCoinsController.h"

namespace services {
class AudioManager;
class OverrideAutoSpinPopupManager;
}  // namespace services

namespace slots {

class SlotView;

NAMED_ENUM(SlotPopupType, Base = 0, Money = 1, SpinsCount = 2)

// The base of popups inside a slot. They are shown and hidden by named tweens, celebrate by the size of the win, and
// close by themselves during automatic spins.
class SlotPopup : public Component, public IActivatable {
 public:
  void OnCreate() override;
  void OnStart() override;

  bool IsActive() const override { return isActive; }
  void Deactivate() override;  // with its tweens; `ActiveStateChanged` follows when they are over
  virtual void DeactivateFast();
  // Tells the test of speeds that the feature is over whose end this popup tells. A popup does so when it has closed;
  // call it if another one has told that end.
  void ReportEnd();

 protected:
  void Open();
  void RestartTweenById(const std::string& id);
  void StartAutoHide(bool byDefault, float duration);
  void StopAutoHide() { autoHideWait.Stop(); }
  void PlaySpinButton() const;
  float InBets(Decimal win) const;
  virtual void OnResultValue(Decimal) {}  // a feature of this slot has ended with such a win
  static bool CanTap(const Ref<Button>& button) { return button && button->IsSwitchedOn(); }

  Ref<Button> startButton = field("startButton");
  Ref<Text> textField = field("textField");
  std::vector<Ref<TweenAnimation>> animations = field("animations");
  std::string showTweenId = field("showTweenId", "show"), hideTweenId = field("hideTweenId", "hide");
  Ref<PopupCoinsController> coinsController = field("coinsController");
  SlotPopupType slotPopupType = field("slotPopupType", SlotPopupType::Base);
  Asset<SlotResultPopupConfig> config = field("config");
  Ref<ITurboGameAbTestPopupController> abTestPopupController;

  Ref<CanvasGroup> canvasGroup;
  Ref<SlotView> slotView;
  float hideDuration = 1;
  BigWinPopupType winType = BigWinPopupType::Default;

 private:
  void StopTweens();
  void OnResultPopupValue(Decimal value) { OnResultValue(value); }
  Routine CoAutoHide(float duration);
  Routine CoClose();

  Routine autoHideWait;
  bool isActive = false, startDeactivating = false;
};

}  // namespace slots
