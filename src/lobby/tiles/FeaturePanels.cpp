#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/SeverActionPageMapping.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/grid/ILobbyPanel.h"
#include "lobby/stickers/StickerSetter.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "services/theme/SkinManager.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/popups/ReadyPopups.h"

// Tiles that stand among the games and lead elsewhere. Somebody without an account is asked to sign in first.
namespace lobby {
namespace {

class LeadingPanel : public Component, public ILobbyPanel {
 public:
  void OnCreate() override {
    if (button) button->Clicked.Subscribe(this, &LeadingPanel::OnClick);
  }
  void Initialize(const LobbyGamePanelData& data, int) override {
    panelPageId = data.PanelPageId;
    sizeType = data.SizeType;
    Host()->SetSize(SizeOfTile(data.SizeType));
    if (stickersContainer) {
      stickerSetter.InitStickers(stickersContainer);
      stickerSetter.SetSticker(stickersContainer, data.Stickers);
    }
    UpdateStatus();
  }
  void UpdateStatus() override {}
  PageId GetPanelPageId() const override { return panelPageId; }

 protected:
  virtual void Open() { shell::OpenPage(panelPageId); }
  void Show(const PicturePtr& wanted) {
    if (!picture || !wanted) return;
    picture->SetPicture(wanted);
    FadeTo(picture, 1, 0.25f);
    for (Component* own : {static_cast<Component*>(title.Get()), static_cast<Component*>(icon.Get())})
      if (own) own->Host()->SetActive(false);  // the picture says it all
  }
  Ref<Button> button = field("button");
  Ref<Image> picture = field("picture"), icon = field("icon");
  Ref<Text> title = field("title");
  Ref<StickersContainer> stickersContainer = field("stickersContainer");
  StickerSetter stickerSetter;
  PageId panelPageId = PageId::None;
  LobbyImagesSizeType sizeType = LobbyImagesSizeType::singleTile;

 private:
  void OnClick() { IsDemo() ? shell::OpenPage(PageId::Login, {}, true) : Open(); }
};

class LobbyBonusPanel : public LeadingPanel {};

// The holiday's picture is one for each language: "holiday/tile_en".
class LobbyHolidayEventPanel : public LeadingPanel {
 public:
  void UpdateStatus() override {
    std::string name = lobbyIconName + Localization::Instance().LanguageCode();
    if (Picture::Exists(name)) Show(Picture::Find(name));
  }

 protected:
  void Open() override { shell::OpenPage(PageId::HolidayEvent); }

 private:
  std::string lobbyIconName = field("lobbyIconName", "holiday/tile_");
};

// What the casino advertises; gone while there is nothing.
class LobbyPromoPanel : public LeadingPanel {
 public:
  void OnStart() override { GetModel<LobbyModel>()->ModelUpdated.Subscribe(this, &LobbyPromoPanel::UpdateStatus); }
  void UpdateStatus() override {
    const auto& promo = GetModel<LobbyModel>()->TilesPromo();
    Host()->SetActive(promo && promo->Visible);
    auto* skins = GetController<SkinManager>();
    if (skins && Host()->IsActive()) Show(sizeType == LobbyImagesSizeType::doubleVTile ? skins->FullTileTex() : skins->HalfTileTex());
    if (button) button->SetInteractable(promo && !promo->Action.empty());
  }

 protected:
  void Open() override {
    const auto& promo = GetModel<LobbyModel>()->TilesPromo();
    if (!promo) return;
    auto* transport = GetController<INetworkTransportSystem>();
    if (promo->Action == "URL" && transport) transport->OpenLink(promo->Target);
    if (promo->Action == "PROMO_PAGE") shell::OpenPage(PageId::Promo);
    if (promo->Action != "PAGE") return;
    auto target = SeverActionPageMapping::GetPageData(promo->Target);
    shell::OpenPage(target.pageId);
    auto* navigator = GetController<shell::IPageNavigator>();
    if (navigator && target.subPageId != SubPageId::None) navigator->TryActivateSubPage(target.subPageId);
  }
};

const Component::Known<LobbyBonusPanel> bonus("LobbyBonusPanel");
const Component::Known<LobbyHolidayEventPanel> holiday("LobbyHolidayEventPanel");
const Component::Known<LobbyPromoPanel> promo("LobbyPromoPanel");

}  // namespace
}  // namespace lobby
