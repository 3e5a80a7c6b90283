#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "features/promo/campaigns/PromoItemCounter.h"

namespace features::promo {

// Stands beside the keypad while an amount is typed, above the dimmed page: what that amount brings. It ends with the
// card that asked. "fog": a tap on it closes.
class PromoAmountPanel : public Component {
 public:
  static PromoAmountPanel* Find() { return World::Current().Find<PromoAmountPanel>(); }
  void OnCreate() override;
  void OnFrame() override;
  void Open(PromoItemCounter* of, const std::string& name);
  void Close();
  bool IsOpen() const { return isOpen; }

 private:
  void OnTyped(const std::string& typed);
  void OnCounterChanged(Decimal amount);
  void Show(bool on);
  Ref<CanvasGroup> group = field("group");
  Ref<Text> title = field("title");
  Ref<PromoItemCounter> counter = field("counter"), asker;
  Ref<Button> fog = field("fog");
  bool isOpen = false;
  Tween fade;
};

}  // namespace features::promo
