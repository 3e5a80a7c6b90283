#include "shell/toppanel/TopPanelController.h"

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "engine/device/Display.h"
#include "shell/toppanel/TopPanelBalanceController.h"
#include "shell/toppanel/TopPanelPart.h"

namespace shell {
namespace {
const Component::Known<TopPanelController> known;
}

void TopPanelController::OnCreate() {
  if (topPanelContainer)
    for (auto* part : topPanelContainer->GetAllBelow<TopPanelPart>(Inactive::Include))
      parts[part->Type()].emplace_back(part);
  model.TopPanelStateChanged.Subscribe(this, &TopPanelController::OnStateChanged);
  model.TopPanelCommonBlockStateChanged.Subscribe(this, &TopPanelController::OnCommonBlockStateChanged);
}

void TopPanelController::OnStart() {
  model.Init();
  Display::Shared().Changed.Subscribe(this, [this] { OnStateChanged(TopPanelBlockType::Widgets); });
  if (balanceController) balanceController->Init(&model);
  if (hideableTopPanel) {
    hideableTopPanel->Init();
    hideableTopPanel->HideableItemClicked.Subscribe(this, &TopPanelController::OnWidgetClicked);
  }
  if (managerHideableObject) managerHideableObject->SetList();
}

void TopPanelController::OnStateChanged(TopPanelBlockType type) {
  TopPanelBlockId wanted =
      type == TopPanelBlockType::Widgets && TitleComesFirst() ? TopPanelBlockId::Empty : model.GetTopPanelId(type);
  if (type == TopPanelBlockType::NavigationButtons) Settle(wanted);
  for (const auto& part : parts[type]) {
    if (part->Id() == wanted) part->Show();
    else part->Hide();
    if (part->Id() != wanted && part->Id() == TopPanelBlockId::BalancePanel && balanceController)
      balanceController->HideBalancePopup();
  }
}

// On an upright phone there is no room for both: the widgets are the lobby's and the games'.
bool TopPanelController::TitleComesFirst() const {
  using enum TopPanelBlockId;
  TopPanelBlockId navigation = model.GetTopPanelId(TopPanelBlockType::NavigationButtons);
  auto* navigator = GetController<IPageNavigator>();
  bool isWheel = navigator && GameOf(navigator->CurrentPageId()).isAnnounced;  // it has the games' way back
  return Display::Shared().IsPortrait() && navigation != MenuButton && (navigation != GameBackButton || isWheel);
}

// Another button stands where the last one was: the second of two quick taps there isn't meant for it.
void TopPanelController::Settle(TopPanelBlockId wanted) {
  auto* group = topPanelContainer ? topPanelContainer->Get<CanvasGroup>() : nullptr;
  bool changes = std::ranges::any_of(parts[TopPanelBlockType::NavigationButtons],
                                     [&](const auto& part) { return part->IsActive() && part->Id() != wanted; });
  if (!group || !changes) return;
  group->SetBlocksRaycasts(false);
  settling.Kill();
  settling = CallLater(this, 0.3f, [group = Ref(group)] { group->SetBlocksRaycasts(true); });
}

void TopPanelController::OnCommonBlockStateChanged(TopPanelCommonPartState state) {
  for (const auto& part : parts[TopPanelBlockType::CommonPart]) {
    if (!part->IsActive()) continue;
    auto* elements = dynamic_cast<Component*>(part.Get())->Get<TopPanelCommonPart>();
    if (elements) elements->ApplyState(state);
    return;
  }
}

void TopPanelController::SetWidgetsActive(bool isActive) {
  for (const auto& part : parts[TopPanelBlockType::Widgets])
    if (isActive) part->Show();
    else part->Hide();
}

void TopPanelController::SetActiveHideableItem(FeatureWidgetType type, bool active) {
  if (hideableTopPanel) hideableTopPanel->SetActiveHideableItemByType(type, active);
}

void TopPanelController::SetInteractableHideableItem(FeatureWidgetType type, bool interactable) {
  if (hideableTopPanel) hideableTopPanel->SetInteractableHideableItemByType(type, interactable);
}

void TopPanelController::SetActiveAllHideableItems(bool active) {
  if (hideableTopPanel) hideableTopPanel->SetActiveAllHideableItems(active);
}

void TopPanelController::SetHideableObjectsHidden(bool hidden) {
  if (!managerHideableObject) return;
  if (hidden) managerHideableObject->SetList();  // as the panel is now
  managerHideableObject->SetHide(hidden);
}

void TopPanelController::SetButtonsBusy(bool isBusy) {
  for (const auto& button : gameBusyButtons)
    if (button) button->SetInteractable(!isBusy);
}

void TopPanelController::SetNavButtonInteractable(TopPanelBlockId blockId, bool interactable) {
  for (const auto& part : parts[TopPanelBlockType::NavigationButtons])
    if (part->Id() == blockId) part->SetButtonInteractable(interactable);
}

void TopPanelController::DecreaseBalance(Decimal amount) {
  if (balanceController) balanceController->DecreaseBalance(amount);
}

}  // namespace shell
