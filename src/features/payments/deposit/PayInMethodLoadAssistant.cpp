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
  Show("PayInPreparing", false);
  sum->SetText(MoneyText(amount));
}

void PayInMethodLoadAssistant::ShowPaying(const Decimal& amount) {
  Show("PayInWindowOpened", true);
  sum->SetTerm("PayInByCard");
  sum->SetParameters({MoneyText(amount)});
}

void PayInMethodLoadAssistant::Show(const char* term, bool isPaying) {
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
  KillTweens(canvasGroup.Get());
  canvasGroup->SetBlocksRaycasts(false);
  canvasGroup->SetInteractable(false);
  FadeTo(canvasGroup.Get(), 0, duration);
}

void PayInMethodLoadAssistant::DeactivateFast() {
  isHandling = false;
  KillTweens(canvasGroup.Get());
  SetActiveWithInteractable(canvasGroup, false);
}

void PayInMethodLoadAssistant::Leave() {
  DeactivateLoader();
  LoadingCanceled.Raise();
}

}  // namespace features::payments
