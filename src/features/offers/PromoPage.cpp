/*
 * Fills a page from the PageConfig of the lobby's promo and leaves it when there is none. Activate
 * shows the offer, and model updates show it again while the page is active. Show keeps a copy in
 * offer, and the button follows that copy, so a click leads where the visible wording says.
 */
#include "core/Analytic.h"
#include "core/names/PageId.h"
#include "engine/data/Localization.h"
#include "engine/ui/Action.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/offers/Offers.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "services/images/ImageLoader.h"
#include "shell/notifications/MessageTarget.h"
#include "shell/pages/DefaultPage.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/pages/LeaveClosedPage.h"

namespace features::offers {

// Shows the special offer of the lobby, as the casino last worded it.
class PromoPage : public DefaultPage {
 public:
  void OnStart() override {
    GetModel<LobbyModel>()->ModelUpdated.Subscribe(this, [this] {
      if (isActive) Show();
    });
  }

  void Activate(const Param& param) override {
    DefaultPage::Activate(param);
    Analytic::Send({"mq_special_offer_page_opened"});
    Show();
  }

  void OnPrimaryButtonClick() {
    Analytic::Send({"mq_special_offer_button"});
    // Without an offer, or when its action can't be followed, the player still gets somewhere: to
    // the choice of games.
    if (offer && FollowMessage(offer->Action, offer->Target)) return;
    MQLogger::LogError("the special offer leads nowhere");
    OpenPage(PageId::GameSelector);
  }

 private:
  void Show() {
    const auto& promo = GetModel<LobbyModel>()->TilesPromo();
    offer = promo ? promo->PageConfig : std::nullopt;
    // Leaving is put off, since Show may be running inside Activate or inside the model's event.
    if (!offer) return World::Current().Later(LeaveClosedPage);
    title->SetText(offer->Title);
    text->SetText(offer->TextId);
    // An action alone is enough for a button, which then says "Continue"; it is hidden when text
    // and action are both empty.
    button->Host()->SetActive(!offer->ButtonTextId.empty() || !offer->Action.empty());
    if (auto* label = button->GetBelow<Text>(Inactive::Include))
      label->SetText(offer->ButtonTextId.empty() ? Term("Continue") : offer->ButtonTextId);
    if (std::exchange(shownImage, offer->Image) != offer->Image) picture->SetPictureName("messages/gift");
    if (!offer->Image.empty()) ImageLoader::GetSpriteForImage(this, offer->Image, picture);
  }

  Ref<Image> picture = field("picture");
  Ref<Text> title = field("title"), text = field("text");
  Ref<Button> button = field("button");
  std::optional<LobbyTilesPromo::PageConfigData> offer;
  std::string shownImage;  // an offer without one doesn't show that of the offer before
};

namespace {
const Component::Known<PromoPage> known;
const Action::Known follow("Follow", &PromoPage::OnPrimaryButtonClick);
}  // namespace

}  // namespace features::offers
