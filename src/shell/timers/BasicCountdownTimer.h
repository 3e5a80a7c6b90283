#pragma once
#include <algorithm>
#include <optional>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/scene/Component.h"

namespace shell {

// Counts down to a moment by the casino's clock, second by second. While hidden it tells only the end, and that once.
//   timer->Init(offer.EndsAt); timer->StartCountdown();
class BasicCountdownTimer : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { runner.Stop(); }
  void OnShown(bool isShown) override;

  void Init(const std::string& milliseconds);  // since 1970, as casinos write them
  void Init(DateTime target);
  void StartCountdown();
  void StopCountdown();  // for good: showing it again doesn't go on
  void ResetTimer();
  double SecondsLeft() const;  // never below 0
  int WholeSecondsLeft() const { return static_cast<int>(std::min(SecondsLeft(), 2e9)); }
  bool IsRunning() const { return runner.IsRunning(); }

  Event<int> SecondTicked;  // whole seconds left
  Event<> Completed;

 private:
  Routine Run();
  void Tick() { SecondTicked.Raise(WholeSecondsLeft()); }
  std::optional<DateTime> targetUtc;
  bool wasStarted = false, isCompleted = false;
  Routine runner;
};

}  // namespace shell
