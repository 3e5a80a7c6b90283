#include "api/Asking.h"
#include "core/games/Game.h"
#include "core/games/GamePicture.h"
#include "engine/data/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/battles/BattleData.h"
#include "features/battles/BattleRequests.h"
#include "services/theme/Themed.h"
#include "shell/avatar/ProfileWidget.h"
#include "shell/lists/PagedList.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/widgets/PriceLabel.h"

namespace features::battles {
namespace {

// A battle that is over: those he has won stand out.
class HistoryBattleItem : public Component {
 public:
  void SetLine(const HistoryDataItem& item) {
    const Game& game = GameOf(item.PageId);
    bool isWinner = item.WinUserId == CurrentPlayer();
    const std::string picture = core::PictureOf(game, "tile_single");  // none: this client is older than the game
    iconGame->SetPictureName(picture.empty() ? "battles/swords" : picture);
    nameGame->SetText(game ? core::TitleOf(game) : Term("LeaderboardDefaultGameName"));
    dateLabel->SetText(item.Date.Text("dd.MM.yyyy  HH:mm"));
    opponent->SetWidgetFromData(item.UserProfile.UserId == CurrentPlayer() ? item.PairUserProfile : item.UserProfile);
    crown->SetActive(isWinner);
    prize->Host()->SetActive(isWinner);
    prize->Show(item.Prize.Amount, item.Prize.Currency);
    if (auto* sum = prize->Host()->NeedChild("Sum")->Get<Text>()) sum->SetText("+" + sum->GetText());
    Need<Themed>()->SetLook(isWinner ? "won row" : "row");
  }

 private:
  Ref<Image> iconGame = field("iconGame");
  Ref<Text> nameGame = field("nameGame"), dateLabel = field("dateLabel");
  Ref<ProfileWidget> opponent = field("opponent");
  Ref<PriceLabel> prize = field("prize");
  Ref<Object> crown = field("crown");
};

// The player's battles, the last first as the casino sends them.
class BattleHistorySubPage : public DefaultSubPage {
 public:
  void Activate(const Param& param) override {
    DefaultSubPage::Activate(param);
    battles.Open(
        list, {.ask = [this](const Page& all) { Ask(all); },
               .show = [](Object& row, const HistoryDataItem& one) { row.Need<HistoryBattleItem>()->SetLine(one); }});
  }
  void Deactivate() override {
    DefaultSubPage::Deactivate();
    history.LetGo();
  }

 private:
  using Page = PagedList<HistoryDataItem>::Page;
  void Ask(const Page& all) {
    Request request = Quietly(BattleRequests::GetHistoryBattle());  // the list says itself that it failed
    history.Ask(request, [all](const ReqEvtArgs& answer) {
      if (!answer.IsSuccessResponse()) return all.Failed();
      all.Arrived(ReadValue<std::vector<HistoryDataItem>>(answer.parsedContent["items"]), false);
    });
  }

  Ref<RecycledList> list = field("list");
  Question history{this};
  PagedList<HistoryDataItem> battles;
};

const Component::Known<HistoryBattleItem> item;
const Component::Known<BattleHistorySubPage> page;

}  // namespace
}  // namespace features::battles
