#include "slots/symbols/MaskAndFrame.h"

#include "engine/motion/Tween.h"
#include "services/text/CutAmounts.h"

namespace slots {
namespace {
const Component::Known<MaskAndFrame> known;
constexpr const char* moving = "Moving";  // a child that is there only while the frame shows (ReelGrid)
}  // namespace

void MaskAndFrame::Show(Color color, Decimal score, bool isFast, Decimal multiplier, bool resetAlpha) {
  if (frame) frame->SetColor(color);
  if (rim) rim->SetEnabled(true);
  if (scoreImage) scoreImage->SetColor(color);
  StopFading();
  if (Object* one = Host()->Child(moving)) one->SetActive(true);
  float duration = isFast ? fastShowHideDuration : showHideDuration;
  if (resetAlpha && canvasGroup) canvasGroup->SetAlpha(0);
  Fade(canvasGroup, 1, duration);
  if (scoreContainer) scoreContainer->SetAlpha(0);
  if (scoreText) scoreText->SetText("");
  if (score <= 0) return;
  Host()->SetAsLast();  // otherwise the frame of a neighbour could cross the amount
  Fade(scoreContainer, 1, duration);
  Change(score.DividedBy(std::max<Decimal>(1, multiplier), 4));
  if (scoreText && multiplier > 1) scoreText->SetText(scoreText->GetText() + "x" + multiplier.Text());
}

void MaskAndFrame::Change(Decimal score) {
  if (scoreText) scoreText->SetText(services::SymbolWinText(score));
}

void MaskAndFrame::ShowCounter(Color color, Decimal score) {
  if (frame) frame->SetColor(color.WithAlpha(0));
  if (rim) rim->SetEnabled(false);
  if (scoreImage) scoreImage->SetColor(color);
  StopFading();
  Fade(canvasGroup, 1, showHideDuration);
  if (score <= 0) return;
  Host()->SetAsLast();
  Fade(scoreContainer, 1, showHideDuration);
  if (scoreText) scoreText->SetText(services::SymbolWinText(score));
}

void MaskAndFrame::Hide(bool isFast) {
  StopFading();
  float duration = isFast ? fastShowHideDuration : showHideDuration;
  Fade(canvasGroup, 0, duration);
  Fade(scoreContainer, 0, duration);
}

void MaskAndFrame::HideImmediately() {
  StopFading();
  if (canvasGroup) canvasGroup->SetAlpha(0);
  if (scoreContainer) scoreContainer->SetAlpha(0);
}

void MaskAndFrame::SetShowHideDuration(float duration, std::optional<float> fastDuration) {
  showHideDuration = duration;
  if (fastDuration) fastShowHideDuration = *fastDuration;
}

void MaskAndFrame::StopFading() {
  if (canvasGroup) KillTweens(canvasGroup);
  if (scoreContainer) KillTweens(scoreContainer);
  for (const char* name : {moving, "Sparks"})  // the second comes with SparkleAround
    if (Object* one = Host()->Child(name)) one->SetActive(false);
}

// Does nothing if the frame is as visible as it should be: a slot hides all its frames before each spin.
void MaskAndFrame::Fade(CanvasGroup* group, float alpha, float duration) {
  if (group && group->GetAlpha() != alpha) FadeTo(group, alpha, duration);
}

}  // namespace slots
