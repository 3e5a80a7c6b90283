#include "play/panel/OneNumberTimer.h"

#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

namespace play {
namespace {
const Component::Known<OneNumberTimer> known;
constexpr float in = 0.2f, out = 0.7f;
}  // namespace

Routine OneNumberTimer::CoCount(float from) {
  for (int left = static_cast<int>(std::nearbyint(from)); left >= 0; --left) {
    Pulse();
    if (text) text->SetText(std::to_string(left));
    co_await RealSeconds(1);
  }
}

void OneNumberTimer::Stop() {
  counting.Stop();
  if (text) text->SetText("");
}

void OneNumberTimer::Pulse() {
  if (text) {
    ScaleTo(text->Host(), 1.1f, in);
    ScaleTo(text->Host(), 1, out).SetDelay(in);
  }
  if (auto* group = Get<CanvasGroup>()) {
    FadeTo(group, 1, in);
    FadeTo(group, 0, out).SetDelay(in);
  }
}

}  // namespace play
