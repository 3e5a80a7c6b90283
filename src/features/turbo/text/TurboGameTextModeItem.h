#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "engine/ui/Text.h"
#include "features/turbo/Turbo.h"
#include "slots/game/ReplayQueue.h"
#include "slots/popups/BigWinConfig.h"

namespace services {
class VibrationManager;
}

namespace features::turbo {

// A spin that was played as text. Its result is only read when it is shown on the reels.
struct TextModeSpinData : slots::ReplayData {
  std::string SpinDateTime;  // when it was played, here
  float GetMultiplier() const { return BetAmount > 0 ? static_cast<float>(PlayPrize / BetAmount) : 0; }
};

// A row of the text mode: when, how much, how many bets.
class TurboGameTextModeItem : public Component {
 public:
  void Show(const TextModeSpinData& spin, bool canReplay, float pace);  // with a motion, and says so at its end
  void Paste(const TextModeSpinData& spin, bool canReplay);             // as it stands at its end
  void Hide() { group->SetAlpha(0); }                                   // until it is pasted again
  virtual void Skip() { appear.Complete(); }
  const TextModeSpinData& Data() const { return data; }
  virtual bool IsGreat() const { return false; }

  Event<const TextModeSpinData&> ReplayClicked;
  Event<> AnimationFinished;

  void OnCreate() override;

 protected:
  virtual void Fill(Decimal prize);
  virtual void ShowFinalAnimation(float pace);
  virtual void ShowEnd();

  TextModeSpinData data = Default<TextModeSpinData>();
  Ref<Text> win = field("win"), mult = field("mult"), time = field("time");
  Ref<Button> replay = field("replay");
  float durationFinalAnim = field("durationFinalAnim", 0.6f);

 private:
  Ref<CanvasGroup> group = field("group");
  Ref<Image> background = field("background");
  float backgroundAlpha = field("backgroundAlpha", 0.7f), backgroundAlphaLoss = field("backgroundAlphaLoss", 0.3f),
        winAlphaLoss = field("winAlphaLoss", 0.5f);
  Tween appear;
};

// A great win: the row widens, counts up through the titles that it reaches, and then offers its replay. "title": a
// picture.
class TurboGameTextModeItemAdvanced : public TurboGameTextModeItem {
 public:
  void Skip() override;
  bool IsGreat() const override { return true; }
  void OnCreate() override;
  void OnDisable() override;

 protected:
  void ShowFinalAnimation(float pace) override;
  void ShowEnd() override;

 private:
  Routine CoShow(float pace);
  Routine CoShowTitles(float pace);  // each for its time, whatever the count does
  Routine CoSkip();
  slots::BigWinPopupType Reached() const {
    return slots::GetWinType(config->winValues, counted, slots::BigWinPopupType::Default);
  }
  void ShowTitle(slots::BigWinPopupType type, bool isNew);
  void StopVibration();

  Ref<Image> title = field("title");
  Ref<Particles> burst = field("burst");
  Asset<slots::BigWinPopupConfig> config = field("config");
  float counterSpeed = field("counterSpeed", 10.0f);  // bets a second, at least
  float longestCount = field("longestCount", 12.0f);  // seconds, if the casino has set no speed
  float widening = field("widening", 0.25f), titleTime = field("titleTime", 0.9f),
        delayAfterWin = field("delayAfterWin", 0.5f);
  float delayBtnReplay = field("delayBtnReplay", 0.3f), durationShowBtnReplay = field("durationShowBtnReplay", 0.3f);
  float counted = 0;  // bets
  slots::BigWinPopupType shown = slots::BigWinPopupType::Default;
  Tween count;
  bool isSkipped = false;
  Ref<services::VibrationManager> vibration;
};

}  // namespace features::turbo
