#include "features/vip/spare/ProgressElements.h"

#include "engine/base/Ratio.h"

namespace features::vip {
namespace {
const Component::Known<CircleProgressBarRotator> ring;
const Component::Known<CircleSliderItem> circle;
const Component::Known<LinearProgressBar> bar;
}  // namespace

void CircleProgressBarRotator::SetProgressDay(float maxValue, float progressValue) {
  float part = maxValue > 0 ? Ratio(progressValue, maxValue) : 1;
  fillImage->SetFill(part);
  if (rotatingEdge) rotatingEdge->SetRotation(-part * maxRotation);
}

void CircleProgressBarRotator::SetProgressBetSum(float maxValue, float progressValue) {
  progressBar->SetValueSilently(maxValue > 0 ? Ratio(progressValue, maxValue) : 1);
}

void CircleSliderItem::SetActive(bool active) { activableSliderCircle->SetAlpha(active ? 1 : 0); }

void LinearProgressBar::SetProgress(float value) { targetProgress = Clamp01(value); }

void LinearProgressBar::OnFrame() {
  float value = slider->GetValue(), step = fillSpeed * World::Current().time.delta;
  if (value == targetProgress) return;
  value += std::clamp(targetProgress - value, -step, step);
  slider->SetValueSilently(value);
  if (valueText) valueText->SetText(std::to_string(std::lround(value * 100)) + "%");
}

}  // namespace features::vip
