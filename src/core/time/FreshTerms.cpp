#include "core/time/FreshTerms.h"

#include "core/ControllersManager.h"
#include "core/FocusManager.h"
#include "core/IPlayer.h"
#include "core/time/ServerClock.h"

namespace core {
namespace {
// Seconds until the next question, if the last one brought nothing that is true for longer.
constexpr double pause = 10;
}  // namespace

FreshTerms::FreshTerms(std::function<void()> ask, double lifetime) : ask(std::move(ask)), lifetime(lifetime) {
  IPlayer::Changed.Subscribe(this, &FreshTerms::Forget);  // they may be others for the next player
}

void FreshTerms::Watch() {
  Follow();
  if (AreFresh()) Ask();
}

void FreshTerms::Follow() {
  isWatched = true;
  if (auto* focus = GetController<FocusManager>()) focus->FocusRegained.Subscribe(this, &FreshTerms::OnBack);
  Check();
}

void FreshTerms::Leave() {
  isWatched = false;
  next.Kill();
}

void FreshTerms::Renew() {
  if (!AreFresh()) ask();
}

void FreshTerms::Ask() {
  CheckIn(pause);
  ask();
}

void FreshTerms::Heard(std::optional<DateTime> end) {
  double seconds = lifetime;
  if (end) {
    const double left = (end->ToUtc() - ServerNow()).TotalSeconds() + 1;
    seconds = std::min(seconds, left > 0 ? left : pause);
  }
  until = FocusManager::Clock() + seconds;
  if (isWatched) CheckIn(seconds);
}

bool FreshTerms::AreOld() const { return until && FocusManager::Clock() >= *until; }

void FreshTerms::Check() {
  if (!isWatched) return;
  if (AreFresh()) CheckIn(*until - FocusManager::Clock());
  else Ask();
}

void FreshTerms::CheckIn(double seconds) {
  next.Kill();
  auto check = [this] {
    auto* focus = GetController<FocusManager>();
    if (!focus || focus->IsHere()) Check();  // else once he is back
  };
  next = CallLater(this, static_cast<float>(seconds), check, TweenClock::Real);
}

}  // namespace core
