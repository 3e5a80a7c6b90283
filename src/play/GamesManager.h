#pragma once
#include <string>
#include <vector>

#include "core/IGamesManager.h"
#include "core/Manager.h"
#include "play/BetGame.h"

namespace play {

class GamePage;

// Implemented by features, other than games, in which a play can be running, such as a bonus wheel.
class IPlayUnderway {
 public:
  virtual ~IPlayUnderway() = default;
  virtual bool IsBusy() const = 0;
  virtual bool IsUnfinished() const { return IsBusy(); }  // whether the player has to confirm before leaving
};

// Knows which game is being played, and keeps the number of built games small.
class GamesManager : public Manager, public IGamesManager {
 public:
  BetGame* CurrentGame() const { return currentGame; }
  void SetCurrentGame(BetGame* game);
  // Call it when a page loads its game. Only the last `allowedGamesAmount` games are kept; older ones are destroyed.
  void UpdateStack(GamePage* page);
  void RemoveGameFromStack(GamePage* page);
  bool IsGameBusy() const override;
  bool IsUnfinished() const;
  void EndAutoPlay() override;
  void Watch(IPlayUnderway* other) { others.push_back(other); }
  // The game on the screen is removed too, but only after the player has left its page.
  void RemoveAllGamesFromStack() override;

  std::string lastGameName;  // the game that is open; empty after its page was closed
  Event<BetGame*> CurrentGameSet;

 private:
  void OnGameBusy(bool busy);
  Routine CoRemoveWhenHidden(Ref<GamePage> page);
  void Remove(GamePage* page);

  int allowedGamesAmount = field("allowedGamesAmount", 1);
  Ref<BetGame> currentGame;
  std::vector<Ref<GamePage>> gamesStack;  // oldest first
  std::vector<Ref<IPlayUnderway>> others;
};

}  // namespace play
