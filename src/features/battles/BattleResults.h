#pragma once
#include <functional>
#include <optional>
#include <string>

#include "api/Asking.h"
#include "core/ControllersManager.h"
#include "core/Manager.h"
#include "engine/motion/Tween.h"
#include "features/battles/BattleData.h"
#include "services/popups/Unheard.h"

namespace features::battles {

class BattleSteps;

// Finds out how the player's battle has ended and tells him once, wherever he is by then: still in it, out of it, or
// back after the client was closed.
class BattleResults : public Manager {
 public:
  // The battle whose end he waits for: the one he is in, or the one that he has left while it goes on.
  const BattleLoadData* Followed() const;
  bool HasLeft() const { return left.has_value(); }  // he has left it, and it goes on
  bool IsKnown() const { return result.has_value(); }
  bool IsToTell() const { return result && !isTold; }

  void Begin(const BattleLoadData& battle);   // he is in it from now on; the phone keeps it until he has read its end
  bool GoesOn(const BattleLoadData& battle);  // the casino says so; false: it isn't the one that he follows
  bool WasIn(const BattleLoadData& battle) const;  // he has been in it before, on this phone or with a spin on another
  void Leave();                                    // he does; if it is over, he hears so now
  void End();                                      // he isn't in it any more
  void Forget();                                   // the battle that he has left
  void StopLooking();
  void LetGo();  // another device of the player tells him how it ends

  // The bid may become a battle while nobody here listens. So the phone keeps it until the player ends it or a battle
  // begins here. Nothing: no battle can come any more.
  void Expect(const std::optional<BidData>& bid);
  bool IsExpecting() const { return !expected.Left().empty(); }

  void Take(const FinishBattleData& data);  // the casino names the winner
  void Tell();                              // what it has said
  void LookForEnd() { Look(firstPause); }   // the line may have missed it
  // Tells how the battle of this bid has ended. The player wasn't there, and the line hasn't told it.
  void LookFor(const BidData& bid);
  // Does the same for a battle that went on or began as the client was closed. `hasBid`: the casino still has his bid.
  void TellUnheard(bool hasBid);

  void OnFrame() override;

 private:
  static constexpr float firstPause = 2;  // seconds until a question that got no answer is asked again
  void Look(float pause);
  void OnHistory(const ReqEvtArgs& answer);
  static constexpr double resultPause = 5;  // seconds until a result that is on its way has come
  Routine CoAskHistory(double pause = resultPause);
  void TellFromBooks(const char* what, std::function<void()> leave) const;
  std::string Outcome() const;  // what it has brought the player, or cost him
  void Report() const;

  std::optional<BattleLoadData> left;  // the battle that the player has left while it goes on
  std::optional<FinishBattleData> result;
  bool isTold = false;
  Unheard<BattleLoadData> unheard{"UnheardBattles"};    // those whose result the player hasn't read yet
  Unheard<BattleLoadData> expected{"ExpectedBattles"};  // at most one: what may come of his bid
  Routine askingHistory;
  Tween lookingAgain;
  Question currentBid{this}, history{this};
};

inline BattleResults* Results() { return GetController<BattleResults>(); }

}  // namespace features::battles
