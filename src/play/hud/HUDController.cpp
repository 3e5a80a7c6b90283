#include "play/hud/HUDController.h"

#include <fmt/format.h>

#include "core/ControllersManager.h"
#include "engine/base/Log.h"
#include "engine/ui/UIExtensions.h"
#include "play/panel/BetView.h"
#include "shell/toppanel/TopPanelController.h"

namespace play {
namespace {
const Component::Known<HUDController> known;

BetType TypeOf(const BetView* panel) { return panel ? panel->BetType() : BetType::Default; }

// Puts the panel where the other one was, in the same size.
void Settle(Object* object, Object* parent, int index) {
  object->SetParent(parent);
  object->SetSiblingIndex(index);
  object->SetPosition({});
  object->SetRectSize({});
  object->SetScale(1);
}
}  // namespace

void HUDController::OnStart() {
  if (defaultHud) betViews[PriorityHud::Low] = defaultHud.Get();
}

BetView* HUDController::GetHud() const {
  for (auto one = betViews.rbegin(); one != betViews.rend(); ++one)
    if (one->second) return one->second;
  return nullptr;
}

BetType HUDController::ActiveType() const { return TypeOf(GetHud()); }

void HUDController::RegistrationWithPriority(BetView* viewBet, PriorityHud priority) {
  MQLogger::Log(" RegistrationWithPriority ");
  if (betViews[priority]) return MQLogger::Log(fmt::format("Same Priority {}", NameOf(priority)));
  betViews[priority] = viewBet;
  HudUpdated.Raise();
}

void HUDController::SetActiveHighPriorityHud(Object* slotGame) {
  // False if the wrapper was destroyed together with its game.
  bool isWrapped = wrappers.contains(Wrapped::Hud) && wrappers[Wrapped::Hud];
  if (betView && TypeOf(betView) == ActiveType() && (isWrapped || ActiveType() == BetType::Default)) return;
  betView = GetHud();
  MQLogger::Log(fmt::format("SetActiveHighPriorityHud  BetType {}", NameOf(ActiveType())));
  if (ActiveType() == BetType::Default) return ShowWrappers(true);

  auto panels = slotGame->GetAllBelow<BetView>(Inactive::Include);
  auto own = std::ranges::find(panels, BetType::Default, &BetView::BetType);
  if (own == panels.end()) return MQLogger::LogError(slotGame->Name() + " has no bet panel to replace");
  mirrored = *own;
  mirrored->StopButtonValidated.Subscribe(this, &HUDController::OnValidateStopButton);
  if (!isWrapped) Wrap(Wrapped::Hud, (*own)->RootObject());
  ShowWrappers(false);

  // It is placed before the wrapper, so that a search for the game's panel finds this one first.
  Object* wrapper = wrappers[Wrapped::Hud]->Host();
  auto& instance = betViewsInstances[ActiveType()];
  if (!instance) instance = betView->RootObject()->Copy(wrapper->Parent());
  Settle(instance, wrapper->Parent(), wrapper->SiblingIndex());
}

void HUDController::Wrap(Wrapped what, Object* target) {
  Object* wrapper = Object::New("Wrapper", target->Parent());
  wrapper->SetAnchors({0, 0}, {1, 1});
  wrapper->SetRectSize({});
  wrapper->SetSiblingIndex(target->SiblingIndex());
  wrappers[what] = wrapper->Add<CanvasGroup>();
  target->SetParent(wrapper);
}

void HUDController::Unwrap(Wrapped what) {
  auto found = wrappers.find(what);
  if (found == wrappers.end()) return;
  CanvasGroup* group = found->second;
  wrappers.erase(found);
  if (!group) return;
  Object* wrapper = group->Host();
  if (Object* child = wrapper->ChildAt(0)) {
    child->SetParent(wrapper->Parent());
    child->SetSiblingIndex(wrapper->SiblingIndex());
  }
  wrapper->Destroy();
}

void HUDController::ShowWrappers(bool show) {
  for (const auto& [what, group] : wrappers) SetActive(group, show);
}

void HUDController::WarpTopPanelAndHud(Object* slotGame) {
  auto* panel = slotGame->GetBelow<BetView>(Inactive::Include);
  if (panel && !wrappers[Wrapped::Hud]) Wrap(Wrapped::Hud, panel->RootObject());
  auto* top = GetController<shell::TopPanelController>();
  if (top && top->PanelObject() && !wrappers[Wrapped::TopPanel]) Wrap(Wrapped::TopPanel, top->PanelObject());
  ShowWrappers(false);
}

void HUDController::UnWarpTopPanel() {
  Unwrap(Wrapped::TopPanel);
  if (ActiveType() == BetType::Default) Unwrap(Wrapped::Hud);
}

void HUDController::DeleteHud(BetView* viewBet, PriorityHud priority) {
  if (!betViews.contains(priority) || !betViews[priority])
    return MQLogger::LogError(fmt::format("can't find by priority {}", NameOf(priority)));
  betViews.erase(priority);
  if (auto& instance = betViewsInstances[viewBet->BetType()]) instance->Destroy();
  betViewsInstances.erase(viewBet->BetType());
  if (mirrored) mirrored->StopButtonValidated.Drop(this);
  mirrored = nullptr;
  Unwrap(Wrapped::Hud);
  Unwrap(Wrapped::TopPanel);
  betView = nullptr;
}

void HUDController::OnValidateStopButton(bool valid) {
  if (ActiveType() == BetType::Default) return;
  Object* instance = betViewsInstances[ActiveType()];
  if (auto* panel = instance ? instance->Get<BetView>() : nullptr) panel->LetStop(valid);
  else MQLogger::LogError(fmt::format("can't find betView type {}", NameOf(ActiveType())));
}

}  // namespace play
