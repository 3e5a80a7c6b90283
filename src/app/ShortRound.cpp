#include "app/ShortRound.h"

#include <fmt/format.h>

#include <cstdio>

#include "core/ControllersManager.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "engine/base/Format.h"
#include "engine/device/AppLifecycle.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touch.h"
#include "lobby/grid/LobbyGamePanelController.h"
#include "models/GameData.h"
#include "models/PlayerBalanceModel.h"
#include "play/GameBackButton.h"
#include "play/GamesManager.h"
#include "play/panel/BetView.h"
#include "shell/pages/IPageNavigator.h"

namespace app {
namespace {

constexpr double timeout = 60;  // seconds for each step: software drawing on a busy machine takes its time

BetGame* Game() {
  auto* games = GetController<GamesManager>();
  return games ? games->CurrentGame() : nullptr;
}

Object* PlayButton() {
  BetGame* game = Game();
  auto* panel = game ? game->GetBelow<BetView>() : nullptr;
  return panel ? panel->Host()->Child("Plate/Spin/Play") : nullptr;
}

bool CanPlay() {
  Object* button = PlayButton();
  return button && !Game()->IsBusy() && button->Need<Button>()->IsInteractable();
}

std::string Money() { return Format("{0:0.00}", GetModel<PlayerBalanceModel>()->Balance()); }

Component* Tile() {
  auto* lobby = World::Current().Find<LobbyGamePanelController>();
  return lobby ? dynamic_cast<Component*>(lobby->GetLobbyPanel(GameOf("brellow").page)) : nullptr;
}

}  // namespace

void ShortRound::Say(const std::string& text) const {
  std::printf("%s\n", text.c_str());
  std::fflush(stdout);
}

void ShortRound::Tap(const Object* object) const { Touch::Current().Tap(object); }

void ShortRound::GiveUp(const std::string& text) {
  if (std::exchange(failed, true)) return;
  Say(text);
  if (save) save("where-it-stopped");
  AppLifecycle::Shared().RaiseQuit();
}

Routine ShortRound::CoReach(std::function<bool()> place, std::string name) {
  double end = Time().real + timeout;
  co_await Until([place, end] { return place() || Time().real > end; });
  if (!place()) GiveUp("It did not come to " + name + ".");
}

Routine ShortRound::CoSpin(Spin spin) {
  if (spin.prepare) spin.prepare();
  std::string before = Money();
  Tap(PlayButton());
  co_await CoReach([] { return Game() && Game()->IsPlaying(); }, "a spin");
  co_await Seconds(0.6);
  if (save) save(spin.name + "-turning");
  co_await CoReach([] { return CanPlay(); }, "the end of the round \"" + spin.name + "\"");
  if (failed) co_return;
  co_await Seconds(1.8);  // by then the lines that won are shown one by one
  if (save) save(spin.name);
  Say(fmt::format("  {}: {} before, {} after", spin.name, before, Money()));
}

Routine ShortRound::CoPlay() {
  // Somebody who taps what he sees gets there: nothing lies above it.
  Touch::Current().Missed.Subscribe(this, [this](const std::string& what) { GiveUp(what); });
  Say("The client starts and signs in.");
  co_await CoReach([] { return Tile() != nullptr; }, "the lobby");
  if (failed) co_return;
  if (followsLink) {
    co_await Seconds(5);
    Say("The link leads to " + NameOf(shell::VisiblePage()) + ".");
    if (save) save("link");
    co_return End();
  }
  co_await Seconds(1.5);
  if (save) save("lobby");
  Say("The lobby is open, " + Money() + " in the purse. A tap on Brellow.");
  Tap(Tile()->Host());
  co_await CoReach([] { return CanPlay(); }, "the game");
  if (failed) co_return;
  co_await Seconds(0.8);
  if (save) save("game");
  for (const Spin& spin : std::vector(spins)) {
    co_await CoSpin(spin);
    if (failed) co_return;
  }
  Say("Back to the lobby.");
  if (auto* back = World::Current().Find<GameBackButton>()) Tap(back->Host());
  co_await CoReach([] { return NeedController<IPageNavigator>()->CurrentPageId() == PageId::GameSelector; },
                   "the lobby again");
  if (!failed) End();
}

void ShortRound::End() {
  done = true;
  AppLifecycle::Shared().RaiseQuit();
}

}  // namespace app
