/*
 * Shows how many boxes the player has, on a page of cards and on a tile in the lobby, and passes
 * his taps on. A card raises an event with its type; the page answers by showing the rules or by
 * asking LootBoxCardManager for the box. Cards and tile redraw themselves when the balance model
 * or the manager's OpenChanged tells of a change. The manager may be absent, so it is tested
 * before each use.
 */
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "engine/ui/UIExtensions.h"
#include "features/lootboxes/LootBoxCardManager.h"
#include "features/lootboxes/OpenLootBoxPage.h"
#include "lobby/grid/ILobbyPanel.h"
#include "lobby/stickers/StickerSetter.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "services/audio/AudioManager.h"
#include "shell/popups/PageDialog.h"

// The page of the boxes, and their tile in the lobby.
namespace features::lootboxes {
namespace {

// A currency that the balance doesn't hold counts as 0 boxes.
double BalanceOf(BonusBalanceType type) {
  const auto* money = GetModel<PlayerBalanceModel>()->PlayerBalance.GetBalanceByCurrency(type);
  return money ? money->Balance() : 0;
}

// One kind of box: how many he has, and a button that opens one, or tells how to get some. One that he has opened and
// left counts until he has taken its prizes.
class LootBoxCardView : public Component {
 public:
  Event<BonusBalanceType> InfoClicked, GetBoxClicked;

  void OnCreate() override {
    manager = GetController<LootBoxCardManager>();
    if (manager) manager->OpenChanged.Subscribe(this, &LootBoxCardView::Set);
    getBoxButton->Clicked.Subscribe(this, [this] {
      getBoxButton->SetInteractable(false);  // until the balance tells what is left
      GetBoxClicked.Raise(type);
    });
    howToGetBoxButton->Clicked.Subscribe(this, [this] { InfoClicked.Raise(type); });
    GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &LootBoxCardView::Set);
    // The subscriptions tell of later changes, so the first state is drawn by hand.
    Set();
  }
  // Draws the whole card anew from the balance and the manager, so it can be called at any time
  // and as often as needed. It is also what wakes the button that a tap has put to sleep.
  void Set() {
    const bool standsOpen = manager && manager->StandsOpen(type);
    // The box left open adds one to the balance: 2 in the balance and one open show 3, and 0 with
    // one open shows 1, so the button to go on with it stays in view. The cast drops a fraction.
    const int amount = static_cast<int>(BalanceOf(type)) + standsOpen;
    amountBox->SetText(std::to_string(amount));
    starsImage->SetActive(amount > 0);
    getBoxButton->Host()->SetActive(amount > 0);
    howToGetBoxButton->Host()->SetActive(amount <= 0);
    getBoxButton->SetInteractable(true);
    // The button's object may have been switched off just above, when there are no boxes, and its
    // label must be found even then.
    getBoxButton->NeedBelow<Text>(Inactive::Include)->SetTerm(standsOpen ? "LootBox_GoOn" : "LootBox_Open");
  }

 private:
  BonusBalanceType type = field("type", BonusBalanceType::None);
  Ref<LootBoxCardManager> manager;
  Ref<Object> starsImage = field("starsImage");
  Ref<Text> amountBox = field("amountBox");
  Ref<Button> getBoxButton = field("getBoxButton"), howToGetBoxButton = field("howToGetBoxButton");
};
const Component::Known<LootBoxCardView> cardKnown;

// "lootBoxes": the cards; "howToGetRules": a dialog.
class LootBoxGamePage : public DefaultPage {
 public:
  void OnStart() override {
    for (const auto& one : lootBoxes) {
      one->InfoClicked.Subscribe(this, &LootBoxGamePage::OnClickHowToGetLootBox);
      one->GetBoxClicked.Subscribe(this, &LootBoxGamePage::OnClickGetBox);
    }
    // Back from a box that couldn't be opened, the balance has nothing new to tell.
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->OverlappedPageChanged.Subscribe(this, [this](IPage* top) {
        // No page on top means that this one is in view again. A card tapped before may still have
        // its button asleep, and Set wakes it.
        if (!top)
          for (const auto& one : lootBoxes) one->Set();
      });
  }
  void Activate(const Param& param) override {
    DefaultPage::Activate(param);
    PlaySound("Quorvel_lobby");
    // The cards first show the balance that is already known; the manager is asked for the amounts
    // after that, so the page doesn't open with stale buttons while it waits.
    for (const auto& one : lootBoxes) one->Set();
    if (auto* manager = GetController<LootBoxCardManager>()) manager->GetAmountBoxes();
    Analytic::Send({"mq_surprise_open_page"});
  }

 private:
  void OnClickHowToGetLootBox(BonusBalanceType type) {
    // Whatever isn't the super kind gets the picture and the text of the plain one.
    bool isSuper = type == BonusBalanceType::SUPER_MYSTERY_BOX;
    rulesPicture->SetPictureName(isSuper ? "lootboxes/super_mystery_box" : "lootboxes/mystery_box");
    rulesText->SetTerm(isSuper ? "LootBox_HowToGetSuper" : "LootBox_HowToGet");
    howToGetRules->Show();
  }
  void OnClickGetBox(BonusBalanceType type) {
    Analytic::Send({"mq_surprise_open_box", {{"type_box", type}}});
    if (auto* manager = GetController<LootBoxCardManager>()) manager->GetBox(type);
  }
  std::vector<Ref<LootBoxCardView>> lootBoxes = field("lootBoxes");
  Ref<PageDialog> howToGetRules = field("howToGetRules");
  Ref<Image> rulesPicture = field("rulesPicture");
  Ref<Text> rulesText = field("rulesText");
};
const Component::Known<LootBoxGamePage> pageKnown;

// The tile counts all boxes, also those that were given and not taken yet, and one that he has left open.
class LootboxesLobbyItem : public Component, public ILobbyPanel {
 public:
  // Takes the tile's look and click condition from the panel's data. UpdateStatus comes last,
  // after the subscriptions, so the tile has a number before the first change is told.
  void Initialize(const LobbyGamePanelData& data, int) override {
    isClickable = data.CheckIsClickable;
    Host()->SetSize(SizeOfTile(data.SizeType));
    stickerSetter.InitStickers(stickersContainer);
    stickerSetter.SetSticker(stickersContainer, data.Stickers);
    Need<Button>()->Clicked.Subscribe(this, &LootboxesLobbyItem::OnClick);
    GetModel<PlayerBalanceModel>()->ModelUpdated.Subscribe(this, &LootboxesLobbyItem::UpdateStatus);
    if (auto* manager = GetController<LootBoxCardManager>())
      manager->OpenChanged.Subscribe(this, &LootboxesLobbyItem::UpdateStatus);
    UpdateStatus();
  }
  void UpdateStatus() override {
    auto* manager = GetController<LootBoxCardManager>();
    // The manager's count is used here and not the bare balance that the cards read, since the
    // tile has more to count. Without a manager the sum is 0 and the number is hidden.
    double amount = manager ? manager->AmountOfBoxes(BonusBalanceType::MYSTERY_BOX) +
                                  manager->AmountOfBoxes(BonusBalanceType::SUPER_MYSTERY_BOX)
                            : 0;
    engine::SetActive(amountBoxContainer.Get(), amount > 0);
    amountBoxesText->SetText(Json(amount).Text());
  }
  PageId GetPanelPageId() const override { return PageId::SurpriseNotify; }

 private:
  void OnClick() {
    // A tile without a click condition can be clicked: an empty function is tested before it is
    // called, since calling it would throw. In demo the tap leads to the login and not to the
    // boxes.
    if (!isClickable || isClickable()) OpenPage(IsDemo() ? PageId::Login : PageId::SurpriseNotify, {}, IsDemo());
  }
  Ref<Text> amountBoxesText = field("amountBoxesText");
  Ref<CanvasGroup> amountBoxContainer = field("amountBoxContainer");
  Ref<StickersContainer> stickersContainer = field("stickersContainer");
  StickerSetter stickerSetter;
  std::function<bool()> isClickable;
};
const Component::Known<LootboxesLobbyItem> tileKnown;

}  // namespace
}  // namespace features::lootboxes
