/*
 * Presents one prize and records that the player has answered it. Show resets the answer and picks
 * texts and buttons; pressing a button sets wasTaken, which the owner reads through WasTaken. If
 * Show was told the prize isn't ready, take and rise stay locked until SetReady. Hide only fades
 * the view out, and the flight of money is a call of its own.
 */
#include "features/wheels/PrizeViewController.h"

#include "core/ControllersManager.h"
#include "engine/ui/UIExtensions.h"
#include "services/audio/AudioManager.h"
#include "shell/toppanel/TopPanelController.h"

namespace features::wheels {
namespace {
const Component::Known<PrizeViewController> known;
}

void PrizeViewController::OnCreate() {
  for (const auto& button : {take, rise}) button->Clicked.Subscribe(this, &PrizeViewController::OnTake);
  stop->Clicked.Subscribe(this, &PrizeViewController::OnStop);
  SetActive(group, false);
}

void PrizeViewController::Show(const WheelPrizeData& shown, bool isAutoplay, bool isReady) {
  prize = shown;
  isShown = true;
  wasTaken = false;
  const std::string sum = prize.Amount(false);
  icon->SetPictureName(prize.icon);
  amount->SetText(sum);
  if (prize.IsMoney()) counter->UpdateValue(0, prize.amount, !prize.isGreat);
  name->SetText(prize.name);
  description->SetText(prize.description);
  amount->Host()->SetActive(!sum.empty());
  // The name stands in for a missing sum: a money prize with a sum hides it, one without shows it.
  name->Host()->SetActive(!prize.IsMoney() || sum.empty());
  description->Host()->SetActive(!prize.description.empty());
  // What leads to the mega ring needs no paying; from the wheel of fortune it is a super wheel that is won.
  rise->NeedBelow<Text>(Inactive::Include)->SetTerm(isReady ? "Wheel_rise" : "Wheel_rise_super");
  take->NeedBelow<Text>(Inactive::Include)->SetTerm(prize.type == "loss" ? "Wheel_go_on" : "Wheel_take");
  // Just one of the three buttons shows: stop during autoplay, otherwise rise for an upgrade and
  // take for the rest.
  rise->Host()->SetActive(prize.IsUpgrade() && !isAutoplay);
  take->Host()->SetActive(!prize.IsUpgrade() && !isAutoplay);
  stop->Host()->SetActive(isAutoplay);
  for (const auto& button : {take, rise}) button->SetInteractable(isReady);
  SetActive(group, true);
  group->SetAlpha(0);
  fade = FadeTo(group, 1, 0.25f);
  if (motion) motion->Play("show");
  PlaySound("Quorvel_Win_Scene");
  feast->SetActive(prize.isGreat);
  if (prize.isGreat) PlaySound("PU_fireworks");
}

void PrizeViewController::SetReady() {
  for (const auto& button : {take, rise}) button->SetInteractable(true);
}

void PrizeViewController::OnStop() {
  // Stopping also counts as taking the prize, so whoever waits for WasTaken can go on. The button
  // goes first, so it can't be pressed twice.
  stop->Host()->SetActive(false);
  wasTaken = true;
  BreakAutoplay.Raise();
}

void PrizeViewController::FlyToBalance() {
  auto* panel = GetController<shell::TopPanelController>();
  // Without a panel, or without a child at that path, nothing flies.
  Object* target = panel ? panel->PanelObject()->Child(balance) : nullptr;
  if (flights && target && prize.IsMoney())
    flights->Fly({.from = icon->Host()->WorldCenter(), .to = target, .count = 10});
}

void PrizeViewController::Hide() {
  if (!std::exchange(isShown, false)) return;
  // Clicks pass through from now on, but the group is switched off only when the fade is complete.
  group->SetBlocksRaycasts(false);
  fade = FadeTo(group, 0, 0.2f);
  fade.OnComplete([this] { SetActive(group, false); });
}

}  // namespace features::wheels
