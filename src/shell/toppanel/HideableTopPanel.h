#pragma once
#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"

namespace shell {

NAMED_ENUM(FeatureWidgetType, MarketPlace = 0, PiggyBank = 1, Wheel = 2, VipStatus = 3, BattleSurrender = 4,
           Bonuses = 5)

// One widget of a feature in the top panel. "place": its place in the row, which it leaves to the others while hidden.
class HideableItem : public Component {
 public:
  FeatureWidgetType Type() const { return type; }
  virtual void Init(std::function<void(FeatureWidgetType)> clickHideableItem);
  virtual void SetActiveItem(bool active);
  virtual void SetInteractableItem(bool interactable);

 protected:
  FeatureWidgetType type = field("type", FeatureWidgetType::MarketPlace);
  Ref<Canvas> canvas = field("canvas");
  Ref<Button> button = field("button");
  Ref<CanvasGroup> closeX = field("closeX");
  Ref<LayoutElement> place = field("place");
  float enabledAlpha = field("enabledAlpha", 1.0f), disabledAlpha = field("disabledAlpha", 0.25f);

 private:
  void OnClick() { onClickHideableItem(type); }
  std::function<void(FeatureWidgetType)> onClickHideableItem;
};

class HideableTopPanel : public Component {
 public:
  void Init();
  void SetActiveHideableItemByType(FeatureWidgetType type, bool active);
  void SetInteractableHideableItemByType(FeatureWidgetType type, bool interactable);
  void SetActiveAllHideableItems(bool active);

  Event<FeatureWidgetType> HideableItemClicked;

 private:
  HideableItem* Find(FeatureWidgetType type) const;  // the last of its type
  std::vector<Ref<HideableItem>> hideableItems;      // all below
};

}  // namespace shell
