#pragma once
#include <map>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Object.h"
#include "services/device/ScreenOrientationController.h"
#include "shell/toppanel/HideableTopPanel.h"
#include "shell/toppanel/TopPanelModel.h"
#include "shell/toppanel/TopPanelPart.h"
#include "shell/widgets/HideableObject.h"

namespace shell {

class TopPanelBalanceController;
class TopPanelCommonPart;

// The strip across the top of the main scene: draws what the model decides, and lends its buttons and widgets to the
// features that must hide or block them for a while.
class TopPanelController : public Manager, public ITopPanelWidgets {
 public:
  Event<FeatureWidgetType> HideableItemClicked;
  Object* ContestSpawnPoint() const { return contestSpawnPoint; }

  void SetWidgetsActive(bool isActive) override;
  void SetActiveHideableItem(FeatureWidgetType type, bool active);
  void SetInteractableHideableItem(FeatureWidgetType type, bool interactable);
  void SetActiveAllHideableItems(bool active);
  void SetHideableObjectsHidden(bool hidden);
  void SetButtonsBusy(bool isBusy);  // a play is under way
  void SetNavButtonInteractable(TopPanelBlockId blockId, bool interactable);
  void DecreaseBalance(Decimal amount);           // a bet, before its result arrives
  Object* PanelObject() const { return Host(); }  // for features that cover it
  TopPanelModel& Model() { return model; }

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnStateChanged(TopPanelBlockType type);
  bool TitleComesFirst() const;
  void Settle(TopPanelBlockId wanted);
  void OnCommonBlockStateChanged(TopPanelCommonPartState state);
  void OnWidgetClicked(FeatureWidgetType type) { HideableItemClicked.Raise(type); }

  Ref<Object> topPanelContainer = field("topPanelContainer");
  std::vector<Ref<Button>> gameBusyButtons = field("gameBusyButtons");
  Ref<HideableTopPanel> hideableTopPanel = field("hideableTopPanel");
  Ref<Object> contestSpawnPoint = field("contestSpawnPoint");
  Ref<ManagerHideableObject> managerHideableObject = field("managerHideableObject");
  Ref<TopPanelBalanceController> balanceController = field("balanceController");
  TopPanelModel model;
  Tween settling;
  std::map<TopPanelBlockType, std::vector<Ref<TopPanelPart>>> parts;
};

}  // namespace shell
