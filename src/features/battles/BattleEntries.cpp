// Where battles show outside of their own page: a tile in the lobby, and the way to give up in the top panel.
#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "features/battles/BattleLobbyController.h"
#include "lobby/grid/ILobbyPanel.h"
#include "shell/buttons/NavigationButton.h"
#include "shell/toppanel/HideableTopPanel.h"

namespace features::battles {
namespace {

// A battle or a search that waits is offered as soon as the lobby stands.
class BattleLobbyPanel : public Component, public ILobbyPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int) override {
    Host()->SetSize(SizeOfTile(data.SizeType));
    if (auto* battles = GetController<BattleLobbyController>()) battles->GetCurrentBidFromLobby();
  }
  void UpdateStatus() override {}
  PageId GetPanelPageId() const override { return PageId::BattleRoot; }
  void EnableTile() override {}
  void DisableTile() override {}
};

// Opens the battle page; somebody without an account is asked to sign in first.
class BattleNavigationButton : public NavigationButton {
 protected:
  void OnClickHandler() override {
    demo.Choose(*this);
    param = DeepLinkBattleData{TypeDeepLink::OpenBattle, ""};
    OpenWithParam();
  }

 private:
  DemoSwitch demo = sameRecord();
};

// The casino says whether somebody may give up while the other one plays.
class GiveUpHideableItem : public HideableItem {
 public:
  void SetActiveItem(bool active) override {
    HideableItem::SetActiveItem(active);
    Host()->SetActive(active);  // outside of battles it takes no room
  }
  void SetInteractableItem(bool interactable) override {
    HideableItem::SetInteractableItem(interactable || !BattleRemoteConfigData::Current().SurrenderButtonNeedInactive);
  }
};

const Component::Known<BattleLobbyPanel> panel;
const Component::Known<BattleNavigationButton> button;
const Component::Known<GiveUpHideableItem> giveUp;

}  // namespace
}  // namespace features::battles
