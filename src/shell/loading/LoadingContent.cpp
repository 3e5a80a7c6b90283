#include "shell/loading/LoadingContent.h"

#include "core/FocusManager.h"
#include "core/IPlayer.h"
#include "engine/ui/Action.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {
const Component::Known<LoadingContent> known;
const Action::Known retry("Retry", &LoadingContent::Retry);
constexpr double longestKept = 600;  // seconds
}  // namespace

void LoadingContent::OnCreate() {
  IPlayer::Changed.Subscribe(this, &LoadingContent::Forget);
  ShowState(false, false);
}

void LoadingContent::Ask(std::function<void()> wanted) {
  question = std::move(wanted);
  hasContents = hasContents && FocusManager::Clock() - arrived < longestKept;
  if (!hasContents) ShowState(true, false);
  timeout.Kill();
  timeout = CallLater(this, limit, [this] { Fail(); }, TweenClock::Real);
  if (auto ask = question) ask();
}

void LoadingContent::Arrive() {
  timeout.Kill();
  arrived = FocusManager::Clock();
  if (std::exchange(hasContents, true)) return;
  ShowState(false, false);
}

void LoadingContent::Fail() {
  timeout.Kill();
  if (!hasContents) ShowState(false, true);
}

void LoadingContent::Forget() {
  timeout.Kill();
  hasContents = false;
  ShowState(false, false);
}

void LoadingContent::ShowState(bool isLoading, bool hasFailed) {
  if (loading) loading->SetActive(isLoading);
  if (failed) failed->SetActive(hasFailed);
  if (!contents) return;
  fade.Kill();
  SetActiveWithInteractable(contents, hasContents);
  if (!hasContents) return;
  contents->SetAlpha(0);
  fade = FadeTo(contents, 1, 0.25f);
}

}  // namespace shell
