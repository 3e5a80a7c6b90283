/*
 * Keeps the chest in the top panel in step with the player's bonuses, the feature's switch and the
 * current page. Balance and loot box events only rewrite the label. Player, remote config and page
 * events go through Update, which decides whether the chest shows at all and when to ask for new
 * campaigns. The lit chest and the plain icon are switched together, so one of them is on at a
 * time.
 */
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/motion/TweenAnimation.h"
#include "features/lootboxes/LootBoxCardManager.h"
#include "features/promo/PromoCampaignsController.h"
#include "features/promo/prizes/BonusesLeftPanelIcon.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "models/PlayerModel.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/popups/ReadyPopups.h"

namespace features::promo {
namespace {

// The chest in the top panel: how many bonuses the player has, "!" while some wait to be seen, and a glow while there
// are new campaigns. It leads to them. "chestFxController": the lit chest, which then stands in for the "icon".
class TopPanelBonusView : public Component {
 public:
  void OnStart() override {
    Ref(Get<Button>())->Clicked.Subscribe(this, &TopPanelBonusView::OnClick);
    GetModel<PlayerBalanceModel>()->BonusBalanceUpdated.Subscribe(this, &TopPanelBonusView::ShowCount);
    if (auto* boxes = GetController<lootboxes::LootBoxCardManager>())
      boxes->OpenChanged.Subscribe(this, &TopPanelBonusView::ShowCount);
    GetModel<PlayerModel>()->ModelUpdated.Subscribe(this, &TopPanelBonusView::OnPlayerUpdated);
    if (auto* remote = GetController<RemoteConfig>())
      remote->RemoteValuesReceived.Subscribe(this, &TopPanelBonusView::OnPlayerUpdated);
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->PageChanged.Subscribe(this, &TopPanelBonusView::OnPageChanged);
    // The text is filled here for whatever page is current, since Update rewrites it only on the
    // game selector.
    chestFxController->SetActive(false);
    ShowCount();
    OnPlayerUpdated();
  }

 private:
  void OnClick() { OpenPage(PageId::BonusPage); }
  void OnPlayerUpdated() {
    auto* navigator = GetController<IPageNavigator>();
    // Without a navigator the page counts as None, which leaves the chest visible if the feature
    // is on.
    Update(navigator ? navigator->CurrentPageId() : PageId::None);
  }
  void OnPageChanged(IPage* page) { Update(page->PageIdentifier()); }

  void Update(PageId page) {
    auto* controller = GetController<PromoCampaignsController>();
    bool isOn = controller && controller->IsFeatureEnabled() && !IsDemo();
    Host()->SetActive(isOn && page != PageId::BonusPage);
    bool isGame = GameOf(page);
    // The glow goes out in a game or with the feature off. On other pages it stays as the last
    // answer left it.
    if (!isOn || isGame) ValidateBonusAnimation(false);
    if (!isOn || page != PageId::GameSelector) return;
    ShowCount();
    // The answer arrives through a callback that holds this, hence WhileAlive.
    controller->CheckNewCampaignsAvailable(WhileAlive(this, [this](bool any) { ValidateBonusAnimation(any); }));
  }
  void ValidateBonusAnimation(bool enable) {
    chestFxController->SetActive(enable);
    icon->SetActive(!enable);
  }

  void ShowCount() {
    BonusCount all = BonusCount::Of({});
    int count = std::max(0, all.balance + all.unseen - all.fromCampaigns);
    // The mark wins over the number: a balance of 5 with nothing unseen and nothing from campaigns
    // reads "x5", with 2 unseen it reads "!".
    bool isNew = all.unseen > 0 || all.fromCampaigns > 0;
    countText->SetText(isNew ? "!" : "x" + NumberFormatHelper::Instance().GetFloorKFormat(count));
  }

  Ref<Text> countText = field("countText");
  Ref<Object> chestFxController = field("chestFxController"), icon = field("icon");
};
const Component::Known<TopPanelBonusView> known;

}  // namespace
}  // namespace features::promo
