/*
 * Turns the seconds that a BasicCountdownTimer ticks into text. Fill offers days, their word,
 * hours, minutes and seconds, and the format picks from them by number. Both components subscribe
 * their Show to SecondTicked in OnCreate, so the timer has to be found by then.
 */
#include "shell/timers/CountdownText.h"

#include "core/time/DateTimeExtensions.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"

namespace shell {
namespace {
const Component::Known<CountdownText> countdown;
const Component::Known<DepositWaitTimerText> depositWait;

constexpr int secondsPerDay = 86400;
constexpr const char* awaitTerm = "Bonus_Status_AwaitingDeposit";

std::string DayWord(int days) {
  static const NumeralEndingHelper terms("DayEnding1", "DayEnding2", "DayEnding3");
  return Term(terms.GetTicketLeftEnding(days));
}

std::string Fill(const std::string& format, int seconds) {
  int days = seconds / secondsPerDay;
  // 90061 seconds give 1 day, 1 hour, 1 minute and 1 second. Hours are taken modulo 24, so a
  // format without {0} drops the days and reads 01:01:01.
  return Format(format, days, DayWord(days), seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}
}  // namespace

std::string CountdownText::TextOf(int seconds) {
  return Fill(seconds < secondsPerDay ? "{2:00}:{3:00}:{4:00}" : "{0} {1} {2:00}:{3:00}:{4:00}", seconds);
}

void CountdownText::OnCreate() {
  if (!text) text = Get<Text>();
  if (!timer) timer = Get<BasicCountdownTimer>();
  if (timer) timer->SecondTicked.Subscribe(this, &CountdownText::Show);
}

void CountdownText::Show(int seconds) {
  if (!text) return;
  int days = seconds / secondsPerDay;
  // With mostDaysAsHours at 2, 180000 seconds (2 days and 2 hours) read 50:00:00, while a third
  // full day brings `format` into use. At the default of 0, any full day does.
  std::string time = days && days <= mostDaysAsHours
                         ? Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60)
                         : Fill(days ? format : shortFormat, seconds);
  text->SetText(term.empty() ? time : Format(Term(term), time));
}

void DepositWaitTimerText::OnCreate() {
  if (!timer) timer = Get<BasicCountdownTimer>();
  // Kept before Show first changes the width; it is the width to return to when less than a day is
  // left.
  initialSize = Host()->Size();
  if (timer) timer->SecondTicked.Subscribe(this, &DepositWaitTimerText::Show);
}

void DepositWaitTimerText::Init(const std::string& targetMs, bool autoStart) {
  if (!timer) return;
  timer->Init(GetTimeSince1970(targetMs));
  // Written directly, because with autoStart off no countdown runs that could send the value.
  Show(timer->WholeSecondsLeft());
  if (autoStart) timer->StartCountdown();
}

void DepositWaitTimerText::Show(int seconds) {
  bool hasDays = seconds >= secondsPerDay;
  Host()->SetSize({hasDays ? widthWithExtraText : initialSize.x, Host()->Size().y});
  // This format leaves the days out; they are put in front below, with their word in capitals.
  std::string time = Fill("{2:00}:{3:00}:{4:00}", seconds);
  int days = seconds / secondsPerDay;
  if (hasDays) time = Format("{0} {1} {2}", days, Upper(DayWord(days)), time);
  if (textField) textField->SetText(Format(Term(awaitTerm), time));
}

void DepositWaitTimerText::SetActive(bool isActive) {
  if (canvasGroup) SetActiveWithInteractable(canvasGroup, isActive);
}

}  // namespace shell
