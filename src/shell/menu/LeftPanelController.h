#pragma once
#include <map>
#include <vector>

#include "core/Manager.h"
#include "core/RemoteConfig.h"
#include "engine/scene/Component.h"
#include "services/popups/IPopupManager.h"
#include "shell/menu/LeftPanelButton.h"

namespace shell {

// Decides which rows of the side menu this player sees, and opens the pages to which they lead.
class LeftPanelController : public Component {
 public:
  Event<LeftPanelButtonType> Click;  // raised before the page opens; for a logout after the player has confirmed it

  void UpdateButton(LeftPanelButtonType type);  // shows or hides the row by its rule
  void UpdateBonusesButton();
  bool GetIsEnableButton(LeftPanelButtonType type) const;  // whether the casino allows the row; true if it doesn't say
  void ShowSupportPopUp();
  void OpenSupportChat();

  void OnCreate() override;
  void OnStart() override;

 private:
  void RemoveButtons(LeftPanelButtonType type);
  bool IsAvailable(const LeftPanelButton& button) const;  // whether this player may use the row
  bool IsSignedIn() const;
  bool IsBonusesEnable() const;
  void UpdateRows();
  void OnButtonClick(LeftPanelButton* button);
  void OpenPage(const LeftPanelButton& button);
  void ShowApplicationExit();

  std::vector<Ref<LeftPanelButton>> buttons;  // all rows below this object
  bool addToControllersManager = field("addToControllersManager", true);

  std::map<LeftPanelButtonType, Ref<LeftPanelButton>> buttonTypeToButtons;
  Ref<RemoteConfig> remoteConfig;
};

// The same for the menu that is docked beside pages.
class LeftPanelWidgetController : public Manager {
 public:
  void UpdateBonusesButton() {
    if (ownLeftPanelController) ownLeftPanelController->UpdateBonusesButton();
  }

 private:
  Ref<LeftPanelController> ownLeftPanelController = field("ownLeftPanelController");
};

}  // namespace shell
