#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/vip/VipManager.h"

namespace features::vip {

// Beside the amounts of a deposit: the next status that one opens. A tap opens the keypad with that amount; it is gone
// where a way to pay doesn't take it.
class PayInPageVipBanner : public Component {
 public:
  void OnStart() override;

 private:
  void Show();
  void OnClick();
  Ref<Image> emblem = field("emblem");
  Ref<Text> text = field("text");
  Decimal needed;
};

}  // namespace features::vip
