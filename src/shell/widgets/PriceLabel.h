#pragma once
#include "core/names/MetaCurrency.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace shell {

// What something costs or brings: an amount and the picture of its currency. `shell/Price`.
class PriceLabel : public Component {
 public:
  void Show(const Decimal& amount, MetaCurrency currency = MetaCurrency::None);  // none: money
  static const char* PictureOf(MetaCurrency currency);

 private:
  Ref<Text> sum = field("sum");
  Ref<Image> icon = field("icon");
};

}  // namespace shell
