#pragma once
#include <functional>
#include <map>
#include <optional>
#include <set>

#include "api/PatientOrder.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "core/games/Game.h"
#include "engine/base/Decimal.h"
#include "engine/data/Json.h"
#include "engine/motion/Tween.h"
#include "play/records/RunningTotal.h"

namespace play {

// Rounds that a player has left before the casino has ended them. The game's tile in the lobby shows that a round
// waits. When the client asks the casino to end it, it stores the win on this device until the player has seen it. So
// he is told in the lobby even if he has left the game before the answer came, or closed the client.
class WaitingRounds : public Manager {
 public:
  static void Mark(GameName game, bool waits);  // changes the tile
  // Call it when the casino has ended a round: the player may have left meanwhile, and the tile says that it waits.
  static void OnEnded(GameName game);
  // Tells a player who was led out of a round, without being asked, where it waits. False if none does.
  static bool TellWhere(GameName game);
  // Several looks may be one game with one round. The player reads of it by the name of the look in which he has opened
  // it last; if he hasn't yet, by that which the lobby shows.
  static void NoteLook(GameName game, PageId look);
  static const Game& LookOf(GameName game);
  // Remembers that the casino holds a round of the open game which it has refused to end, or whose result it didn't
  // tell. The game counts as waiting until its next round begins.
  static void SetUnfinished(GameName game, bool on);
  // A bet wasn't answered, and `recover` doesn't bring its round yet: the casino may still be taking it. Asks again for
  // half a minute, also while the player leaves the game and opens it again, as he is advised to. If the round comes,
  // he is told where it waits; otherwise `notTaken` is called.
  static void LookForBet(GameName game, Request recover, std::function<bool(const ReqEvtArgs&)> isRound,
                         std::function<void()> notTaken);
  // Ends that search: the game has brought the round by itself, or the next one begins.
  static void EndBetSearch(GameName game);
  static bool IsUnfinished(GameName game);
  // What the player's last round in this game has cost, its bet, and the one with which he goes on afterwards: a bought
  // bonus costs more, and may have a bet of its own.
  struct Chosen {
    Decimal paid, bet, own;
  };
  static void NoteBet(GameName game, const std::optional<Chosen>& chosen);  // on this device; nothing: a battle's
  // The bet that follows a round which waits there, for who has chosen none since the client began. Nothing: he hasn't
  // begun that round here. Who comes back into a round of a battle, or into one that another device began, plays on at
  // his usual bet, or at that round's if it is lower.
  static std::optional<Decimal> BetAfter(GameName game, Decimal waiting);
  // How far the free spins of a game have come on this device. If he leaves them and comes back, the casino's sums alone
  // may not say what the paid spin has won, nor what he knows of all that.
  struct Series {
    int spinsLeft = field("spinsLeft");
    Decimal sum = field("sum"), total = field("total");  // as the casino says it, and with what that leaves out
    Decimal known = field("known");                      // how much of the total WIN has shown
    RunningTotal running = field("running");

    // Whether a later spin of his round may have this sum, with so many free spins left.
    bool GoesOnWith(Decimal later, int left) const;
    Decimal EndedWith(Decimal last, Decimal prize) const;  // the total, if its last spin has ended without him
  };
  static void NoteSeries(const std::string& game, const std::optional<Series>& series);  // the game by its id
  static std::optional<Series> SeriesIn(const std::string& game);

  // Call it before the casino is asked to end the round. `game`: in the look that the player knows.
  void Keep(GameName game, Decimal prize);
  void Forget(GameName game);  // call it when the player has seen the win, or when the round goes on

  void OnStart() override;

 private:
  void Look(float pause);
  void TellWin(GameName game, Decimal prize);
  void TellTaken(GameName game);
  static bool NowOrInLobby(GameName game, bool isNow);

  std::set<GameName> telling, unfinished;
  std::map<GameName, PageId> looks;
  std::set<GameName> unsure;  // a round may wait there, and he doesn't know it: the casino is asked again in the lobby
  std::map<GameName, api::PatientOrder> lostBets;
  Tween again;
};

}  // namespace play
