#include "shell/widgets/PriceLabel.h"

#include "services/text/NumberFormatHelper.h"

namespace shell {
namespace {
const Component::Known<PriceLabel> known;
}

const char* PriceLabel::PictureOf(MetaCurrency currency) {
  switch (currency) {
    case MetaCurrency::TYPE_10: return "icons/crystal";
    case MetaCurrency::TYPE_20: return "icons/ruby";
    case MetaCurrency::TYPE_30: return "icons/spark";
    default: return "icons/coin";
  }
}

void PriceLabel::Show(const Decimal& amount, MetaCurrency currency) {
  if (sum) sum->SetText(AmountText(amount));
  if (icon) icon->SetPictureName(PictureOf(currency));
}

}  // namespace shell
