#include "slots/popups/SlotGameGrandPopup.h"

#include "core/ControllersManager.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "play/panel/BetView.h"
#include "services/audio/AudioManager.h"
#include "services/text/MoneyText.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<SlotGameGrandPopup> known;
constexpr const char* ticking = "Hud_Prize_Changing";
}  // namespace

SlotGameGrandPopup::SlotGameGrandPopup() { hideDuration = field("popupShowDuration", 0.5f); }

std::string SlotGameGrandPopup::FormatText(Decimal value) { return MoneyText(value); }

void SlotGameGrandPopup::SetTextField() {
  if (textField) textField->SetText(FormatText(currentWin));
}

void SlotGameGrandPopup::TellParts() {
  if (!parts) return;
  if (!parts->GetTerm().empty()) usualTerm = parts->GetTerm();
  Decimal before = (*win)[0], grand = (*win)[1] - before;
  if (before <= 0 || grand <= 0) return parts->SetTerm(usualTerm);
  parts->SetText(Format(Term("Slot_GrandAndRespins"), AmountText(grand), AmountText(before)));
}

void SlotGameGrandPopup::SetWinType(float relWin) {
  if (config && !config->WinValues.empty()) return void(winType = GetWinType(config->WinValues, relWin, winType));
  MQLogger::Log("SlotGameGrandPopup: ResultPopupConfig is null. WinEffects set default");
  winType = BigWinPopupType::Default;
}

void SlotGameGrandPopup::Activate(const Param& value) {
  win.reset();
  if (auto* amounts = value.Get<std::array<Decimal, 2>>()) win = *amounts;
  if (win) {
    currentWin = (*win)[0];
    SetTextField();
    TellParts();
    if (slotView) slotView->Won().HearOf((*win)[1]);
  }
  SetWinType(win ? InBets((*win)[1]) : 0);
  ShowPopup();
  CoWaitForPopupShown(0, 0, 0);
  ActiveStateChanged.Raise(true);
  StartAutoHide(slotView && slotView->IsInBattle(), popupDuration);
}

void SlotGameGrandPopup::ShowPopup() {
  Open();
  if (slotPopupType == SlotPopupType::Money && coinsController) coinsController->SetWinEffectsEnabled(winType);
  if (!startButton) return;
  startButton->SetInteractable(false);
  startButton->Clicked.Subscribe(this, &SlotGameGrandPopup::OnStartClicked);
}

Routine SlotGameGrandPopup::CoWaitForPopupShown(Decimal, Decimal, float) {
  co_await Seconds(delayBeforeCounting);
  if (!win || (*win)[0] == (*win)[1]) {
    CompletePopup();
    co_return;
  }
  countTween = TweenValue(this, 0, 1, countDuration, [this, from = currentWin](float part) {
    currentWin = from.Toward((*win)[1], part);
    SetTextField();
  });
  countTween.SetEase(countingEase).OnComplete([this] { CompletePopup(); });
  PlaySound(ticking);
}

void SlotGameGrandPopup::CompletePopup() {
  StopSound(ticking);
  std::exchange(countTween, {}).Kill();
  if (startButton) startButton->SetInteractable(true);
  if (!win) return;
  currentWin = (*win)[1];
  SetTextField();
}

void SlotGameGrandPopup::OnStartClicked() {
  PlaySpinButton();
  startButton->SetInteractable(false);
  startButton->Clicked.Unsubscribe(this, &SlotGameGrandPopup::OnStartClicked);
  Deactivate();
}

void SlotGameGrandPopup::DeactivateFast() {
  if (startButton) startButton->Clicked.Unsubscribe(this, &SlotGameGrandPopup::OnStartClicked);
  CompletePopup();
  SlotPopup::DeactivateFast();
}

void SlotGameGrandPopup::VoiceTriggerCollect(const VoiceCallback& onExecutionCompleted, VoiceAction action) {
  bool can = IsActive() && CanTap(startButton);
  if (can) OnStartClicked();
  if (onExecutionCompleted) onExecutionCompleted({action, can ? "" : "No active grand popup"});
}

}  // namespace slots
