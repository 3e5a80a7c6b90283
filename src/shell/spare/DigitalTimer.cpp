/*
 * Shows a countdown as days and time, and can roll random digits through a text.
 * BasicCountdownTimer does the counting: OnCreate finds or adds it and subscribes to it, so
 * OnCreate must have run before SetDigitalTimer or KillTimer. Each tick is then split into parts
 * and handed to the texts.
 */
#include "shell/spare/DigitalTimer.h"

#include "engine/base/Decimal.h"
#include "engine/base/Random.h"
#include "engine/ui/UIExtensions.h"
#include "services/text/TimeLib.h"

namespace shell {
namespace {
const Component::Known<DigitalPart> part;
const Component::Known<DigitalTimer> timer;
constexpr float rollTime = 0.2f;  // that each random digit stays
}  // namespace

void DigitalPart::UpdateText(const std::string& value) {
  // Kept even when there is no text to show it.
  cashedValue = value;
  if (text) text->SetText(value);
}

void DigitalPart::UpdateText(float value) { UpdateText(Decimal(value).Rounded(0).Text()); }

Sequence DigitalPart::UpdateTextAnimation(std::string lastText, float durationTween) {
  Sequence rolling(this);
  // A durationTween of 0.5 with labels of 0.2 gives steps at 0, 0.2 and 0.4, so three digits. A
  // label duration of zero would never end the loop, hence the check.
  for (float at = 0; durationOneLabel > 0 && at < durationTween; at += durationOneLabel)
    rolling.AppendCallback([this] { UpdateText(Random::Shared().Next(0, 9)); }).AppendInterval(rollTime);
  rolling.AppendCallback([this, lastText = std::move(lastText)] { UpdateText(lastText); });
  return rolling;
}

void DigitalTimer::OnCreate() {
  countdown = Get<BasicCountdownTimer>();
  if (!countdown) countdown = Host()->Add<BasicCountdownTimer>();
  countdown->SecondTicked.Subscribe(this, &DigitalTimer::OnTick);
  countdown->Completed.Subscribe(this, &DigitalTimer::OnEnd);
}

void DigitalTimer::SetDigitalTimer(DateTime dateTime) {
  // Init comes first, because SecondsLeft on the next line depends on the new date.
  countdown->Init(dateTime);
  if (daysObject) daysObject->SetActive(countdown->SecondsLeft() > dayLimit);
  countdown->StartCountdown();
}

void DigitalTimer::SetActive(bool active) { engine::SetActive(canvas, active); }

void DigitalTimer::OnTick(int seconds) {
  bool hasDays = seconds >= dayLimit;
  DaysTime parts = ToDaysTime(seconds);
  if (days && hasDays) days->UpdateText(parts.days);
  // Below the limit the whole span goes into the time, since no days are shown beside it.
  if (time) time->UpdateText(hasDays ? parts.time : ToHoursTime(seconds));
}

}  // namespace shell
