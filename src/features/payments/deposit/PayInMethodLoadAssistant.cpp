#include "features/payments/deposit/PayInMethodLoadAssistant.h"

#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/ui/UIExtensions.h"
#include "services/text/MoneyText.h"

namespace features::payments {
namespace {

const Component::Known<PayInMethodLoadAssistant> known;

}  // namespace

void PayInMethodLoadAssistant::OnCreate() {
  for (Button* button : {buttonBack.Get(), beside.Get()})
    Ref(button)->Clicked.Subscribe(this, &PayInMethodLoadAssistant::Leave);
  buttonAgain->Clicked.Subscribe(this, &PayInMethodLoadAssistant::OnAgainClick);
  DeactivateFast();
}

void PayInMethodLoadAssistant::ShowLoader(const Decimal& amount) {
  Show("NowLoading", false);
  sum->SetText(MoneyText(amount));
  dots = CoDots();
}

// One, two and three of them, where the text ends with three. They have their place also while they can't be seen.
Routine PayInMethodLoadAssistant::CoDots() {
  std::string words = textComponent->GetText();
  if (!words.ends_with("...") && !words.ends_with("…")) co_return;
  words.resize(words.size() - 3);
  for (size_t shown = 1;; shown = shown % 3 + 1) {
    textComponent->SetText(words + std::string(shown, '.') + "<alpha=#00>" + std::string(3 - shown, '.') + "</alpha>");
    co_await RealSeconds(0.5);
  }
}

void PayInMethodLoadAssistant::ShowPaying(const Decimal& amount) {
  Show("PayInWindowOpened", true);
  sum->SetTerm("PayInByCard");
  sum->SetParameters({MoneyText(amount)});
}

void PayInMethodLoadAssistant::Show(const char* term, bool isPaying) {
  dots.Stop();
  textComponent->SetTerm(term);
  buttonAgain->Host()->SetActive(isPaying);
  beside->SetInteractable(isPaying);
  isHandling = true;
  KillTweens(canvasGroup.Get());
  canvasGroup->SetBlocksRaycasts(true);
  canvasGroup->SetInteractable(true);
  FadeTo(canvasGroup.Get(), 1, duration);
}

void PayInMethodLoadAssistant::DeactivateLoader() {
  if (!std::exchange(isHandling, false)) return;
  dots.Stop();
  KillTweens(canvasGroup.Get());
  canvasGroup->SetBlocksRaycasts(false);
  canvasGroup->SetInteractable(false);
  FadeTo(canvasGroup.Get(), 0, duration);
}

void PayInMethodLoadAssistant::DeactivateFast() {
  isHandling = false;
  dots.Stop();
  KillTweens(canvasGroup.Get());
  SetActiveWithInteractable(canvasGroup, false);
}

void PayInMethodLoadAssistant::Leave() {
  DeactivateLoader();
  LoadingCanceled.Raise();
}

}  // namespace features::payments
