/*
 * Registers a preview named by three parts: the game and the state go to a component, whose
 * routine opens the game's page, waits for the turbo mode and then puts it into that state. The
 * two replay states only publish an event, and leave opening the page to those who listen. The
 * component's fields must be set before CoShow is called, since it reads them.
 */
#include "core/ControllersManager.h"
#include "core/EventBusController.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/Preview.h"
#include "features/turbo/TurboGameManager.h"
#include "features/turbo/TurboGamePanel.h"
#include "lobby/interfaces/LobbyInterfaces.h"
#include "play/panel/BetView.h"
#include "shell/ShellPreviews.h"
#include "shell/autostart/GameAutoStartController.h"
#include "shell/pages/IPageNavigator.h"

// The turbo mode for ./look, against a casino (MARQUELL_SERVER): "turbo/Brellow/speeds", "hint", "fast", "text",
// "rows", and "replay" of somebody's great win, "mine" of the player's own.
namespace features::turbo {
namespace {

struct TurboShow : Component {
  std::string game, state;

  Routine CoShow() {
    auto* turbo = GetController<TurboGameManager>();
    if (state == "replay") co_return EventBusController::Publish(shell::ReplayAskedEvent{"neighbour", "2999"});
    if (state == "mine")
      co_return EventBusController::Publish(shell::ReplayAskedEvent{"neighbour", std::to_string(CurrentPlayer())});
    shell::OpenPage(ParseEnum<PageId>(game).value_or(GameOf("brellow").page));
    // The lines below use the game without a check, so the routine waits until there is one and
    // the mode is active for this player.
    co_await Until([turbo] { return turbo->Game() && turbo->IsActiveForPlayer(); });
    co_await Seconds(1);
    auto* panel = turbo->Game()->GetBelow<TurboGamePanel>();
    if (state == "speeds") panel->Open();
    if (state == "hint") {
      if (auto* hints = FindController<lobby::ITutorialManager>()) hints->SetActiveTutor(true);
      panel->ShowHint();
    }
    if (state == "fast") turbo->ApplyTimeScaleSelection(3);
    if (state == "text" || state == "rows") turbo->ApplyGameModeSelection(play::TurboGameMode::Text);
    auto* bets = turbo->Game()->GetBelow<play::BetView>();
    // The text game ignores this event outside the text mode, hence the mode is selected first.
    if (state == "rows") bets->AutoplaySet.Raise(100, bets->Choice().DefaultBet());
  }
};

const Preview::Known turbo("turbo", [](const std::string& name) {
  auto way = Split(name, "/");
  return way[0] == "turbo" && way.size() == 3 && shell::InMainScene([way] {
           auto* show = Object::New("TurboShow", nullptr)->Add<TurboShow>();
           show->game = way[1];
           show->state = way[2];
           show->CoShow();
         });
});

}  // namespace
}  // namespace features::turbo
