/*
 * Implements the buttons that go back or open a sub-page through the page navigator. Each looks
 * the navigator up at the tap and, if there is none, navigates nowhere. The jackpot button first
 * publishes an event, and only then decides whether and where to go.
 */
#include "shell/buttons/BackButtons.h"

#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/events/JackpotBackButtonClickedEvent.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "shell/carousel/PagesCarousel.h"
#include "shell/toppanel/TopPanelPart.h"

namespace shell {
namespace {
const Component::Known<NavigationBackButton> back;
const Component::Known<SubPageNavigationButton> subPage;
const Component::Known<SubPageNavigationButtonWithIndex> subPageWithIndex;
const Component::Known<SubPageNavigationButtonWithParam> subPageWithParam;
const Component::Known<JackpotBackButton> jackpot;
}  // namespace

void NavigationBackButton::OnClick() {
  if (auto* navigator = GetController<IPageNavigator>()) navigator->ReturnPreviousPage();
}

void SubPageNavigationButton::OnClick() {
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateSubPage(subPageId, {}, isOverlap);
}

void SubPageNavigationButtonWithIndex::OnClick() {
  // The carousel is turned before the sub-page is requested.
  if (paytable) paytable->GoToPage(indexOfPage);
  SubPageNavigationButton::OnClick();
}

void SubPageNavigationButtonWithParam::OnClick() {
  if (auto* navigator = GetController<IPageNavigator>()) navigator->TryActivateSubPage(subPageId, param, isOverlap);
}

void JackpotBackButton::OnClick() {
  JackpotBackButtonClickedEvent clicked;
  EventBusController::Publish(clicked);
  auto* navigator = GetController<IPageNavigator>();
  // The flag is read after Publish, so what the event holds by then decides whether the button
  // navigates. Without a TopPanelPart the tap ends with the event.
  if (!clicked.useBackLogic || !navigator || !Get<TopPanelPart>()) return;
  SubPageId shown = navigator->CurrentSubPageId();
  bool isRules = shown == SubPageId::JackPotActiveRules || shown == SubPageId::JackPotGiveAwayRules ||
                 shown == SubPageId::JackPotNotGiveAwayRules;
  // From a rules sub-page the way back is the jackpot page, whatever page came before.
  if (isRules) OpenPage(PageId::JackPot);
  else navigator->ReturnPreviousPage();
}

}  // namespace shell
