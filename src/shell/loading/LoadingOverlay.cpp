#include "shell/loading/LoadingOverlay.h"

namespace shell {
namespace {
const Component::Known<LoadingOverlay> known;
constexpr float fadeTime = 0.15f;
}  // namespace

void LoadingOverlay::OnCreate() {
  if (!group) return;
  group->SetAlpha(0);
  group->SetBlocksRaycasts(false);
}

LoadingOverlay::Wait LoadingOverlay::Show(std::function<void()> givenUp) {
  uint64_t wait = ++last;
  waits[wait] = CallLater(
      this, limit,
      [this, wait, givenUp = std::move(givenUp)] {
        End(wait);
        if (givenUp) givenUp();
      },
      TweenClock::Real);
  if (waits.size() == 1) ShowState();
  struct Held {
    Ref<LoadingOverlay> home;
    uint64_t wait;
    ~Held() {
      if (home) home->End(wait);
    }
  };
  return std::make_shared<Held>(this, wait);
}

void LoadingOverlay::SetLoading(bool on) {
  if (on) tickets.push_back(Show());
  else if (!tickets.empty()) tickets.pop_back();
}

void LoadingOverlay::Cancel() {
  if (waits.empty()) return;
  for (auto& [wait, limits] : waits) limits.Kill();
  waits.clear();
  ShowState();
}

void LoadingOverlay::End(uint64_t wait) {
  auto found = waits.extract(wait);
  if (found.empty()) return;
  found.mapped().Kill();
  if (waits.empty()) ShowState();
}

void LoadingOverlay::ShowState() {
  if (!group) return;
  bool on = IsShown();
  group->SetBlocksRaycasts(on);
  fade.Kill();
  fade = FadeTo(group, on ? 1 : 0, fadeTime);
  fade.SetDelay(on ? delay : 0);
}

}  // namespace shell
