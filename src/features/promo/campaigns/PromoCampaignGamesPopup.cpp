#include "core/GameNameMapping.h"
#include "core/MQLogger.h"
#include "core/PageNameMapping.h"
#include "engine/base/Text.h"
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

// Where to bet for a campaign; `UpdateData` takes it. A tap closes the popup, and then the game opens, with the bet that
// counts. Data: "gameItem" (a template), "scrollRect".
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
    auto type = campaign->Type();
    bool hasBet = type == PromoCampaignType::CashbackBet || type == PromoCampaignType::CashbackBetCount;
    bet = hasBet && !campaign->PrizeLevels.empty() ? static_cast<float>(campaign->PrizeLevels[0].Bet.value_or(0)) : 0;
  }

 private:
  // Those of the lobby that it names, or all.
  static std::vector<PageId> GamesOf(const CampaignData& campaign) {
    constexpr const char* excluded[] = {"cazzorin", "secret_wheel", "mystery_box", "super_mystery_box"};
    std::vector<std::string> names = campaign.Games;
    const auto& tiles = GetModel<LobbyModel>()->Tiles();
    if (names.empty())
      for (const auto& tile : tiles)
        if (GameNameMapping::HasItem(tile->Type)) names.push_back(tile->Type);
    std::vector<PageId> pages;
    for (const std::string& name : names) {
      auto isIt = [&](const auto& other) { return SameIgnoringCase(other, name); };
      PageId page = PageNameMapping::GetPageId(Lower(name));
      bool isInLobby = std::ranges::any_of(tiles, [&](const auto& tile) { return isIt(tile->Type); });
      if (page != PageId::None && isInLobby && std::ranges::none_of(excluded, isIt))
        pages.push_back(page);
      else
        MQLogger::LogError("A campaign names the game '" + name + "', which has no place in the lobby");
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
