#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"

namespace shell {

// One digit that slides down to its next value. Its holder carries the digit and, one height above, the one that
// follows. "maxValue": the largest this digit can be.
class DigitalAnimationTimerPart : public Component {
 public:
  void Init(float duration) { durationSwipe = duration; }
  void SetDigit(int digit);
  void SetDigitWithoutAnimation(int digit);
  const std::string& CurrentText() const { return currentText; }

 private:
  void Rest(int digit);
  Ref<Object> holder = field("holder");
  Ref<Text> middle = field("middle"), upper = field("upper");
  int maxValue = field("maxValue", 9);
  float durationSwipe = field("durationSwipe", 0.3f);
  std::string currentText;
  Tween tween;
};

// Tens and units. More than 99 shows as 99.
class PairAnimationDigit : public Component {
 public:
  void Init(float durationSwipe);
  void TrySetDigit(int number) { Show(number, true); }
  void TrySetDigitWithoutAnimation(int number) { Show(number, false); }
  void Show(int number, bool animated);

 private:
  Ref<DigitalAnimationTimerPart> major = field("major"), minor = field("minor");
};

// The days before the digits, with their word; gone while there are none. "digits": slide as the others do, in place of
// the text, up to 99.
class DayPartTimer : public Component {
 public:
  void SetActive(bool active) { Host()->SetActive(active); }
  bool IsEnable() const { return Host()->IsActive(); }
  void TryUpdateText(int days, bool animated = false);
  std::string DayAmount() const { return text ? text->GetText() : ""; }

 private:
  Ref<Text> text = field("text"), dayText = field("dayText");
  Ref<PairAnimationDigit> digits = field("digits");
};

}  // namespace shell
