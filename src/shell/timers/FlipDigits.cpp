/*
 * Shows numbers as digits that slide into place. For a slide the new digit goes into `upper` and
 * the holder moves by one height; Rest then puts the holder back and writes the digit into
 * `middle`, so that each slide starts from the same position. PairAnimationDigit splits a number
 * between two such digits, and DayPartTimer uses a pair as long as the count fits.
 */
#include "shell/timers/FlipDigits.h"

#include "engine/data/Localization.h"
#include "services/text/NumeralEndingHelper.h"

namespace shell {
namespace {
const Component::Known<DigitalAnimationTimerPart> digit;
const Component::Known<PairAnimationDigit> pair;
const Component::Known<DayPartTimer> days;
}  // namespace

void DigitalAnimationTimerPart::SetDigit(int digit) {
  // The first value has no earlier digit to slide away from, so it is written at once.
  if (!holder || currentText.empty()) return SetDigitWithoutAnimation(digit);
  std::string text = std::to_string(digit);
  if (std::exchange(currentText, text) == text) return;
  // A slide that is still running is cut short, and the new one starts from the rest position.
  tween.Kill();
  holder->SetLocalPosition({});
  if (upper) upper->SetText(text);
  tween = MoveLocalTo(holder, {0, -Host()->Size().y}, durationSwipe);
  tween.SetEase(Ease::OutCubic).OnComplete([this, digit] { Rest(digit); });
}

void DigitalAnimationTimerPart::SetDigitWithoutAnimation(int digit) {
  currentText = std::to_string(digit);
  tween.Kill();
  Rest(digit);
}

void DigitalAnimationTimerPart::Rest(int digit) {
  if (holder) holder->SetLocalPosition({});
  if (middle) middle->SetText(std::to_string(digit));
  // Holds the digit that a countdown needs next: 2 above a 3, and maxValue above a 0.
  if (upper) upper->SetText(std::to_string(digit > 0 ? digit - 1 : maxValue));
}

void PairAnimationDigit::Init(float durationSwipe) {
  for (auto* digit : {major.Get(), minor.Get()})
    if (digit) digit->Init(durationSwipe);
}

void PairAnimationDigit::Show(int number, bool animated) {
  number = std::clamp(number, 0, 99);
  for (auto [digit, value] : {std::pair(major.Get(), number / 10), {minor.Get(), number % 10}})
    if (digit) {
      if (animated) digit->SetDigit(value);
      else digit->SetDigitWithoutAnimation(value);
    }
}

void DayPartTimer::TryUpdateText(int count, bool animated) {
  static const NumeralEndingHelper terms("MarketPlaceDayEnding1", "MarketPlaceDayEnding2", "MarketPlaceDayEnding3");
  // From 100 on, or without a pair, the count appears as plain text and the pair is hidden.
  bool slides = digits && count < 100;
  if (digits) digits->Host()->SetActive(slides);
  if (slides) digits->Show(count, animated);
  if (text) text->SetText(slides ? "" : std::to_string(count));
  if (dayText) dayText->SetTerm(terms.GetTicketLeftEnding(count));
}

}  // namespace shell
