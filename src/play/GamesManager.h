#pragma once
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/games/IGamesManager.h"
#include "core/pages/Underway.h"
#include "play/BetGame.h"

namespace play {

class BetView;
class GamePage;

// Knows which game is being played, and keeps the number of built games small.
class GamesManager : public Manager, public IGamesManager, public IUnderway {
 public:
  void OnCreate() override { RegisterUnderway(this); }
  BetGame* CurrentGame() const { return currentGame; }
  void SetCurrentGame(BetGame* game);
  // Call it when a page loads its game. Only the last `allowedGamesAmount` games are kept; older ones are destroyed.
  void UpdateStack(GamePage* page);
  void RemoveGameFromStack(GamePage* page);
  bool IsGameBusy() const override;
  bool IsUnderway() const override;  // a round of the open game, also as text; free spins that are left
  std::optional<LeaveQuestion> AsksBefore(const Destination& where) const override;
  bool IsRoundUntold() const override;
  void EndAutoPlay() override { EndAutoPlay(AutomaticSpins::restart); }
  void EndAutoPlay(AutomaticSpins::Reason why);
  void TellRoundOver(const Decimal& won) const;  // to who is being asked whether he leaves it
  // The game on the screen is removed too, but only after the player has left its page.
  void RemoveAllGamesFromStack() override;

  std::string lastGameName;  // the game that is open; empty after its page was closed
  Event<BetGame*> CurrentGameSet;

 private:
  BetView* Panel() const;
  std::string WithAutomaticSpins(const std::string& text) const;  // that those which are left end when he leaves
  void OnBusyChanged(bool busy);
  Routine CoRemoveWhenHidden(Ref<GamePage> page);
  void Remove(GamePage* page);

  int allowedGamesAmount = field("allowedGamesAmount", 1);
  Ref<BetGame> currentGame;
  std::vector<Ref<GamePage>> gamesStack;  // oldest first
};

}  // namespace play
