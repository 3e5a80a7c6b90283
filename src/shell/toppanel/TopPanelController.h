#pragma once
#include "core/Manager.h"
#include "services/device/ScreenOrientationController.h"
#include "shell/toppanel/HideableTopPanel.h"
#include "shell/toppanel/ITopPanel.h"
#include "shell/toppanel/TopPanelModel.h"
#include "shell/widgets/HideableObject.h"

namespace shell {

class TopPanelBalanceController;
class TopPanelCommonPart;

// The strip across the top of the main scene: draws what the model decides, and lends its buttons and widgets to the
// features that must hide or block them for a while. Found in the registry.
class TopPanelController : public Manager, public ITopPanel, public ITopPanelWidgets {
 public:
  Event<FeatureWidgetType> OnHideableItemClicked;
  Object* ContestSpawnPoint() const { return contestSpawnPoint; }

  void SetWidgetsActive(bool isActive) override;
  void SetActiveHideableItem(FeatureWidgetType type, bool active);
  void SetInteractableHideableItem(FeatureWidgetType type, bool interactable);
  void SetActiveAllHideableItems(bool active);
  void SetHideableObjectsHidden(bool hidden);
  void SetButtonsBusy(bool isBusy) override;
  void SetNavButtonInteractable(TopPanelBlockId blockId, bool interactable);
  void DecreaseBalance(double amount);  // a bet, before its result arrives
  Object* PanelObject() const override { return Host(); }
  TopPanelModel& Model() { return model; }

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnStateChanged(TopPanelBlockType type);
  bool TitleComesFirst() const;
  void Settle(TopPanelBlockId wanted);
  void OnCommonBlockStateChanged(TopPanelCommonPartState state);
  void OnWidgetClicked(FeatureWidgetType type) { OnHideableItemClicked.Raise(type); }

  Ref<Object> topPanelContainer = field("topPanelContainer");
  std::vector<Ref<Button>> gameBusyButtons = field("gameBusyButtons");
  Ref<HideableTopPanel> hideableTopPanel = field("hideableTopPanel");
  Ref<Object> contestSpawnPoint = field("contestSpawnPoint");
  Ref<ManagerHideableObject> managerHideableObject = field("managerHideableObject");
  Ref<TopPanelBalanceController> balanceController = field("balanceController");
  TopPanelModel model;
  Tween settling;
  std::map<TopPanelBlockType, std::vector<Ref<ITopPanelPart>>> parts;
};

}  // namespace shell
