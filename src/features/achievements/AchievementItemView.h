#pragma once
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/achievements/AchievementsController.h"
#include "shell/timers/BasicCountdownTimer.h"
#include "shell/widgets/ProgressBarWithText.h"
#include "shell/widgets/RemotePicture.h"

namespace features::achievements {

std::string DayOf(const std::string& moment, bool withYear);                  // "5 Mar", "5 Mar 2026"
void ShowProgress(ProgressBarWithText& bar, const Achievement& achievement);  // gone once it was received

// The prize of an achievement: its picture, and how many. Pale once it was taken; it moves while it waits. "motion": a
// TweenAnimation with "waits".
class AchievementPrizeBox : public Component {
 public:
  void ShowPrize(const Achievement& achievement);

 private:
  Ref<Image> image = field("image");
  Ref<Text> count = field("count");
  Ref<TweenAnimation> motion = field("motion");
};

// An achievement in a list, or in a series. A tap tells everybody (`AchievementsItemClickEvent`).
class AchievementItemView : public Component {
 public:
  void OnCreate() override;
  void ValidateItem(bool isValid);  // false: an empty place
  void SetView(const Achievement& data, bool showsDate);
  void ValidateFrame(bool isValid) { frame->SetActive(isValid); }

 private:
  void OnClickMainButton();
  Ref<RemotePicture> mainImage = field("mainImage");
  Ref<Text> title = field("title"), date = field("date");
  Ref<ProgressBarWithText> progressBar = field("progressBar");
  Ref<AchievementPrizeBox> prizeBox = field("prizeBox");
  Ref<BasicCountdownTimer> timer = field("timer");
  Ref<Object> receivedBG = field("receivedBG"), frame = field("frame");
  bool isSeriesItem = field("isSeriesItem", false);
  int id = 0;
};

}  // namespace features::achievements
