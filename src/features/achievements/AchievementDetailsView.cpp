/*
 * Fills a dialog with one achievement and, if it belongs to a series, a row with all members of
 * that series. SetView is the way in: it keeps a copy in details, which the layout, the clicks,
 * the prize and the sharing read from then on. A click on a member and news of a prize both lead
 * back to SetView, so the card is filled in one place. OnFrame fits its size to the series and to
 * the way the phone is held.
 */
#include "features/achievements/AchievementDetailsView.h"

#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/IPlayer.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/device/Display.h"
#include "engine/ui/UIExtensions.h"
#include "features/sharing/BigWinSharingContent.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/widgets/ButtonStates.h"

namespace features::achievements {
namespace {
const Component::Known<AchievementDetailsView> known;
}  // namespace

void AchievementDetailsView::OnCreate() {
  bonusButton->Clicked.Subscribe(this, &AchievementDetailsView::OnClickGetBonusButton);
  EventBusController::On<AchievementsItemClickEvent>().Subscribe(this, &AchievementDetailsView::OnSeriesClick);
}

void AchievementDetailsView::OnStart() {
  if (auto* controller = GetController<AchievementsController>())
    controller->PrizeAsked.Subscribe(this, &AchievementDetailsView::ShowAnew);
}

void AchievementDetailsView::SetView(const Achievement& achievement) {
  // A copy, because the argument may be short-lived, like the local one in OnSeriesClick.
  details = achievement;
  // Refers to the parent's own list; the empty one only gives the reference something to bind to
  // when there is no parent.
  const std::vector<Achievement> none, &members = details.Parent ? details.Parent->Series : none;
  series->SetActive(!members.empty());
  while (seriesItems.size() < members.size()) seriesItems.emplace_back(step.Build<AchievementItemView>(steps->Host()));
  // Items are kept for reuse and never removed: after a series of five, one of three fills the
  // first three and hides the other two.
  for (size_t i = 0; i < seriesItems.size(); ++i) {
    seriesItems[i]->Host()->SetActive(i < members.size());
    if (i >= members.size()) continue;
    seriesItems[i]->SetView(members[i], false);
    seriesItems[i]->ValidateFrame(members[i].ID == details.ID);
  }
  ShowOne(details);
  // Comes last, so that the dialog opens already filled. A change within an open dialog doesn't
  // show it again.
  if (auto* dialog = GetInParents<PageDialog>(); !dialog->IsShown()) dialog->Show();
}

// The card is as high as its series needs: in one line while the phone lies, in two while it stands. What has no room
// there is a swipe away.
void AchievementDetailsView::OnFrame() {
  const int members = details.Parent ? static_cast<int>(details.Parent->Series.size()) : 0;
  // The division rounds up: five members in two lines need (5 + 1) / 2 = 3 columns.
  const int lines = Display::Shared().IsPortrait() && members > 3 ? 2 : 1, columns = (members + lines - 1) / lines;
  const auto high = static_cast<float>(lines), wide = static_cast<float>(columns);
  Vec2 size{900, members ? 616.0f : 408.0f};
  if (Display::Shared().IsPortrait())
    size = {680, members ? 706 + 235 * high : details.Prize.empty() ? 590.0f : 690.0f};
  // This runs every frame, so the size is set only when it differs.
  if (Object* plate = Ref(GetInParents<PageDialog>())->Plate(); plate->Rect().size != size) plate->SetRectSize(size);
  if (!members) return;
  // Each cell is counted with a gap and one gap is taken off, as three columns have only two
  // between them: cells of 100 with gaps of 10 need 330 - 10 = 320.
  Vec2 gap = steps->GetSpacing(), needed = (steps->GetCellSize() + gap) * Vec2{wide, high} - gap;
  steps->SetColumns(columns);
  series->SetRectSize({series->Rect().size.x, needed.y});
  // Never narrower than the row; a longer series reaches beyond it.
  steps->Host()->SetRectSize({std::max(needed.x, series->Size().x), 0});
}

void AchievementDetailsView::ShowOne(const Achievement& one) {
  bool isReceived = one.ReceivingDate.has_value(), isTaken = one.PrizeReceivingDate.has_value();
  mainImage->Show(one.Icon);
  title->SetText(NameOfShown());
  description->SetText(one.Description);
  date->SetText(isReceived ? DayOf(*one.ReceivingDate, true) : "");
  hasOnlyText->SetText(one.ReceivedByUsers > 0 ? Format(Term("Achievement_HasOnly"), AmountText(one.ReceivedByUsers))
                                               : "");
  ShowProgress(*progressBar, one);
  prizeBox->ShowPrize(one);
  collected->SetActive(!one.Prize.empty() && isTaken);
  // With a prize, either this button or the "collected" mark is there, never both; without one,
  // neither.
  bonusButton->Host()->SetActive(!one.Prize.empty() && !isTaken);
  // The button is there before the achievement is received too, but then it is given the text for
  // "not yet".
  ShowReady(bonusButton, Term("Achievement_Take"), isReceived ? "" : Term("Achievement_NotYet"));
  bool isTimed = one.ShowTimer() && !isReceived;
  timer->Host()->SetActive(isTimed);
  if (isTimed) {
    // Relies on ShowTimer being true only when there is an expiring date.
    timer->Init(DateOf(*one.ExpiringDate));
    timer->StartCountdown();
  }
  if (isReceived) sharingButton->Show([this](ShareButtonTarget target) { Share(target); });
  else sharingButton->Hide();
}

// Another achievement of the series: all of them came with the first.
void AchievementDetailsView::OnSeriesClick(const AchievementsItemClickEvent& event) {
  auto* controller = GetController<AchievementsController>();
  // While a prize is being collected the card stays as it is, since Collect was given its button.
  if (!event.IsSeriesItem || !details.Parent || (controller && controller->IsCollecting())) return;
  auto found = std::ranges::find(details.Parent->Series, event.ID, &Achievement::ID);
  if (found == details.Parent->Series.end()) return;
  Achievement chosen = *found;
  // Without a parent, SetView would take it for a single achievement and hide the row.
  chosen.Parent = details.Parent;
  SetView(chosen);
}

// ---- its prize

void AchievementDetailsView::OnClickGetBonusButton() {
  if (auto* controller = GetController<AchievementsController>()) controller->Collect(details.ID, bonusButton);
}

void AchievementDetailsView::ShowAnew(const Achievement& now) {
  // The check for an open dialog matters because SetView would open a closed one again.
  if (now.ID == details.ID && NeedInParents<PageDialog>()->IsShown()) SetView(now);
}

void AchievementDetailsView::Share(ShareButtonTarget target) {
  // A member of a series is shared under the name of the series, but with its own description and
  // address.
  sharing::ShareCard(sharing::SharingDataType::Achievements, target,
                     {.title = NameOfShown(),
                      .text = details.Description,
                      .subject = Format(Term("AchievementsShareDescription"), NameOfShown()),
                      .picture = "wins/trophy",
                      .address = details.ShareIcon});
}

}  // namespace features::achievements
