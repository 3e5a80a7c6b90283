#pragma once
#include "engine/base/Decimal.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Text;
}  // namespace engine

namespace shell {

// An amount of money that counts up in front of the player. "term": how it is written, such as "12.50 BYN" where
// nothing else says what it is.
// "exact": the count ends with all decimals of the amount, also those below a cent.
class TextCounter : public Component {
 public:
  TextCounter();
  virtual void UpdateValue(Decimal prevValue, Decimal newValue, bool immediate);
  virtual void SetText(Decimal value);

  Event<> StartChangingPrize;
  Event<> FinishChangingPrize;

 protected:
  void Count(Decimal from, Decimal to);  // without saying that it starts
  void Finish();                         // a count that runs arrives at once
  Ref<Text> text = field("text");
  float countDuration = field("countDuration", 0.8f);

 private:
  void ShowText(bool positive);
  void End();

  float pulse = field("pulse", 0.12f);  // with which a count ends
  std::string term = field("term");
  bool isExact = field("exact", false);
  Ref<CanvasGroup> counterDisabler = field("counterDisabler"), currencyDisabler = field("currencyDisabler");
  Tween tween, beat;
  Decimal value, end;          // as it counts, and where it ends
  bool isInterrupted = false;  // a running count no longer writes
};

// Waits before it counts. "disableCurrencyAndSum": a bare whole number.
class TextDelayedCounter : public TextCounter {
 public:
  void UpdateValue(Decimal prevValue, Decimal newValue, bool immediate) override;
  void SetText(Decimal value) override;
  void SetDefault();  // nothing stands there

 private:
  float delayBeforeStart = field("delayBeforeStart", 0.5f);
  bool disableCurrencyAndSum = field("disableCurrencyAndSum", false);
  Tween waiting;
  bool isWaiting = false;
};

}  // namespace shell
