/*
 * Fills optional fields of a bet panel from three events of the BetView on the same object,
 * subscribed in OnCreate. Fields that are not set are skipped, so a panel can use just some of
 * them.
 */
#include "play/spare/PanelExtras.h"

#include <fmt/format.h>

#include "play/panel/BetView.h"

namespace play {
namespace {
const Component::Known<PanelExtras> known;
}

void PanelExtras::OnCreate() {
  auto* panel = Need<BetView>();
  panel->ActiveStatusChanged.Subscribe(this, &PanelExtras::OnActiveStatusChanged);
  panel->WinShown.Subscribe(this, &PanelExtras::OnWinShown);
  panel->EndShown.Subscribe(this, &PanelExtras::OnEndShown);
}

void PanelExtras::OnActiveStatusChanged(bool isActive) {
  if (isActive && betButtonField) betButtonField->SetText(Json(Get<BetView>()->Choice().DefaultBet()).Text());
}

void PanelExtras::OnWinShown(Decimal before, Decimal win, bool immediate) {
  if (resultFieldReplay) resultFieldReplay->UpdateValue(before, win, immediate);
}

void PanelExtras::ShowChosen(int value, int most) {
  if (startChosenField) startChosenField->SetText(fmt::format("{} / {}", value, most));
}

void PanelExtras::OnEndShown(bool isWin) {
  for (Canvas* won : {winElement.Get(), winSum.Get()})
    if (won) won->SetEnabled(isWin);
  if (loseText) loseText->SetEnabled(!isWin);
  // The results are hidden only if there is something to show in their place; without this field
  // they stay as they are.
  if (!nextTryField) return;
  auto show = [](CanvasGroup* group, bool on) {
    if (!group) return;
    group->SetAlpha(on ? 1 : 0);
    // Alpha alone would leave an invisible group that still reacts to touches.
    group->SetInteractable(on);
  };
  show(nextTryField, !isWin);
  for (const auto& result : {resultField, resultFieldReplay})
    if (result) show(result->Get<CanvasGroup>(), isWin);
}

}  // namespace play
