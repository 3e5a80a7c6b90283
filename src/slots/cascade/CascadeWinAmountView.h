#pragma once
#include <vector>

#include "engine/scene/Template.h"
#include "engine/ui/Particles.h"
#include "shell/widgets/TextCounter.h"
#include "slots/cascade/ICascadeModule.h"

namespace slots {

class CascadeSlotView;

// What the spin has won so far, beside the board. Multipliers fly to it from their symbols and stand behind the amount
// ("2.00 ×25") until it is multiplied. When they do so is up to the game.
class CascadeWinAmountView : public shell::TextCounter, public ICascadeModule {
 public:
  void OnCreate() override;
  void SetText(Decimal amount) override;

  void OnTurn() override { Finish(nullptr); }
  Routine CoShowWins(CascadeStep step) override { return CoCount(won + step.WinAmount); }
  Routine CoAfterCascades(CascadeOutputPtr spin) override;  // scatters pay, then all of it is multiplied
  void Finish(CascadeOutputPtr spin) override;

 protected:
  virtual Routine CoMultiply(CascadeOutputPtr spin);
  void Show(Decimal amount, int times);                // at once
  Routine CoCount(Decimal amount, float seconds = 0);  // 0: as fast as ever
  // The multiplier of a symbol leaves it and stands behind the amount, unless something else counts.
  Routine CoCollect(int cell, bool counts = true);
  Routine CoFly(Vec2 from, int value);  // adds nothing by itself
  Routine CoClear();                    // the round is over, and the panel has its win
  void Arrive(int times);               // one has landed: this now stands behind the amount
  int MultiplierAt(int cell) const;
  CascadeSlotView& View() const;

  Decimal won = 0;
  int multiplier = 0;
  float beforeFlight = field("beforeFlight", 0.4f);
  float hold = field("hold", 0.85f), holdAfter = field("holdAfter", 0.0f);  // of an amount; once it is multiplied
  float multiplyTime = field("multiplyTime", 0.0f);                         // in which it then counts up
  float stays = field("stays", 0.0f);  // so many seconds after the round; 0: until the next

 private:
  void OnCountBegins() { isCounting = true; }
  void OnCountEnds() { isCounting = false; }

  Template flying = field("flying");
  Ref<Object> trailParent = field("trailParent");  // above the board
  Ref<Particles> burst = field("burst");
  float flightDuration = field("flightDuration", 0.55f), flightCurve = field("flightCurve", 60.0f),
        flightEndScale = field("flightEndScale", 0.9f);
  std::vector<Ref<Object>> inTheAir;
  float usualTime = 0;
  bool isCounting = false;
};

}  // namespace slots
