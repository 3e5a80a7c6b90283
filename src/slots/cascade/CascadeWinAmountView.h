#pragma once
#include <vector>

#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Particles.h"
#include "shell/widgets/TextCounter.h"
#include "slots/cascade/ICascadeModule.h"

namespace slots {

class CascadeSlotView;

// Shows beside the board what the spin has won so far. Multipliers fly to it from their symbols and are shown behind
// the amount ("2.00 x 25") until it is multiplied. The game decides when that happens.
class CascadeWinAmountView : public shell::TextCounter, public ICascadeModule {
 public:
  void OnCreate() override;
  void SetText(Decimal amount) override;

  void OnTurn() override { Finish(nullptr); }
  Routine CoShowWins(CascadeStep step) override { return CoCount(won + step.WinAmount); }
  Routine CoAfterCascades(CascadeOutputPtr spin) override;  // adds what scatters pay, then multiplies the whole
  void Finish(CascadeOutputPtr spin) override;

 protected:
  virtual Routine CoMultiply(CascadeOutputPtr spin);
  void Show(Decimal amount, int times);                // without an animation
  Routine CoCount(Decimal amount, float seconds = 0);  // counts up to the amount; 0: at the usual speed
  // Moves the multiplier of this symbol behind the amount. With `counts` false it only flies there.
  Routine CoCollect(int cell, bool counts = true);
  Routine CoFly(Vec2 from, int value);  // only the flight of a multiplier
  Routine CoClear();                    // after the round, when its win is in the panel
  void Arrive(int times);               // shows this multiplier behind the amount, when one has landed there
  int MultiplierAt(int cell) const;
  CascadeSlotView& View() const;

  Decimal won = 0;
  int multiplier = 0;
  float beforeFlight = field("beforeFlight", 0.4f);
  float hold = field("hold", 0.85f), holdAfter = field("holdAfter", 0.0f);  // pauses before and after it is multiplied
  float multiplyTime = field("multiplyTime", 0.0f);                         // how long it counts up to the product
  float stays = field("stays", 0.0f);  // how long it is visible after the round; 0: until the next one

 private:
  void OnCountBegins() { isCounting = true; }
  void OnCountEnds() { isCounting = false; }

  Template flying = field("flying");
  Ref<Object> trailParent = field("trailParent");  // the parent of flying multipliers
  Ref<Particles> burst = field("burst");  // this and `light` show behind the amount when a multiplier has joined it
  Ref<Image> light = field("light");
  float flightDuration = field("flightDuration", 0.55f), flightCurve = field("flightCurve", 60.0f),
        flightEndScale = field("flightEndScale", 0.9f);
  std::vector<Ref<Object>> inTheAir;
  float usualTime = 0;
  bool isCounting = false;
};

}  // namespace slots
