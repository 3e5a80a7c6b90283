#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "features/wallet/Wallet.h"
#include "models/balance/MetaMoneyBalanceData.h"

namespace features::wallet {

// One amount of one currency beside its picture: a price, or what the player has: `features/wallet/Price`.
class PriceImage : public Component {
 public:
  MetaCurrency TypeCurrency() const { return typeCurrency; }
  void Set(const ExchangeRate& rate);  // and shows it
  void SetAmount(const Decimal& amount);
  void SetActive(bool active) { Host()->SetActive(active); }

 private:
  MetaCurrency typeCurrency = field("typeCurrency", MetaCurrency::None);
  Ref<Text> amountTicketText = field("amountTicketText");
};

std::string RatesText(const std::vector<ExchangeRate>& rates);  // "90 [crystal] + 5 [ruby]", for a text with pictures
// Each image shows the amount of its currency; the others hide.
void ShowRates(const std::vector<Ref<PriceImage>>& images, const std::vector<ExchangeRate>& rates);

// A text with a picture, which leaves its place in the row while it is hidden.
class TextImage : public Component {
 public:
  TextImage& SetText(const std::string& value);
  TextImage& SetImage(const std::string& picture);
  TextImage& SetActive(bool active);

 private:
  Ref<Text> text = field("text");
  Ref<Image> image = field("image");
  Ref<CanvasGroup> group = field("group");
  Ref<LayoutElement> layoutElement = field("layoutElement");
};

}  // namespace features::wallet
