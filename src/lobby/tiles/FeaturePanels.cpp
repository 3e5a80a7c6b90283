/*
 * Three link tiles that can show a picture in place of their icon and title. PicturePanel does the
 * switching, and the holiday and promo tiles decide in UpdateStatus which picture to hand to its
 * Show. Initialize runs UpdateStatus once, and the promo tile repeats it whenever the lobby model
 * or the skin pictures change. Taps arrive through LinkPanel, which calls Open for players who are
 * signed in.
 */
#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/SeverActionPageMapping.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/data/Localization.h"
#include "engine/files/Content.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/tiles/LinkPanel.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "services/theme/SkinManager.h"
#include "shell/menu/LeftPanelController.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {
namespace {

// One whose picture may come from elsewhere. Data besides: "picture", and "icon" and "title" (on a lobby/TileName),
// which show without one.
class PicturePanel : public LinkPanel {
 public:
  void Initialize(const LobbyGamePanelData& data, int index) override {
    LinkPanel::Initialize(data, index);
    // Comes after the base has stored the tile's size, by which the promo tile picks its picture.
    UpdateStatus();
  }

 protected:
  void Show(const PicturePtr& wanted) {
    if (!picture) return;
    // Without a new picture the old one stays set while it fades out.
    if (wanted) picture->SetPicture(wanted);
    FadeTo(picture, wanted ? 1 : 0, 0.25f);
    if (icon) icon->Host()->SetActive(!wanted);
    ShowTitle(!wanted);  // the picture says it all
  }
  void ShowTitle(bool on) {
    // Switches the parent, so whatever else hangs there goes along with the text.
    if (title) title->Host()->Parent()->SetActive(on);
  }

  Ref<Text> title = field("title");

 private:
  Ref<Image> picture = field("picture"), icon = field("icon");
};

class LobbyBonusPanel : public PicturePanel {};

// The holiday's picture is one for each language, and comes from the content server: "holiday/tile_en".
class LobbyHolidayEventPanel : public PicturePanel {
 public:
  void UpdateStatus() override {
    std::string name = lobbyIconName + Localization::Instance().LanguageCode();
    // Remembers the last name asked for, so repeated updates fetch again only after the language
    // has changed.
    if (std::exchange(asked, name) == name) return;
    Content::Shared().Get("pictures/" + name + ".png", WhileAlive(this, [this, name](const Fetch&) {
                            // Shows the picture only if it can be found now; otherwise the icon
                            // and title stay.
                            if (Picture::Exists(name)) Show(Picture::Find(name));
                          }));
  }

 protected:
  void Open() override { shell::OpenPage(PageId::HolidayEvent); }

 private:
  std::string lobbyIconName = field("lobbyIconName", "holiday/tile_"), asked;
};

// What the casino advertises; gone while there is nothing.
class LobbyPromoPanel : public PicturePanel {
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
    // Reads the activity just set, so a hidden tile picks no picture.
    if (skins && Host()->IsActive())
      Show(sizeType == LobbyImagesSizeType::doubleVTile ? skins->FullTileTex() : skins->HalfTileTex());
    std::string own = promo && promo->PageConfig && LeadsToOffer(*promo) ? promo->PageConfig->Title : "";
    if (title) {
      if (own.empty()) title->SetTerm("LobbyPromoTile");
      else title->SetText(own);
    }
    // Has to follow Show, which hides the title as soon as there is a picture.
    if (!own.empty()) ShowTitle(true);  // also on its picture
    bool leads = promo && !promo->Action.empty() && !promo->Target.empty();
    // Without both an action and a target a signed-in player has nowhere to go, so the button is
    // off.
    if (button) button->SetInteractable(IsDemo() || leads);  // guests are asked to sign in
  }

 protected:
  // To the page of that offer, whose title it has.
  static bool LeadsToOffer(const LobbyTilesPromo& promo) {
    return promo.Action == "PROMO_PAGE" ||
           (promo.Action == "PAGE" && SeverActionPageMapping::GetPageData(promo.Target).pageId == PageId::Promo);
  }
  // The model is read again at the tap, so the promo of that moment counts, and it may be gone by
  // then. Unknown actions do nothing.
  void Open() override {
    const auto& promo = GetModel<LobbyModel>()->TilesPromo();
    if (!promo) return;
    auto* transport = GetController<INetworkTransportSystem>();
    if (promo->Action == "URL" && transport) transport->OpenLink(promo->Target);
    if (promo->Action == "PROMO_PAGE") shell::OpenPage(PageId::Promo);
    if (promo->Action != "PAGE") return;
    auto* menu = GetController<shell::LeftPanelController>();
    // Support is a pop-up of the menu rather than a page, so it is handled before the target is
    // looked up as one.
    if (promo->Target == "SUPPORT" && menu) return menu->ShowSupportPopUp();
    auto target = SeverActionPageMapping::GetPageData(promo->Target);
    shell::OpenPlace(target.pageId, target.subPageId);
  }
};

const Component::Known<LobbyBonusPanel> bonus;
const Component::Known<LobbyHolidayEventPanel> holiday;
const Component::Known<LobbyPromoPanel> promo;

}  // namespace
}  // namespace lobby
