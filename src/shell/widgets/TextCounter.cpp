#include "shell/widgets/TextCounter.h"

#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "services/text/NumberFormatHelper.h"

namespace shell {
namespace {
const Component::Known<TextCounter> known;
const Component::Known<TextDelayedCounter> delayed;
}  // namespace

TextCounter::TextCounter() = default;

void TextCounter::UpdateValue(Decimal prevValue, Decimal newValue, bool immediate) {
  isInterrupted = immediate || prevValue == newValue;
  end = newValue;
  if (isInterrupted) {
    tween.Complete();
    SetText(newValue);
    return ShowText(newValue > 0);
  }
  ShowText(newValue > 0);
  value = prevValue;
  tween.Complete();  // leaves its own end in `value`, and the new count goes on from there
  StartChangingPrize.Raise();
  Count(value, newValue);
}

void TextCounter::Finish() { tween.Complete(); }

void TextCounter::Count(Decimal from, Decimal newValue) {
  isInterrupted = false;
  tween.Complete();
  ShowText(newValue > 0);
  end = newValue;
  value = from;
  bool isWhole = from.IsWhole() && newValue.IsWhole();  // then it counts in whole numbers
  tween = TweenValue(this, 0, 1, countDuration, [this, from, newValue, isWhole](float part) {
    value = from.Toward(newValue, part);
    if (!isInterrupted) SetText(isWhole ? value.Rounded(0) : value);
  });
  tween.OnComplete([this] { End(); });
}

void TextCounter::End() {
  if (text && pulse != 0) {
    beat.Complete();  // each begins from the text's own size
    beat = PunchScale(text->Host(), {pulse, pulse}, 0.3f, 1, 0);
  }
  FinishChangingPrize.Raise();
}

void TextCounter::SetText(Decimal amount) {
  if (!text) return;
  const std::string sum =
      isExact && amount == end ? NumberFormatHelper::Instance().GetExactCurrencyFormat(amount) : AmountText(amount);
  text->SetText(term.empty() ? sum : Format(Term(term), sum));
}

void TextCounter::ShowText(bool positive) {
  for (CanvasGroup* group : {counterDisabler.Get(), currencyDisabler.Get()})
    if (group) group->SetAlpha(positive ? 1 : 0);
}

void TextDelayedCounter::UpdateValue(Decimal prevValue, Decimal newValue, bool immediate) {
  waiting.Kill();
  if (std::exchange(isWaiting, false)) FinishChangingPrize.Raise();  // every count that was announced ends
  if (immediate || prevValue == newValue) return TextCounter::UpdateValue(prevValue, newValue, true);
  Finish();  // its end isn't taken for that of the one to come
  isWaiting = true;
  StartChangingPrize.Raise();
  waiting = CallLater(this, delayBeforeStart, [=, this] {
    isWaiting = false;
    Count(prevValue, newValue);
  });
}

void TextDelayedCounter::SetText(Decimal value) {
  if (!disableCurrencyAndSum) return TextCounter::SetText(value);
  if (text)
    text->SetText(NumberFormatHelper::Instance().GetNumberByCurrentCulture(value.Rounded(0, Rounding::HalfEven)));
}

void TextDelayedCounter::SetDefault() {
  if (text) text->SetText("");
}

}  // namespace shell
