#include "shell/pages/DistributorHaveVariantPage.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "shell/pages/LocationEvent.h"

namespace shell {
namespace {
const Component::Known<DistributorHaveVariantPage> distributor;
const Component::Known<VariantPage> variant;

// Shows those that are wanted and hides the others; returns the last one shown.
template <class Wanted>
ISubPage* ShowOnly(const std::vector<ISubPage*>& subPages, const Param& param, Wanted isWanted) {
  ISubPage* shown = nullptr;
  for (ISubPage* subPage : subPages)
    if (!isWanted(subPage)) subPage->Deactivate();
  for (ISubPage* subPage : subPages)
    if (isWanted(subPage)) (shown = subPage)->Activate(param);
  return shown;
}
}  // namespace

// ---- the page

void DistributorHaveVariantPage::CollectStates() {
  if (!stateActions.empty()) return;
  for (VariantPage* state : GetAllBelow<VariantPage>(Inactive::Include)) {
    if (stateActions.contains(state->StateId()))
      MQLogger::LogError(fmt::format("Key {0} has already been added", state->StateId()));
    stateActions[state->StateId()] = state;
  }
}

void DistributorHaveVariantPage::OnStart() {
  CollectStates();
  StateChanged.Raise(currentState);
}

void DistributorHaveVariantPage::SetState(int stateId) {
  currentState = stateId;
  StateChanged.Raise(stateId);
}

VariantPage* DistributorHaveVariantPage::StateFor(int wanted) const {
  for (int id : {wanted, 0})
    if (auto found = stateActions.find(id); found != stateActions.end() && found->second) return found->second;
  return nullptr;
}

void DistributorHaveVariantPage::Activate(const Param& param) {
  CollectStates();
  if (disabledCanvas) disabledCanvas->SetEnabled(true);
  isActive = true;
  EventBusController::Publish(LocationEvent{pageIdentifier});
  for (const auto& [id, state] : stateActions)
    if (state) state->Deactivate();
  shown = StateFor(currentState);
  if (!shown || shown->StateId() != currentState) MQLogger::LogError("Invalid window state");
  if (shown) shown->Activate(param);
}

void DistributorHaveVariantPage::Deactivate() {
  bool wasActive = isActive;
  DefaultPage::Deactivate();
  if (wasActive && shown) shown->Deactivate();
}

ISubPage* DistributorHaveVariantPage::TryActivateSubPage(SubPageId id, const Param& param) {
  if (!param.Empty()) return DefaultPage::TryActivateSubPage(id, param);
  if (!shown) return nullptr;
  ISubPage* wanted = shown->TryActivateSubPage(id);
  for (ISubPage* subPage : shown->SubPages())
    if (subPage->SubPage() != id) EventBusController::Publish(LocationEvent{pageIdentifier, subPage->SubPage()});
  if (wanted) EventBusController::Publish(LocationEvent{pageIdentifier, id});
  return wanted;
}

ISubPage* DistributorHaveVariantPage::TryActivateMainSubPage() {
  if (!shown) return nullptr;
  return ShowOnly(shown->SubPages(), {}, [](ISubPage* one) { return one->IsMainSubPage(); });
}

void DistributorHaveVariantPage::UpdateSubpagesList() {
  DefaultPage::UpdateSubpagesList();
  if (shown) shown->UpdateSubpagesList();
}

// ---- a design

void VariantPage::OnCreate() {
  if (!disabledCanvas) disabledCanvas = Get<Canvas>();
  UpdateSubpagesList();
}

void VariantPage::UpdateSubpagesList() {
  subPages.clear();
  for (ISubPage* subPage : GetAllBelow<ISubPage>()) subPages.push_back(subPage);
}

std::vector<ISubPage*> VariantPage::SubPages() const {
  std::vector<ISubPage*> living;
  for (const auto& subPage : subPages)
    if (subPage) living.push_back(subPage);
  return living;
}

void VariantPage::Activate(const Param&) {
  if (disabledCanvas) disabledCanvas->SetEnabled(true);
  TryActivateMainSubPage();
}

void VariantPage::Deactivate() {
  if (disabledCanvas) disabledCanvas->SetEnabled(false);
  for (ISubPage* subPage : SubPages()) subPage->Deactivate();
}

ISubPage* VariantPage::TryActivateSubPage(SubPageId id, const Param& param) {
  return ShowOnly(SubPages(), param, [&](ISubPage* one) { return one->SubPage() == id; });
}

ISubPage* VariantPage::TryActivateMainSubPage() {
  return ShowOnly(SubPages(), {}, [](ISubPage* one) { return one->IsMainSubPage(); });
}

}  // namespace shell
