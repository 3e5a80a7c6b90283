#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "features/jackpots/collectable/CollectableJackpotController.h"
#include "lobby/grid/LobbyGamePanelController.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/pages/IPageNavigator.h"

namespace features::jackpots {
namespace {

// On the tiles of games whose jackpot the player collects: how many chances he has there. Data: "badge" (a template
// with a "Count").
class LobbyChances : public Component {
 public:
  void OnStart() override {
    if (auto* lobby = GetController<LobbyGamePanelController>())
      lobby->LobbyPanelsCreated.Subscribe(this, [this] {
        Show();
        if (!std::exchange(isChecked, true)) Check();  // the first lobby; from then on each visit
      });
    if (auto* navigator = GetController<IPageNavigator>())
      navigator->PageChanged.Subscribe(this, &LobbyChances::OnPage);
    IPlayer::Changed.Subscribe(this, [this] {
      isChecked = false;
      Show();
    });
    if (auto* jackpots = GetController<CollectableJackpotController>())
      jackpots->ChancesGone.Subscribe(this, &LobbyChances::Show);
  }

 private:
  void OnPage(IPage* page) {
    if (page->PageIdentifier() != PageId::GameSelector) return;
    Show();
    Check();
  }
  void Check() {  // whether the jackpots are still running
    auto* jackpots = GetController<CollectableJackpotController>();
    for (GameName game : std::set(marked))
      if (jackpots) jackpots->CheckChances(game);
  }
  void Show() {
    auto* lobby = GetController<LobbyGamePanelController>();
    if (!lobby) return;
    marked.clear();
    for (const auto& panel : lobby->LobbyPanels()) {
      auto* tile = dynamic_cast<Component*>(panel.Get());
      GameName game = panel ? GameOf(panel->GetPanelPageId()).number : GameName::Undefined;
      if (!tile || game == GameName::Undefined) continue;
      int chances = IsDemo() ? 0 : CollectableJackpotController::KnownChances(game);
      if (chances > 0) marked.insert(game);
      Mark(*tile->Host(), chances);
    }
  }
  void Mark(Object& tile, int count) const {
    Object* own = tile.Child("JackpotChances");
    if (count < 1) return own ? own->Destroy() : void();
    if (!own) own = badge.Build(&tile);
    own->SetName("JackpotChances");
    if (auto* text = own->GetBelow<Text>(Inactive::Include)) text->SetText(AmountText(count));
  }
  Template badge = field("badge");
  std::set<GameName> marked;  // in which he has some
  bool isChecked = false;
};
const Component::Known<LobbyChances> known;

}  // namespace
}  // namespace features::jackpots
