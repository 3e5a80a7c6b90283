#pragma once
#include "core/IGamesManager.h"
#include "core/Manager.h"
#include "play/BetGame.h"

namespace play {

// What the games manager asks of a page that holds a built game.
class IGameHolder {
 public:
  virtual ~IGameHolder() = default;
  virtual GameName HeldGame() const = 0;
  virtual bool HasPortraitMode() const = 0;
  virtual bool IsShown() const = 0;
  virtual bool TryDispose() = 0;  // false: it keeps its game
};

// Something besides games in which a play can be under way, such as a bonus wheel.
class IPlayUnderway {
 public:
  virtual ~IPlayUnderway() = default;
  virtual bool IsBusy() const = 0;
};

// Knows which game is being played, and keeps the number of built games small.
class GamesManager : public Manager, public IGamesManager {
 public:
  BetGame* CurrentGame() const { return currentGame; }
  void SetCurrentGame(BetGame* game);
  // A page is loading its game: older ones are disposed, but for the last `allowedGamesAmount`.
  void UpdateStack(IGameHolder* page);
  void RemoveGameFromStack(IGameHolder* page);
  bool IsGameBusy() const override;
  void EndAutoPlay() override;
  void Watch(IPlayUnderway* other) { others.push_back(other); }
  void RemoveAllGamesFromStack() override;  // a page that is shown follows once it isn't

  std::string lastGameName;  // of the game last opened; empty after a game page closed
  Event<BetGame*> CurrentGameSet;

 private:
  void OnGameBusy(bool busy);
  Routine CoRemoveWhenHidden(Ref<IGameHolder> page);
  void Remove(IGameHolder* page);

  int allowedGamesAmount = field("allowedGamesAmount", 1);
  Ref<BetGame> currentGame;
  std::vector<Ref<IGameHolder>> gamesStack;  // oldest first
  std::vector<Ref<IPlayUnderway>> others;
};

}  // namespace play
