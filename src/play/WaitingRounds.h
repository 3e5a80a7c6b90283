#pragma once
#include <memory>
#include <set>

#include "core/Manager.h"
#include "core/Names.h"
#include "engine/base/Decimal.h"
#include "engine/data/Json.h"
#include "engine/motion/Tween.h"
#include "play/IBetProxy.h"

namespace play {

// Rounds that a player leaves before the casino has ended them. The lobby's tile shows one that waits. When the client
// has such a round ended, it keeps on this machine what it has won until the player has read it: he may leave the game
// before the casino answers, or close the client. Then he is told in the lobby.
class WaitingRounds : public Manager {
 public:
  static void Mark(GameName game, bool waits);  // on the tile
  // The casino wouldn't end the last round of the open game, until the next one begins.
  static void SetUnfinished(GameName game, bool on);
  static bool IsUnfinished(GameName game);
  // He has seen what he won, and leaves. If the casino won't end the round then, he reads where his win waits.
  static void FinishBehind(const std::shared_ptr<IBetProxy>& requests, GameName game);

  void Keep(GameName game, Decimal prize);  // before the casino is asked to end it
  void Forget(GameName game);               // he has read it, or the round goes on

  void OnStart() override;

 private:
  Json Kept() const;  // by game
  void Look(float pause);
  void TellWin(GameName game, Decimal prize);

  std::set<GameName> telling, unfinished;
  Tween again;
};

}  // namespace play
