#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/prizes/PrizeNames.h"
#include "features/wheels/WheelProxy.h"
#include "models/balance/BonusBalanceData.h"

namespace features::wheels {

// One kind of wheel: what the player has of it, and the way from a tap to the money. The casino decides; whatever gets
// lost on the way is looked up there, and what was begun is ended before anything else begins.
class WheelController : public Owner {
 public:
  WheelController(GameName game, BonusBalanceType currency) : game(game), currency(currency) {}

  GameName Game() const { return game; }
  int Balance() const;             // whole spins
  int UnconfirmedBalance() const;  // given, and not taken yet
  int StartedWheels() const;       // turned, and their prizes aren't paid
  bool Started() const { return StartedWheels() > 0; }
  bool Locked() const;  // the wheel to be played; also when there is none
  bool CanPlay() const { return Balance() > 0 && !Locked() && !Started() && !Current()->stepsBack; }
  // The casino can't serve the present wheel now. For this visit the others go first; what was begun stays begun.
  void StepBack();
  bool HasSteppedBack() const { return std::ranges::any_of(wheels, &WheelGameData::stepsBack); }
  void ComeForward();                               // all that only weren't turned
  bool IsUntold() const;                            // whether the present one has turned: it is still to be asked
  const std::vector<WheelConfig>& Sectors() const;  // of the wheel under way, or of the one to be played
  std::vector<WheelConfig> AllSectors() const;      // of each wheel of this kind

  void Take(std::vector<WheelGameData> fresh) { wheels = std::move(fresh); }

  // Each calls back once, whatever happens. Where the wheel stops: nothing when it wasn't turned.
  using Outcome = std::function<void(const std::optional<WheelConfig>&)>;
  void TryConfirmBalance(std::function<void()> done);
  bool IsConfirming() const { return confirming.IsUnderway(); }
  void TryPlay(Outcome told);
  const ReqEvtArgs& LastAnswer() const { return lastAnswer; }  // to `TryPlay`: why it was refused
  void TryRecover(Outcome told);
  void TryFinish(std::function<void(bool)> done);  // pays the prize; false: nobody knows, and it stays started

 private:
  const BonusBalanceData* BonusBalance() const;
  WheelGameData* Current();  // started, else the first that the player has
  WheelGameData* Find(int id);
  const WheelGameData* Current() const { return const_cast<WheelController*>(this)->Current(); }
  WheelProxy Proxy() const;
  void ConfirmNext(std::vector<int> ids, std::function<void()> done);
  void OnPlay(const ReqEvtArgs& answer, int id, const Outcome& told, bool isSettled);
  void OnFinished(int id, const std::function<void(bool)>& done);
  void EndTurn(int id);
  void Tell(const char* step, int id) const;  // analytics

  GameName game;
  BonusBalanceType currency;
  std::vector<WheelGameData> wheels;
  std::string prize;  // of the last turn, for analytics
  ReqEvtArgs lastAnswer;
  Order playing{this, {"output"}}, finishing{this}, confirming{this};
  Question recovering{this};
};

}  // namespace features::wheels
