#pragma once
#include <string>

#include "core/names/MetaCurrency.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace shell {

// What something costs or brings: an amount and the picture of its currency. `shell/Price`.
class PriceLabel : public Component {
 public:
  void Show(const Decimal& amount, MetaCurrency currency = MetaCurrency::None);  // none: money
  static std::string PictureOf(MetaCurrency currency);
  static std::string WordOf(MetaCurrency currency, const Decimal& amount);  // "sparks", beside so many of them

 private:
  Ref<Text> sum = field("sum");
  Ref<Image> icon = field("icon");
};

}  // namespace shell
