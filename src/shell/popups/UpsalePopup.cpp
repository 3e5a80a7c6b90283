#include "shell/popups/UpsalePopup.h"

#include "core/time/ServerClock.h"

namespace shell {
namespace {
const Component::Known<UpsalePopup> known;
constexpr float tallestRules = 200;  // longer ones scroll
}  // namespace

void UpsalePopup::Initialize(int variantId) {
  PopupUniversal::Initialize(variantId);
  StopTimer();
  if (closeBtnUp) closeBtnUp->Clicked.Subscribe(this, &UpsalePopup::Dismiss);
  if (rulesButton) rulesButton->Clicked.Subscribe(this, &UpsalePopup::RulesShow);
  sliding.Kill();
  rulesIsShow = false;
  if (rules) rules->SetPreferred({-1, 0});
  if (timerCanvasGroup) {
    KillTweens(timerCanvasGroup.Get());
    timerCanvasGroup->SetAlpha(1);
  }
}

void UpsalePopup::UpdatDesc(const std::string& text) {
  if (descText) descText->SetText(text);
  if (rulesButton) rulesButton->Host()->SetActive(!text.empty());
}

void UpsalePopup::UpdateAnimTimer(DateTime dateTime, int dayLimit, int dateLimit) {
  if (!digitalTimer) return;
  digitalTimer->InitTimer(dayLimit, dateLimit);
  digitalTimer->SetDigitalTimer(dateTime);
}

void UpsalePopup::StartTimer(DateTime finishTime, std::string title, std::string playerAmount,
                             std::string upsaleAmount) {
  StopTimer();
  expiry = Expire(finishTime, std::move(title), std::move(playerAmount), std::move(upsaleAmount));
}

Routine UpsalePopup::Expire(DateTime finishTime, std::string newTitle, std::string playerAmount,
                            std::string upsaleAmount) {
  co_await Until([finishTime] { return ServerNow() >= finishTime.ToUtc(); });
  UpdateTitle(newTitle);
  UpdateMainText("");  // what it promised
  UpdateButtonText(1, playerAmount);
  UpdateButtonText(0, upsaleAmount);
  if (timerCanvasGroup) FadeTo(timerCanvasGroup, 0, hideTimer);
}

void UpsalePopup::RulesShow() {
  if (!rules || !descText) return;
  rulesIsShow = !rulesIsShow;
  float height = rulesIsShow ? std::min(descText->PreferredSize(rules->Host()->Size().x).y, tallestRules) : 0;
  sliding.Kill();
  sliding =
      TweenValue(this, rules->GetPreferred().y, height, 0.3f, [this](float now) { rules->SetPreferred({-1, now}); });
  sliding.SetEase(Ease::OutQuad);
}

}  // namespace shell
