/*
 * Lets the player set a card's deposit in a panel with its own counter and the shared numeric pad.
 * Open copies the amounts and the selected value from the asking counter. From then on typing and
 * the panel's counter both pass each change back to it. Every way out leads through Close, which
 * hands over the final amount and lets go of the asker.
 */
#include "features/promo/campaigns/PromoAmountPanel.h"

#include "engine/data/Localization.h"
#include "engine/ui/UIExtensions.h"
#include "shell/fields/UniversalNumericPad.h"

namespace features::promo {
namespace {
const Component::Known<PromoAmountPanel> known;

// Text that is no number counts as 0.
Decimal Typed(const std::string& text) { return Decimal::Parse(text).value_or(0); }
}  // namespace

void PromoAmountPanel::OnCreate() {
  SetActiveWithInteractable(group, false);
  counter->AmountChanged.Subscribe(this, &PromoAmountPanel::OnCounterChanged);
  fog->Clicked.Subscribe(this, &PromoAmountPanel::Close);
}

void PromoAmountPanel::OnFrame() {
  // The counter that asked may vanish while the panel is open, and then there is nothing left to
  // set.
  if (isOpen && !asker) Close();
}

void PromoAmountPanel::Open(PromoItemCounter* of, const std::string& name) {
  auto* pad = UniversalNumericPad::Instance();
  if (!pad) return;
  asker = of;
  const CampaignAmounts& amounts = of->Amounts();
  title->SetText(name);
  counter->SetCounter(amounts, of->SelectedAmount());
  // A minimum of 10 gives a pad for whole numbers, one of 0.5 a pad with decimals.
  bool isWhole = amounts.Min().IsWhole();
  constexpr int most = 1'000'000'000;  // nobody types more
  pad->Open(this, {.type = isWhole ? NumericPadInputType::Integer : NumericPadInputType::Decimal,
                   .title = Term("NumericPadSetSum"),
                   .value = of->SelectedAmount().Text(),
                   .min = amounts.Min().Rounded(0, Rounding::Floor),
                   .max = std::min<Decimal>(amounts.Max(), most),
                   .isValid =
                       [amounts](const std::string& typed) {
                         Decimal amount = Typed(typed);
                         // With levels 10–20 and 50–100, 30 is refused because Clamp turns it into
                         // 20. The lambda keeps its own copy of the amounts, so it doesn't depend
                         // on the card's counter.
                         return amounts.Clamp(amount) == amount && amounts.LevelOf(amount);
                       },
                   .onChange = [this](const std::string& typed) { OnTyped(typed); },
                   .onContinue = [this] { Close(); },
                   .onClose = [this] { Close(); }});
  Show(true);
}

void PromoAmountPanel::OnTyped(const std::string& typed) {
  // A cleared field leaves the last amount standing while the player types a new one.
  if (typed.empty() || !asker) return;
  counter->SetAmount(Typed(typed));
  asker->SetAmount(counter->SelectedAmount(), true);
}

void PromoAmountPanel::OnCounterChanged(Decimal amount) {
  if (asker) asker->SetAmount(amount, true);
  if (auto* pad = UniversalNumericPad::Instance()) pad->SetValue(amount.Text(), true);
}

void PromoAmountPanel::Close() {
  if (!isOpen) return;
  // isOpen goes off first, so if closing the pad calls back into Close, the check above ends it
  // there.
  Show(false);
  // The card may have been filled anew meanwhile, or the casino has lowered its largest deposit.
  if (asker) asker->SetAmount(counter->SelectedAmount(), true);
  asker = nullptr;
  if (auto* pad = UniversalNumericPad::Instance()) pad->Close();
}

void PromoAmountPanel::Show(bool on) {
  isOpen = on;
  SetActiveWithInteractable(group, on);
  if (!on) return;
  // Starts from transparent on each opening, while hiding takes effect at once.
  group->SetAlpha(0);
  fade = FadeTo(group, 1, 0.25f);
}

}  // namespace features::promo
