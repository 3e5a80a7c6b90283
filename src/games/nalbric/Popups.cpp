#include "games/nalbric/Popups.h"

#include "engine/ui/UIExtensions.h"

namespace games::nalbric {
namespace {
const Component::Known<NalbricFreeSpinPopup> spins;
const Component::Known<NalbricPrizeWindow> prize;
}  // namespace

// ---- free spins

void NalbricFreeSpinPopup::Activate(const Param& param) {
  const FreeSpins now = param.Or<FreeSpins>({});
  counter->SetText(std::to_string(now.count));
  if (auto picture = boards.find(now.kind); picture != boards.end()) board->SetPictureName(picture->second);
  StopRoutines();
  motion->StopAll();
  SetActiveWithInteractable(CanvasGroup, true);
  CoShow();
  BasicSlotPopup::Activate(param);
}

Routine NalbricFreeSpinPopup::CoShow() {
  co_await motion->Play("show");
  co_await Seconds(shown);
  co_await motion->Play("hide");
  Deactivate();
}

void NalbricFreeSpinPopup::Deactivate() {
  SetActiveWithInteractable(CanvasGroup, false);
  BasicSlotPopup::Deactivate();
}

// ---- a prize

void NalbricPrizeWindow::OnStart() {
  button->Clicked.Subscribe(this, [this] { CoHide(); });
  if (!isActive) SetActiveWithInteractable(CanvasGroup, false);
}

void NalbricPrizeWindow::Activate(const Param& param) {
  StopRoutines();
  text->SetText(param.Or<std::string>(""));
  content->SetScale(1);
  shade->SetAlpha(shadeAlpha);
  SetActiveWithInteractable(CanvasGroup, true);
  button->SetInteractable(true);
  BasicSlotPopup::Activate(param);
}

Routine NalbricPrizeWindow::CoHide() {
  button->SetInteractable(false);
  FadeTo(shade, 0, hideTime);
  co_await ScaleTo(content, 0, hideTime);
  FastDeactivate();
  Closed.Raise();
}

void NalbricPrizeWindow::FastDeactivate() {
  KillTweens(content);
  KillTweens(shade);
  button->SetInteractable(false);
  BasicSlotPopup::FastDeactivate();
}

}  // namespace games::nalbric
