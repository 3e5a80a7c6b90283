#include "features/payments/widgets/SelectedSum.h"

#include "engine/data/Localization.h"
#include "services/images/ImageLoader.h"
#include "services/text/MoneyText.h"
#include "services/text/NumberFormatHelper.h"

namespace features::payments {

std::string DepositText(const Decimal& amount, const std::string& currency) {
  return Format(Term("PayInDepositSum"), MoneyText(amount, currency));
}

void ShowSelectedSum(Text* text, const TransactionMethodData& method, bool hasFee) {
  if (!method.SelectedAmount) return;
  text->SetTerm(hasFee ? "PayInDepositSum" : "PayInSelectedSum");
  text->SetParameters({MoneyText(method.SelectedAmount->Amount, method.CurrencyName)});
}

std::string OneLimit(const Decimal& amount, const std::string& currency) {
  return currency.empty() ? MoneyText(amount) : AmountText(amount);
}

void ShowLimits(Text* text, const TransactionMethodData& method, const char* both) {
  const auto& [least, most] = method.Range;
  auto sum = [&](const Decimal& amount) { return OneLimit(amount, method.CurrencyName); };
  const auto& amounts = method.View.Amounts;
  if (method.PaysByLink && amounts.size() > 1 && amounts.size() < 6) {
    std::string others;
    for (const auto& one : std::span(amounts).first(amounts.size() - 1))
      others += (others.empty() ? "" : ", ") + sum(one.Amount);
    text->SetTerm("PayInMethodSums");
    text->SetParameters({others, sum(amounts.back().Amount), method.CurrencyName});
  } else if (most <= 0) {
    text->SetTerm("PayInMethodFrom");
    text->SetParameters({sum(least), method.CurrencyName});
  } else if (!method.Range.IsShown()) {
    text->SetTerm("PayInMethodTo");
    text->SetParameters({sum(most), method.CurrencyName});
  } else {
    text->SetTerm(both);
    text->SetParameters({sum(least), sum(most), method.CurrencyName});
  }
}

void ShowFee(Text* text, bool costs) {
  text->SetTerm(costs ? "PayInMethodCommission" : "PayInNoFee");
  // On a badge: green is for what costs nothing.
  if (auto* badge = text->Host()->Parent()->Get<Image>()) badge->SetColor(Color::Parse(costs ? "#FFD25E" : "#3EDC9A"));
}

void ShowIcon(Image* image, const TransactionMethodData& method) {
  if (Picture::Exists(method.Icon)) return image->SetPictureName(method.Icon);  // one of ours
  if (method.Icon.empty()) return;
  ImageLoader::GetSpriteForImage(image, method.Icon, image, {}, [type = method.Type] {
    MQLogger::LogError("Error loading image for payment method: " + type + " in PayInMethodsScroll");
  });
}

std::string WithdrawText(const TransactionMethodData& method) {
  if (!method.SelectedAmount) return Term("PayOutPage_PayOutButton");
  return WithdrawText(method.SelectedAmount->Amount, method.CurrencyName);
}

std::string WithdrawText(const Decimal& amount, const std::string& currency) {
  return Format(Term("PayOutWithdrawSum"), MoneyText(amount, currency));
}

}  // namespace features::payments
