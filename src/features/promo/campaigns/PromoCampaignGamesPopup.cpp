#include "core/GameNameMapping.h"
#include "core/PageNameMapping.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "features/promo/Promo.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/campaigns/CampaignData.h"
#include "services/popups/PopupUniversal.h"
#include "shell/pages/IPageNavigator.h"

namespace features::promo {
namespace {

// A game in which a campaign counts. Data: "image", "titleText".
class PromoCampaignGameItem : public Component {
 public:
  void OnCreate() override { Get<Button>()->Clicked.Subscribe(this, &PromoCampaignGameItem::Tell); }
  void SetItem(PageId page) {
    gamePageId = page;
    GameName game = GameNameMapping::GetGameNameByIdPageId(page);
    titleText->SetText(GameNameMapping::GetPrettyGameName(game));
    image->SetPictureName("games/" + GameNameMapping::GetName(game) + "/tile_single");
  }
  Event<PageId> OnClick;

 private:
  void Tell() { OnClick.Raise(gamePageId); }
  Ref<Image> image = field("image");
  Ref<Text> titleText = field("titleText");
  PageId gamePageId = PageId::None;
};

// Where to bet for a campaign; `UpdateData` takes it. A tap closes the popup, and then the game opens, with the bet
// that counts. Data: "gameItem" (a template), "scrollRect".
class PromoCampaignGamesPopup : public PopupUniversal {
 public:
  void UpdateData(const Param& param) override {
    const auto* campaign = param.Get<CampaignData>();
    for (const auto& old : std::exchange(items, {})) old->Host()->Destroy();
    if (!campaign) return;
    for (PageId page : GamesOf(*campaign)) {
      auto* item = items.emplace_back(gameItem.Build<PromoCampaignGameItem>(scrollRect->Content())).Get();
      item->SetItem(page);
      item->OnClick.Subscribe(this, &PromoCampaignGamesPopup::OnClickGameItem);
    }
    scrollRect->SetHorizontalPosition(0);
    EnableButton(0, false);
    UpdateButtonText(1, Localization::Instance().GetTranslation("Close"));
    auto type = campaign->Type();
    bool hasBet = type == PromoCampaignType::CashbackBet || type == PromoCampaignType::CashbackBetCount;
    bet = hasBet && !campaign->PrizeLevels.empty() ? static_cast<float>(campaign->PrizeLevels[0].Bet.value_or(0)) : 0;
  }

 private:
  // Those that it names, or all, as they stand in the lobby; what can't be played yet is no use here.
  static std::vector<PageId> GamesOf(const CampaignData& campaign) {
    constexpr const char* excluded[] = {"cazzorin", "secret_wheel", "mystery_box", "super_mystery_box"};
    auto* lobby = GetModel<LobbyModel>();
    std::vector<PageId> pages;
    for (const auto& tile : lobby->Tiles()) {
      auto isIt = [&](const std::string& name) { return SameIgnoringCase(tile->Type, name); };
      const auto* info = lobby->GetGameLobbyGameInfo(tile->Type);
      bool counts = campaign.Games.empty() || std::ranges::any_of(campaign.Games, isIt);
      PageId page = PageNameMapping::GetPageId(Lower(tile->Type));
      if (counts && page != PageId::None && info && !info->Locked && std::ranges::none_of(excluded, isIt))
        pages.push_back(page);
    }
    return pages;
  }

  void OnClickGameItem(PageId page) {
    OnClickClose();
    CallLater(&World::Current(), AnimTime, [page, bet = bet] { OpenPage(page, bet > 0 ? Param(bet) : Param()); });
  }

  Template gameItem = field("gameItem");
  Ref<ScrollView> scrollRect = field("scrollRect");
  std::vector<Ref<PromoCampaignGameItem>> items;
  float bet = 0;
};

const Component::Known<PromoCampaignGameItem> item("PromoCampaignGameItem");
const Component::Known<PromoCampaignGamesPopup> popup("PromoCampaignGamesPopup");

}  // namespace
}  // namespace features::promo
