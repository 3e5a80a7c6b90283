/*
 * Writes amounts and pictures into small widgets and hides those with nothing to show; texts and
 * images that aren't set are passed over.
 */
#include "features/wallet/PriceImage.h"

#include "engine/ui/UIExtensions.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/widgets/PriceLabel.h"

namespace features::wallet {
namespace {
const Component::Known<PriceImage> price;
const Component::Known<TextImage> textImage;
}  // namespace

void PriceImage::Set(const ExchangeRate& rate) {
  SetAmount(rate.amount);
  SetActive(true);
}

void PriceImage::SetAmount(const Decimal& amount) {
  if (amountTicketText) amountTicketText->SetText(NumberFormatHelper::Instance().GetCurrencyTrimFormat(amount));
}

// The plus sign goes only before later parts, as the text is still empty at the first. No rates
// give an empty text.
std::string RatesText(const std::vector<ExchangeRate>& rates) {
  std::string text;
  for (const ExchangeRate& one : rates)
    text += (text.empty() ? "" : " + ") + NumberFormatHelper::Instance().GetCurrencyTrimFormat(one.amount) +
            " <sprite name=" + PriceLabel::PictureOf(one.moneyType) + ">";
  return text;
}

// The images lead, not the rates: a rate whose currency has no image here isn't shown.
void ShowRates(const std::vector<Ref<PriceImage>>& images, const std::vector<ExchangeRate>& rates) {
  for (const auto& image : images) {
    if (!image) continue;
    if (const ExchangeRate* rate = FindByType(rates, image->TypeCurrency())) image->Set(*rate);
    else image->SetActive(false);
  }
}

TextImage& TextImage::SetText(const std::string& value) {
  if (text) text->SetText(value);
  return *this;
}

TextImage& TextImage::SetImage(const std::string& picture) {
  if (image) image->SetPictureName(picture);
  return *this;
}

// Hiding the group alone would leave a gap, so the layout is told to ignore the element as well.
TextImage& TextImage::SetActive(bool active) {
  SetActiveWithInteractable(group, active);
  if (layoutElement) layoutElement->SetIgnore(!active);
  return *this;
}

}  // namespace features::wallet
