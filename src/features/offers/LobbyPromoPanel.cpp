/*
 * Keeps a lobby tile in step with the promo in LobbyModel and follows its action when opened.
 * UpdateStatus runs whenever the model changes or SkinManager has a new picture, so data and
 * picture may come in either order. Both UpdateStatus and Open read the promo afresh from the
 * model; nothing of it is kept here.
 */
#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/pages/ServerActionPageMapping.h"
#include "features/offers/Offers.h"
#include "lobby/tiles/PicturePanel.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "services/theme/SkinManager.h"
#include "shell/menu/LeftPanelController.h"
#include "shell/pages/IPageNavigator.h"

namespace features::offers {
namespace {

// What the casino advertises; gone while there is nothing.
class LobbyPromoPanel : public lobby::PicturePanel {
 public:
  void OnCreate() override {
    PicturePanel::OnCreate();
    GetModel<LobbyModel>()->ModelUpdated.Subscribe(this, &LobbyPromoPanel::UpdateStatus);
    if (auto* skins = GetController<SkinManager>()) skins->PictureCame.Subscribe(this, &LobbyPromoPanel::UpdateStatus);
  }
  void UpdateStatus() override {
    const auto& promo = GetModel<LobbyModel>()->TilesPromo();
    Host()->SetActive(promo && promo->Visible);
    auto* skins = GetController<SkinManager>();
    // A hidden tile takes no picture; it gets one in the update that makes it visible.
    if (skins && Host()->IsActive())
      Show(sizeType == LobbyImagesSizeType::doubleVTile ? skins->FullTileTex() : skins->HalfTileTex());
    bool leads = promo && !promo->Action.empty() && !promo->Target.empty();
    if (button) button->SetInteractable(IsDemo() || leads);  // guests are asked to sign in
  }

 protected:
  void Open() override {
    const auto& promo = GetModel<LobbyModel>()->TilesPromo();
    // The promo may have gone since the tile was last updated.
    if (!promo) return;
    auto* transport = GetController<INetworkTransportSystem>();
    if (promo->Action == "URL" && transport) transport->OpenLink(promo->Target);
    if (promo->Action == "PROMO_PAGE") shell::OpenPage(PageId::Promo);
    // Links and the promo page are done by now; what follows needs a target inside the client.
    if (promo->Action != "PAGE") return;
    auto* menu = GetController<shell::LeftPanelController>();
    // Support is a popup and not a page, so it is caught before the mapping.
    if (promo->Target == "SUPPORT" && menu) return menu->ShowSupportPopUp();
    auto target = ServerActionPageMapping::GetPageData(promo->Target);
    shell::OpenPlace(target.pageId, target.subPageId);
  }
};

const Component::Known<LobbyPromoPanel> known;

}  // namespace
}  // namespace features::offers
