#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "features/promo/campaigns/CampaignGames.h"
#include "services/popups/PopupUniversal.h"
#include "shell/pages/IPageNavigator.h"

namespace features::promo {
namespace {

// A game in which a campaign counts.
class PromoCampaignGameItem : public Component {
 public:
  void OnCreate() override { Ref(Get<Button>())->Clicked.Subscribe(this, &PromoCampaignGameItem::Tell); }
  void SetItem(PageId page) {
    gamePageId = page;
    const Game& game = GameOf(page);
    titleText->SetText(core::TitleOf(game));
    image->SetPictureName(core::PictureOf(game, "tile_single"));
  }
  Event<PageId> Clicked;

 private:
  void Tell() { Clicked.Raise(gamePageId); }
  Ref<Image> image = field("image");
  Ref<Text> titleText = field("titleText");
  PageId gamePageId = PageId::None;
};

// Where to bet for a campaign; `UpdateData` takes it. A tap closes the popup, and then the game opens, with the bet
// that counts. "gameItem": a template.
class PromoCampaignGamesPopup : public PopupUniversal {
 public:
  void UpdateData(const Param& param) override {
    const auto* campaign = param.Get<CampaignData>();
    for (const auto& old : std::exchange(items, {})) old->Host()->Destroy();
    if (!campaign) return;
    const std::vector<PageId> games = GamesOf(*campaign);
    if (campaign->Games && games.size() < campaign->Games->size())
      MQLogger::LogError("A campaign names games that aren't open in the lobby: " + campaign->Title);
    for (PageId page : games) {
      auto* item = items.emplace_back(gameItem.Build<PromoCampaignGameItem>(scrollRect->Content())).Get();
      item->SetItem(page);
      item->Clicked.Subscribe(this, &PromoCampaignGamesPopup::OnClickGameItem);
    }
    scrollRect->SetHorizontalPosition(0);
    EnableButton(0, false);
    UpdateButtonText(1, Term("Close"));
    auto type = campaign->Type();
    bool hasBet = type == PromoCampaignType::CashbackBet || type == PromoCampaignType::CashbackBetCount;
    bet = hasBet && !campaign->PrizeLevels.empty() ? Decimal(campaign->PrizeLevels[0].Bet.value_or(0)) : 0;
  }

 private:
  void OnClickGameItem(PageId page) {
    OnClickClose();
    CallLater(&World::Current(), AnimTime,
              [page = core::ShownLook(page), bet = bet] { OpenPage(page, bet > 0 ? Param(bet) : Param()); });
  }

  Template gameItem = field("gameItem");
  Ref<ScrollView> scrollRect = field("scrollRect");
  std::vector<Ref<PromoCampaignGameItem>> items;
  Decimal bet;
};

const Component::Known<PromoCampaignGameItem> item;
const Component::Known<PromoCampaignGamesPopup> popup;

}  // namespace
}  // namespace features::promo
