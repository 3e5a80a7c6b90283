#pragma once
#include <string>
#include <vector>

#include "core/events/AchievementsItemClickEvent.h"
#include "engine/scene/Component.h"
#include "engine/ui/LayoutGroup.h"
#include "features/achievements/AchievementItemView.h"
#include "features/sharing/SharingManager.h"
#include "shell/popups/PageDialog.h"

namespace features::achievements {

// One achievement as a whole, on a dialog: what it takes, its prize, and the series that it belongs to. "hasOnlyText":
// how many players have it; "collected": in its place once the prize was taken; "series": a row.
class AchievementDetailsView : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void SetView(const Achievement& achievement);

 private:
  void ShowOne(const Achievement& one);
  void OnSeriesClick(const AchievementsItemClickEvent& event);
  void OnClickGetBonusButton();
  void ShowAnew(const Achievement& now);  // while it is the one in sight
  void Share(ShareButtonTarget target);
  std::string NameOfShown() const { return details.Parent ? details.Parent->Name : details.Name; }

  Ref<RemotePicture> mainImage = field("mainImage");
  Ref<Text> title = field("title"), description = field("description"), date = field("date"),
            hasOnlyText = field("hasOnlyText");
  Ref<ProgressBarWithText> progressBar = field("progressBar");
  Ref<AchievementPrizeBox> prizeBox = field("prizeBox");
  Ref<BasicCountdownTimer> timer = field("timer");
  Ref<Button> bonusButton = field("bonusButton");
  Ref<Object> collected = field("collected"), series = field("series");
  Ref<sharing::ContentSharingButton> sharingButton = field("sharingButton");
  std::vector<Ref<AchievementItemView>> seriesItems;
  Ref<GridLayoutGroup> steps = field("steps");
  Template step = field("step");
  Achievement details = Default<Achievement>();
};

}  // namespace features::achievements
