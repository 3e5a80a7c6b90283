#include "shell/loading/CircularAlphaAnimation.h"

namespace shell {
namespace {
const Component::Known<CircularAlphaAnimation> known;
constexpr float dimmest = 0.1f;
}  // namespace

void CircularAlphaAnimation::OnCreate() {
  for (const auto& image : images)
    if (image) image->SetAlpha(0);
}

void CircularAlphaAnimation::OnEnable() {
  if (isAutomatic) Show(true);
}

void CircularAlphaAnimation::Show(bool animate) {
  if (canvasGroup) canvasGroup->SetAlpha(1);
  if (animate) Play();
}

void CircularAlphaAnimation::Play() {
  isPlaying = true;
  OnShown(Host()->IsShown());
}

void CircularAlphaAnimation::OnShown(bool isShown) {
  if (!isShown) running.Stop();
  else if (isPlaying && !running.IsRunning()) running = Run();
}

void CircularAlphaAnimation::Hide() {
  if (canvasGroup) canvasGroup->SetAlpha(0);
  Stop();
}

void CircularAlphaAnimation::Stop() {
  if (!std::exchange(isPlaying, false)) return;
  running.Stop();
  for (const auto& image : images)
    if (image) {
      KillTweens(image.Get());
      image->SetAlpha(0);
    }
}

Routine CircularAlphaAnimation::Run() {
  size_t amount = images.size();
  size_t head = 0;
  while (amount > 1) {  // one lamp alone has no way to run
    for (size_t i = 0; i < amount; ++i) {
      float behind = static_cast<float>((amount + i - head) % amount) / static_cast<float>(amount - 1);
      if (images[i]) FadeTo(images[i].Get(), dimmest + (1 - dimmest) * behind, fadeDuration).SetEase(Ease::Linear);
    }
    co_await Seconds(interval);
    head = (head + 1) % amount;
  }
  if (amount && images[0]) images[0]->SetAlpha(1);
}

}  // namespace shell
