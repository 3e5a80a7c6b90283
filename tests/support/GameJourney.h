#pragma once
#include "core/games/Game.h"
#include "engine/ui/Button.h"
#include "play/GamesManager.h"
#include "play/interfaces/ITurboGameManager.h"
#include "slots/game/SlotGame.h"
#include "support/Journey.h"

// Into a game, and to its play button.
struct GameJourney : Journey {
  using Journey::Journey;

  play::BetGame* Opened() const { return core::GetController<play::GamesManager>()->CurrentGame(); }
  slots::SlotGame* Game() const { return dynamic_cast<slots::SlotGame*>(Opened()); }
  // Of the game that is open: others stay built behind it.
  engine::Object* On(std::string_view path) const { return Opened() ? Opened()->Host()->Child(path) : nullptr; }
  engine::Object* Play() const { return On("HUD/Plate/Spin/Play"); }
  // The round is over; a popup may still lie over the play button.
  bool IsAtRest() const { return Play() && !Opened()->IsBusy() && Play()->Get<engine::Button>()->IsInteractable(); }
  bool CanPlay() const { return IsAtRest() && IsInReach(Play()); }

  // From a game to his profile, where the first of his best wins is shown again.
  void WatchBestWin() {
    Tap("Row/GameBackButton", 1);
    shell::OpenPageAnyway(core::PageId::Profile);
    world->Run(0.5f);
    Tap("Tabs/Wins");
    ASSERT_TRUE(Until([&] { return Sees("TopWin/Replay"); }));
    world->Run(0.5f);
    Tap("TopWin/Replay");
    auto* turbo = core::GetController<play::ITurboGameManager>();
    ASSERT_TRUE(Until([&] { return turbo->IsTopWinReplay() && Game() && Game()->IsBusy(); }, 0.05f));
  }
};
