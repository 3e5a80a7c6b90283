#pragma once
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "features/piggybank/PiggyBankController.h"
#include "shell/pages/DefaultPage.h"
#include "shell/widgets/TextCounter.h"

namespace features::piggybank {

// The piggy bank over the page before: what is in it, what is missing until it may be broken, and the breaking. It
// breaks once its money has arrived, never before. "info": what is missing, or the most it holds; "broken": what shows
// before and after; "balance": to which it came; "motion": tweens "shake", while the casino is asked, "strike" and
// "break".
class PiggyBankPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

  void Break();
  void Close();

 private:
  void Show(const PiggyBalanceData& data);
  Routine CoBreak(Decimal before, Decimal amount);
  void ShowState(bool isBroken);

  Ref<Text> sum = field("sum"), info = field("info"), rules = field("rules"), paid = field("paid");
  Ref<TextCounter> balance = field("balance");
  Ref<Slider> bar = field("bar");
  Ref<Button> breakButton = field("breakButton"), pickUp = field("pickUp");
  Ref<Object> whole = field("whole"), broken = field("broken");
  Ref<TweenAnimation> motion = field("motion");
  Ref<PiggyBankController> piggy;
  Routine bursting;
  bool waitsForPickup = false;
};

}  // namespace features::piggybank
