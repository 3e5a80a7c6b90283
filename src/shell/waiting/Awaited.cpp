/*
 * Shows the state of a request: loading, failed or its contents. Ask starts the clock and puts the
 * question, then Arrive or the time limit ends the wait, and a change of the player drops the
 * contents.
 */
#include "shell/waiting/Awaited.h"

#include "core/IPlayer.h"
#include "engine/ui/Action.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {
const Component::Known<Awaited> known;
const Action::Known retry("Retry", &Awaited::Retry);
}  // namespace

void Awaited::OnCreate() {
  IPlayer::Changed.Subscribe(this, &Awaited::Forget);
  ShowState(false, false);
}

void Awaited::Ask(std::function<void()> wanted) {
  question = std::move(wanted);
  if (!hasContents) ShowState(true, false);
  patience.Kill();
  // Set before the question is put, so that an answer given within ask() finds the timer and stops
  // it.
  patience = CallLater(this, limit, [this] { Fail(); }, TweenClock::Real);
  // Runs a copy, because the question may call Ask again and so replace `question` while it runs.
  if (auto ask = question) ask();
}

void Awaited::Arrive() {
  patience.Kill();
  if (std::exchange(hasContents, true)) return;
  ShowState(false, false);
}

void Awaited::Fail() {
  patience.Kill();
  // Contents that came earlier stay when a repeated question gets no answer.
  if (!hasContents) ShowState(false, true);
}

void Awaited::Forget() {
  patience.Kill();
  hasContents = false;
  ShowState(false, false);
}

void Awaited::ShowState(bool isLoading, bool hasFailed) {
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
