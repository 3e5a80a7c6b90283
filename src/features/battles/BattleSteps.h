#pragma once
#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "features/battles/BattleData.h"
#include "play/IBetProxy.h"

namespace play {
class GamePage;
}
namespace slots {
class IPickGameImplementing;
class SlotGame;
}  // namespace slots

namespace features::battles {

class BetViewBattle;

// One battle inside its game: it lets the two players take their turns, and runs the clock of each turn.
//
// The player's own spins go to the casino. The opponent's spins come as records, and the player's own reels show them.
// The casino may report such a spin twice, late or out of order; the reels show it once all the same. The turn passes
// when the casino has said so and every spin before that was shown.
//
// BattleController makes one of these for each battle and ends it.
class BattleSteps : public Owner {
 public:
  // `battle`: how it stands as the player comes. What was played before isn't shown any more.
  BattleSteps(const BattleLoadData& battle, PageId page, Component* gamePage);

  const BattleLoadData& Battle() const { return battle; }
  BattleLoadData Latest() const;  // the same, with the last step that was told of each player

  // ---- the game
  PageId GamePageId() const { return page; }  // the look that the lobby showed as it began
  GamePage* Page() const;
  slots::SlotGame* Slot() const;
  BetViewBattle* Panel() const;
  bool IsGameOpen() const;   // loaded, though perhaps below another page
  bool IsGameShown() const;  // nothing lies on top of it
  bool IsAtRest() const;     // the reels stand still and can take another spin
  std::shared_ptr<IBetProxy> MakeRequests(GameName game);

  // ---- what BattleController calls
  bool Begin();        // the game is open; false: it has no panel for battles
  bool EnsurePanel();  // looks for the battle's panel if the game was built anew; false: not before the next frame
  void Advance();      // once a frame
  void ShowTurn();
  void OnDecided();               // the battle is over, whoever has won: nobody plays any more
  bool IsOwnSpinTurning() const;  // the reels turn for a spin of the player's own
  bool IsAllShown() const;        // the player has seen every spin, so the result may be told
  void End();
  bool HasBegun() const { return hasBegun; }
  Event<> LastSpinEnded;  // and the casino hasn't named the winner yet
  Event<> TimeUp;  // the time of a step is over by our clock; raised every few seconds until the casino has decided

  // While the player waits for something to end, the game runs the faster the longer he has waited.
  void Hurry(double secondsWaited);
  void EndHurry();

  // ---- what the casino says
  void Update(const BattleLoadData& now);  // how the battle stands after the line was broken
  void OnGoesOn();                         // though the time of a step is over by our clock
  void OnOpponentStep(const StepBattleData& data, bool isRecord);
  void OnStepScore(const StepBattleData& data);

  // ---- what the battle's panel calls
  bool IsYourStep() const { return isYourStep; }
  bool CanPlay() const { return hasBegun && isYourStep && !ownSpinSent && !isDecided && !IsLate(); }
  void TryPlayAutoSpin();

  // ---- what the game's requests call
  std::optional<Json> TakeReplay() { return std::exchange(replayAnswer, {}); }  // nothing: the spin is the player's own
  void OnOwnSpin();
  void OnReplayFinished() { hasReplayEnded = true; }

 private:
  // A spin of the opponent. The casino first tells what the reels show, so that the replay can begin. Later it sends
  // the record, which holds the points and says who plays next.
  struct OpponentStep {
    PreviousStep step;
    std::optional<StepBattleData> record;
    bool wasShown = false;   // on the player's reels
    bool isCounted = false;  // its points are shown, and its turn is over
    double toldAt = Time().real;
  };

  bool FindPanel();
  void TakeAsSeen();
  void CatchUp();
  OpponentStep* FindOrAdd(const PreviousStep& step);
  void Replay(OpponentStep& next);
  void EndReplay();
  void CountShownSteps();
  bool IsNewOwnStep(const PreviousStep& step) const;
  void TakeOwnStep(const PreviousStep& step);
  void OnOpponentScore(StepBattleData data);
  void OnSpinRefused(const std::string& response);
  void PassTurn();
  void SetTurn(bool isMine);
  void SwitchIsYourStep(bool isMine);
  int SpinsLeft() const;
  void PickRandomGame(slots::IPickGameImplementing* game);
  double PartAwaited() const;
  void StartClock(DateTime begin);
  void RunClock();
  double SecondsLeft() const;  // of the present step
  bool IsLate() const;

  BattleLoadData battle;
  PageId page;
  Ref<Component> gamePage;
  Ref<BetViewBattle> panel;
  std::weak_ptr<IBetProxy> requests;  // those of the game, while it plays for this battle
  bool hasBegun = false, isDecided = false;

  bool isYourStep = false;
  bool ownSpinSent = false;            // the player has one spin in each of his steps
  std::vector<PreviousStep> ownSteps;  // the player's spins that the casino has counted
  std::list<OpponentStep> steps;       // in the order in which they were played
  int lastStepNumber = 0;
  // Whose turn the casino says is next (true: the player's). The turn passes once all spins before it were shown.
  std::optional<bool> turn;
  double turnAt = 0;  // on the real clock: the turn passes no earlier, as the battle may be over. 0: at once
  Tween takingTurn;

  OpponentStep* replayed = nullptr;  // the reels show this one now
  std::optional<Json> replayAnswer;  // what the game takes for the casino's answer to its next play
  bool hasReplayEnded = false, isHurrying = false;
  double replayEnd = 0, restedAt = 0;  // seconds on the real clock

  DateTime stepEnd;          // by the casino's clock
  bool isClockOn = false;    // it stands while the reels turn
  size_t balancesAsked = 0;  // in this step
  double nextTimeUp = 0;     // seconds on the real clock
  double goesOnUntil = 0;    // on the real clock: so long the casino's word counts that a late step may still be played
  bool wasLate = false;
  // While something lies over the game, as a question whether to leave, an automatic spin waits until this says so, but
  // never until his time is over.
  std::function<bool()> uncovered;
};

}  // namespace features::battles
