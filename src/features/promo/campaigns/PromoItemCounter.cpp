#include "features/promo/campaigns/PromoItemCounter.h"

#include "services/text/MoneyText.h"

namespace features::promo {
namespace {
const Component::Known<PromoItemBonusScroll> scroll;
const Component::Known<PromoItemCounter> known;
}  // namespace

void PromoItemBonusScroll::ChangeBonus(const std::vector<PromoCampaignPrize>& wanted, bool up, bool isFast) {
  if (Shown()->Prizes() == wanted) return;
  spin.Complete();
  size_t before = isFast ? shown : std::exchange(shown, 1 - shown);
  Shown()->UpdateData(wanted);
  Object *out = prizes[before]->Host(), *in = Shown()->Host();
  in->SetPosition({});
  in->SetActive(true);
  if (isFast) return prizes[1 - shown]->Host()->SetActive(false);
  float way = up ? Host()->Size().y : -Host()->Size().y;
  spin = TweenValue(this, 0, 1, spinDuration, [=](float part) {
    out->SetPosition({0, way * part});
    in->SetPosition({0, way * (part - 1)});
  });
  spin.SetEase(Ease::InOutQuad).OnComplete([=] { out->SetActive(false); });
}

void PromoItemCounter::OnCreate() {
  plusButton->Clicked.Subscribe(this, &PromoItemCounter::OnPlusClicked);
  minusButton->Clicked.Subscribe(this, &PromoItemCounter::OnMinusClicked);
}

void PromoItemCounter::SetCounter(CampaignAmounts fresh, const Decimal& amount) {
  amounts = std::move(fresh);
  selectedAmount = amounts.Clamp(amount);
  Show(true, true);
}

void PromoItemCounter::SetAmount(const Decimal& amount, bool withNotification) {
  bool up = amount > selectedAmount;
  selectedAmount = amounts.Clamp(amount);
  Show(false, up);
  if (withNotification) AmountChanged.Raise(selectedAmount);
}

void PromoItemCounter::ShowPaid(const Decimal& amount) { counter->SetText(MoneyText(amount)); }

void PromoItemCounter::Show(bool isFast, bool up) {
  counter->SetText(MoneyText(selectedAmount));
  plusButton->SetInteractable(amounts.Next(selectedAmount) > selectedAmount);
  minusButton->SetInteractable(amounts.Previous(selectedAmount) < selectedAmount);
  if (bonusScroll) bonusScroll->ChangeBonus(amounts.PrizesOf(selectedAmount), up, isFast);
  if (!infoText) return;
  auto more = amounts.NextPrizes(selectedAmount);
  infoText->Host()->SetActive(more.has_value());
  if (more) infoText->SetParameters({MoneyText(*more)});
}

}  // namespace features::promo
