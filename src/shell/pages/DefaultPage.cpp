#include "shell/pages/DefaultPage.h"

#include "shell/pages/LocationEvent.h"

namespace shell {
namespace {

const Component::Known<DefaultPage> known;

}  // namespace

void DefaultPage::OnCreate() {
  if (!disabledCanvas) disabledCanvas = Get<Canvas>();
  elements.Collect(*this);
  UpdateSubpagesList();
}

void DefaultPage::UpdateSubpagesList() {
  subPages.clear();
  for (ISubPage* subPage : GetAllBelow<ISubPage>()) subPages.push_back(subPage);
}

void DefaultPage::Activate(const Param&) {
  if (disabledCanvas) disabledCanvas->SetEnabled(true);
  isActive = true;
  TryActivateMainSubPage();
  EventBusController::Publish(LocationEvent{pageIdentifier});
}

void DefaultPage::Deactivate() {
  if (disabledCanvas) disabledCanvas->SetEnabled(false);
  if (!std::exchange(isActive, false)) return;
  for (const auto& subPage : std::vector(subPages))
    if (subPage) subPage->Deactivate();
}

ISubPage* DefaultPage::TryActivateMainSubPage() {
  ISubPage* main = nullptr;
  for (const auto& subPage : std::vector(subPages)) {
    if (!subPage) continue;
    if (subPage->IsMainSubPage()) (main = subPage)->Activate({});
    else subPage->Deactivate();
  }
  return main;
}

ISubPage* DefaultPage::TryActivateSubPage(SubPageId id, const Param& param) {
  // With a parameter the sub-page itself says where the player is.
  bool tells = param.Empty();
  ISubPage* wanted = nullptr;
  for (const auto& subPage : std::vector(subPages)) {
    if (!subPage) continue;
    if (subPage->SubPage() == id) {
      wanted = subPage;
      if (!tells) wanted->Activate(param);
      continue;
    }
    subPage->Deactivate();
    if (tells) EventBusController::Publish(LocationEvent{pageIdentifier, subPage->SubPage()});
  }
  if (!wanted || !tells) return wanted;
  wanted->Activate({});
  EventBusController::Publish(LocationEvent{pageIdentifier, id});
  return wanted;
}

void DefaultPage::ChangeStatePage() {
  if (disabledCanvas) disabledCanvas->SetEnabled(isActive);
  elements.Tell(isActive);
}

}  // namespace shell
