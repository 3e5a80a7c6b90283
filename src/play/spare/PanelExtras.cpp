#include "play/spare/PanelExtras.h"

#include <fmt/format.h>

namespace play {
namespace {
const Component::Known<PanelExtras> known;
}

void PanelExtras::ShowDefaultBet(const Decimal& bet) {
  if (betButtonField) betButtonField->SetText(Json(bet).Text());
}

void PanelExtras::ShowWin(const Decimal& before, const Decimal& win, bool immediate) {
  if (resultFieldReplay) resultFieldReplay->UpdateValue(before, win, immediate);
}

void PanelExtras::ShowChosen(int value, int most) {
  if (startChosenField) startChosenField->SetText(fmt::format("{} / {}", value, most));
}

void PanelExtras::ShowEnd(bool isWin, CanvasGroup* result) {
  for (Canvas* won : {winElement.Get(), winSum.Get()})
    if (won) won->SetEnabled(isWin);
  if (loseText) loseText->SetEnabled(!isWin);
  if (!nextTryField) return;
  auto show = [](CanvasGroup* group, bool on) {
    if (!group) return;
    group->SetAlpha(on ? 1 : 0);
    group->SetInteractable(on);
  };
  show(nextTryField, !isWin);
  show(result, isWin);
  show(resultFieldReplay ? resultFieldReplay->Get<CanvasGroup>() : nullptr, isWin);
}

}  // namespace play
