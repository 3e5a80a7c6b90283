#pragma once
#include <map>
#include <vector>

#include "core/Manager.h"
#include "core/RemoteConfig.h"
#include "engine/scene/Component.h"
#include "services/popups/IPopupManager.h"
#include "shell/menu/LeftPanelButton.h"

namespace shell {

// The rows of the side menu: which of them there are for this player, and where they lead.
class LeftPanelController : public Component {
 public:
  Event<LeftPanelButtonType> Click;  // before it is carried out; of a logout once the player has confirmed it

  void UpdateButton(LeftPanelButtonType type);  // by its rule
  void UpdateBonusesButton();
  bool GetIsEnableButton(LeftPanelButtonType type) const;  // as the casino says; true for a row it has no word on
  void ShowSupportPopUp();
  void OpenSupportChat();

  void OnCreate() override;
  void OnStart() override;

 private:
  void RemoveButtons(LeftPanelButtonType type);
  bool IsAvailable(const LeftPanelButton& button) const;  // to this player
  bool IsLogined() const;
  bool IsBonusesEnable() const;
  void UpdateRows();
  void OnButtonClick(LeftPanelButton* button);
  void OpenPage(const LeftPanelButton& button);
  void ShowApplicationExit();

  std::vector<Ref<LeftPanelButton>> buttons;  // all below
  bool addToControllersManager = field("addToControllersManager", true);

  std::map<LeftPanelButtonType, Ref<LeftPanelButton>> buttonTypeToButtons;
  Ref<RemoteConfig> remoteConfig;
};

// Lets the bonuses reach the menu of a docked widget.
class LeftPanelWidgetController : public Manager {
 public:
  void UpdateBonusesButton() {
    if (ownLeftPanelController) ownLeftPanelController->UpdateBonusesButton();
  }

 private:
  Ref<LeftPanelController> ownLeftPanelController = field("ownLeftPanelController");
};

}  // namespace shell
