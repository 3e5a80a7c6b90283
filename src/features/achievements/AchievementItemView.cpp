#include "features/achievements/AchievementItemView.h"

#include "core/Analytic.h"
#include "core/EventBusController.h"
#include "core/events/AchievementsItemClickEvent.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/ui/UIExtensions.h"
#include "services/text/MoneyText.h"
#include "services/text/TimeLib.h"

namespace features::achievements {
namespace {
const Component::Known<AchievementPrizeBox> box;
const Component::Known<AchievementItemView> item;
}  // namespace

std::string DayOf(const std::string& moment, bool withYear) {
  DateTime day = DateOf(moment);
  std::string text = DayAndMonth(day, "Cut_DateOfMonth");
  return withYear ? text + " " + std::to_string(day.Year()) : text;
}

void ShowProgress(ProgressBarWithText& bar, const Achievement& achievement) {
  if (achievement.ReceivingDate) return bar.HideProgressBar();
  if (achievement.Current > 0) return bar.ShowProgressBar(achievement.Current, achievement.Target, false);
  if (achievement.Percentages > 0) bar.ShowProgressBar(achievement.Percentages, true);
  else bar.HideProgressBar();
}

void AchievementPrizeBox::ShowPrize(const Achievement& achievement) {
  bool hasPrize = !achievement.Prize.empty();
  Host()->SetActive(hasPrize);
  if (!hasPrize) return;
  count->Host()->SetActive(achievement.PrizeCount > 0 && !AchievementsPrize::IsStatus(achievement.Prize));
  image->SetPictureName(AchievementsPrize::Picture(achievement.Prize));
  image->SetAlpha(achievement.PrizeReceivingDate ? 0.4f : 1);
  count->SetText(AchievementsPrize::IsMoney(achievement.Prize) ? MoneyText(achievement.PrizeCount)
                                                               : "x" + std::to_string(achievement.PrizeCount));
  bool waits = achievement.ReceivingDate && !achievement.PrizeReceivingDate;
  if (waits == motion->IsPlaying("waits")) return;
  if (waits) return void(motion->Play("waits"));
  motion->Stop("waits");
  motion->Rewind("waits");
}

void AchievementItemView::OnCreate() {
  Ref(Get<Button>())->Clicked.Subscribe(this, &AchievementItemView::OnClickMainButton);
}

void AchievementItemView::ValidateItem(bool isValid) { SetActiveWithInteractable(Get<CanvasGroup>(), isValid); }

void AchievementItemView::SetView(const Achievement& data, bool showsDate) {
  ValidateItem(true);
  id = data.ID;
  bool isReceived = data.ReceivingDate.has_value();
  mainImage->Show(data.Icon);
  title->SetText(data.Parent && !isSeriesItem ? data.Parent->Name : data.Name);
  date->SetText(isReceived && showsDate ? DayOf(*data.ReceivingDate, false) : "");
  ShowProgress(*progressBar, data);
  prizeBox->ShowPrize(data);
  if (data.PrizeReceivingDate) prizeBox->Host()->SetActive(false);
  receivedBG->SetActive(isReceived);
  bool isTimed = data.ShowTimer() && !isReceived;
  timer->Host()->SetActive(isTimed);
  mainImage->Host()->SetScale(isTimed ? 0.62f : 1);  // the clock stands below it
  if (!isTimed) return;
  timer->Init(DateOf(*data.ExpiringDate));
  timer->StartCountdown();
}

void AchievementItemView::OnClickMainButton() {
  EventBusController::Publish(AchievementsItemClickEvent{id, isSeriesItem});
  Analytic::Send({"mq_achievement_open_info", {{"id", id}}});
}

}  // namespace features::achievements
