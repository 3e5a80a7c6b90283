/*
 * Carries a tap from the optional check to the opened page. OnClick asks the check, CoOnClick
 * switches the button off, runs the callback and waits a frame, and the virtual OnClickHandler
 * then navigates. Heirs change the target or parameter before they call the handler of their base.
 * With a TopPanelPart on the object, its block id decides the way instead of PageId.
 */
#include "shell/buttons/NavigationButton.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/names/SubPageId.h"
#include "engine/ui/Touch.h"
#include "shell/toppanel/TopPanelPart.h"

namespace shell {
namespace {
const Component::Known<NavigationButton> plain;
const Component::Known<NavigationButtonSubPageIdParam> withSubPage;
const Component::Known<NavigationButtonWithCheckDemo> demo;
const Component::Known<DemoNavigationButtonWithParam> demoWithParam;
}  // namespace

IPageNavigator* NavigationButton::Navigator() const { return GetController<IPageNavigator>(); }

void NavigationButton::OnCreate() {
  button = Get<Button>();
  if (button) button->Clicked.Subscribe(this, &NavigationButton::OnClick);
  else MQLogger::LogError(Host()->Path() + " navigates, but has no button");
}

void NavigationButton::OnEnable() {
  // If the object goes off during the one-frame wait, the handler may not run, and the button
  // would stay off.
  if (waits) EndClick();  // it was switched off in the middle of a click
}

void NavigationButton::OnStart() {
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &NavigationButton::ReadRemoteValues);
  // Read now and again whenever remote values arrive, so IsRefused goes by the latest ones.
  ReadRemoteValues();
}

void NavigationButton::ReadRemoteValues() {
  respectsLock = Remote<bool>(RemoteConfigParam::NavigationButtonMultipleLock);
}

void NavigationButton::ChangeButtonInteractable(bool isInteractable) {
  // Outside code may call this before OnCreate has found the button.
  if (!button) button = Get<Button>();
  if (button) button->SetInteractable(isInteractable);
}

void NavigationButton::OnClick() {
  if (!checkIsClickable || checkIsClickable()) CoOnClick();
}

Routine NavigationButton::CoOnClick() {
  waits = true;
  ChangeButtonInteractable(false);
  // The copy keeps the function alive if it assigns another callback while it runs.
  if (auto told = callback) Guarded("click of " + Host()->Name(), told);
  co_await NextFrame();
  OnClickHandler();
}

// Both callers make sure that there is a navigator before they come here; it isn't checked again.
// RunClickHandler passes true and OpenWithParam false: from FeatureRules the game-screen block
// then leads to Feature or to Game, and the lobby block does nothing on false.
void NavigationButton::OpenByBlock(bool withFeatures) {
  auto* navigator = Navigator();
  switch (Need<TopPanelPart>()->Id()) {
    case TopPanelBlockId::BackToLobbyButton:
      if (withFeatures) OpenPage(core::PageId::GameSelector);
      break;
    case TopPanelBlockId::GameScreenButton:
      navigator->TryActivateSubPage(withFeatures && navigator->CurrentSubPageId() == SubPageId::FeatureRules
                                        ? SubPageId::Feature
                                        : SubPageId::Game);
      break;
    case TopPanelBlockId::BackButton:
      if (withFeatures && navigator->CurrentSubPageId() == SubPageId::InboxMassage)
        OpenPage(core::PageId::GameSelector);
      else navigator->ReturnPreviousPage();
      break;
    default:
      break;
  }
}

void NavigationButton::OnClickHandler() { RunClickHandler(); }

bool NavigationButton::IsRefused() const { return respectsLock && Navigator() && Navigator()->IsLocked(); }

void NavigationButton::EndClick() {
  waits = false;
  ChangeButtonInteractable(true);
}

void NavigationButton::RunClickHandler() {
  // Comes first, so that each early return below leaves a button that can be tapped again.
  EndClick();
  auto* navigator = Navigator();
  if (!navigator) return;
  // Stands before the lock check, so top-panel buttons work while the navigator is locked.
  if (Get<TopPanelPart>()) return OpenByBlock(true);
  // A refused tap opens nothing and is only reported to analytics.
  if (IsRefused())
    return Analytic::Send({"mq_page_navigator_locked_" + NameOf(PageId), {{"mq_page_navigator_double_start", PageId}}});
  OpenPage(PageId, param, IsOverlapped);
  Touch::Current().Select(nullptr);
}

// ---- its relatives

void NavigationButton::OpenWithParam() {
  EndClick();
  auto* navigator = Navigator();
  if (!navigator) return;
  if (Get<TopPanelPart>()) OpenByBlock(false);
  else OpenPage(PageId, param, IsOverlapped);
}

void DemoSwitch::Choose(NavigationButton& button) {
  // The button's own target is stored once, because the lines below overwrite it. A demo player's
  // tap writes pageIdFailedCheck into PageId, and a tap after signing in puts the stored page
  // back. From the first tap on, the stored pair outweighs a PageId set later.
  if (!own) own = {button.PageId, button.IsOverlapped};
  bool isDemo = IsDemo();
  button.PageId = isDemo ? pageIdFailedCheck : own->first;
  button.IsOverlapped = isDemo ? isOverlapFailedCheck : own->second;
}

void NavigationButtonWithCheckDemo::OnClickHandler() {
  demo.Choose(*this);
  NavigationButton::OnClickHandler();
}

void DemoNavigationButtonWithParam::OnClickHandler() {
  // Only the page and its overlap are switched; `param` goes along to either page.
  demo.Choose(*this);
  NavigationButtonSubPageIdParam::OnClickHandler();
}

}  // namespace shell
