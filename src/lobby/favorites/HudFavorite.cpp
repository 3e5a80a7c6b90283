#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "engine/files/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "lobby/favorites/FavoriteItem.h"
#include "play/BetGameProxy.h"
#include "play/panel/BetView.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {

// The heart beside a game's bet panel. After the player's second game it says once, for good, what it is there for. Data:
// "favoriteItem", "toolTip" (a group).
class HudFavorite : public Component {
 public:
  void OnStart() override {
    if (toolTip) toolTip->SetAlpha(0), toolTip->SetBlocksRaycasts(false);
    if (auto* panel = GetInParents<play::BetView>()) panel->ActiveStatusChanged.Subscribe(this, &HudFavorite::OnPanel);
    if (auto* tip = toolTip ? toolTip->Get<Button>() : nullptr) tip->Clicked.Subscribe(this, &HudFavorite::Hide);
    if (favoriteItem) favoriteItem->Host()->Get<Button>()->Clicked.Subscribe(this, &HudFavorite::Hide);
    if (!Preferences::Shared().GetInt(key)) play::BetGameProxy::OnFinishedRequest.Subscribe(this, &HudFavorite::OnGamePlayed);
    OnPanel(false);
  }

 private:
  static constexpr const char* key = "IS_FAVORITE_TOOLTIP_SHOWN";
  static constexpr int maxPlays = 2;

  void OnPanel(bool isActive) {
    if (!isActive) plays = 0;  // another visit, or another player
    auto* navigator = GetController<shell::IPageNavigator>();
    if (favoriteItem && navigator) favoriteItem->SetupPageId(navigator->CurrentPageId(), true);
  }
  void OnGamePlayed() {
    if (IsDemo() || !toolTip || !favoriteItem || !favoriteItem->IsAllowed() || ++plays < maxPlays) return;
    play::BetGameProxy::OnFinishedRequest.Unsubscribe(this, &HudFavorite::OnGamePlayed);
    if (Preferences::Shared().GetInt(key) || favoriteItem->IsAddedToFav()) return;
    Preferences::Shared().Set(key, 1);
    Preferences::Shared().Save();
    toolTip->SetBlocksRaycasts(true);
    FadeTo(toolTip, 1, 0.5f);
    CallLater(this, 8, [this] { Hide(); });
  }
  void Hide() {
    if (!toolTip || !toolTip->BlocksRaycasts()) return;
    toolTip->SetBlocksRaycasts(false);
    FadeTo(toolTip, 0, 0.2f);
  }

  Ref<FavoriteItem> favoriteItem = field("favoriteItem");
  Ref<CanvasGroup> toolTip = field("toolTip");
  int plays = 0;
};

namespace {
const Component::Known<HudFavorite> known("HudFavorite");
}

}  // namespace lobby
