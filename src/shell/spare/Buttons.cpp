// No page uses them yet.
#include "core/Analytic.h"
#include "shell/buttons/BackButtons.h"
#include "shell/buttons/NavigationButton.h"

namespace shell {

// Goes back some seconds after the tap. OnClick only starts the routine, and the base class does
// its work when the wait is over.
class NavigationBackButtonWithDelay : public NavigationBackButton {
 protected:
  void OnClick() override;

 private:
  Routine CoReturn();
  float delay = field("delay", 0.0f);
};

// Reports a tap and does nothing else.
class AnalyticButton : public ClickComponent {
 protected:
  void OnClick() override;

 private:
  std::string eventName = field("eventName");
};

// Waits before it opens its page.
class NavigationButtonWithDelay : public NavigationButton {
 protected:
  void OnClickHandler() override;

 private:
  Routine CoOpen();
  float delay = field("delay", 0.0f);
};

// A button that wants several quick taps.
class DoubleTapButton : public Button {
 public:
  void OnPointerClick(PointerEvent& event) override;

 private:
  int requiredTapCount = field("requiredTapCount", 2), tapCount = 0;
  double resetTime = field("resetTime", 0.5), lastTap = -100;
};

void NavigationBackButtonWithDelay::OnClick() { CoReturn(); }

Routine NavigationBackButtonWithDelay::CoReturn() {
  co_await Seconds(delay);
  // Names the base class, because a plain OnClick would reach the override and start the wait
  // again.
  NavigationBackButton::OnClick();
}

void AnalyticButton::OnClick() { Analytic::Send(AnalyticEvent(eventName)); }

// The routine runs on by itself; this call doesn't wait for the page.
void NavigationButtonWithDelay::OnClickHandler() { CoOpen(); }

Routine NavigationButtonWithDelay::CoOpen() {
  co_await Seconds(delay);
  // Calling OnClickHandler here would only start another wait.
  RunClickHandler();
}

void DoubleTapButton::OnPointerClick(PointerEvent& event) {
  double now = Time().real;
  // The gap is measured from the tap before, not from the first. With two taps wanted within 0.5
  // seconds, taps at 10.0 and 10.3 click; taps at 10.0 and 10.6 don't, but the second counts as a
  // new first.
  if (now - std::exchange(lastTap, now) > resetTime) tapCount = 0;
  if (++tapCount < requiredTapCount) return;
  // Starts over, so a third quick tap doesn't click again.
  tapCount = 0;
  Button::OnPointerClick(event);
}

namespace {
const Component::Known<NavigationBackButtonWithDelay> delayed;
const Component::Known<AnalyticButton> analytic;
const Component::Known<NavigationButtonWithDelay> delayedPage;
const Component::Known<DoubleTapButton> doubleTap;
}  // namespace

}  // namespace shell
