#include "shell/toppanel/HideableTopPanel.h"

#include "engine/base/Log.h"

namespace shell {
namespace {
const Component::Known<HideableItem> item;
const Component::Known<HideableTopPanel> panel;
}  // namespace

void HideableItem::Init(std::function<void(FeatureWidgetType)> clickHideableItem) {
  onClickHideableItem = std::move(clickHideableItem);
  if (button) button->Clicked.Subscribe(this, &HideableItem::OnClick);
}

void HideableItem::SetActiveItem(bool active) {
  if (canvas) canvas->SetEnabled(active);
  if (place) place->SetIgnore(!active);
}

void HideableItem::SetInteractableItem(bool interactable) {
  if (button) button->SetInteractable(interactable);
  if (!closeX) return;
  closeX->SetAlpha(interactable ? enabledAlpha : disabledAlpha);
  closeX->SetInteractable(interactable);
  closeX->SetBlocksRaycasts(interactable);
}

void HideableTopPanel::Init() {
  for (auto* item : GetAllBelow<HideableItem>(Inactive::Include)) hideableItems.emplace_back(item);
  for (const auto& one : hideableItems)
    if (one) one->Init([this](FeatureWidgetType type) { HideableItemClicked.Raise(type); });
}

HideableItem* HideableTopPanel::Find(FeatureWidgetType type) const {
  for (size_t i = hideableItems.size(); i-- > 0;)
    if (hideableItems[i] && hideableItems[i]->Type() == type) return hideableItems[i];
  MQLogger::LogError("Can't find type - " + NameOf(type) + " on hideableItems");
  return nullptr;
}

void HideableTopPanel::SetActiveHideableItemByType(FeatureWidgetType type, bool active) {
  if (auto* found = Find(type)) found->SetActiveItem(active);
}

void HideableTopPanel::SetInteractableHideableItemByType(FeatureWidgetType type, bool interactable) {
  if (auto* found = Find(type)) found->SetInteractableItem(interactable);
}

void HideableTopPanel::SetActiveAllHideableItems(bool active) {
  for (const auto& one : hideableItems)
    if (one) one->SetActiveItem(active);
}

}  // namespace shell
