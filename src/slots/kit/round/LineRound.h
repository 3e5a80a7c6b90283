#pragma once
#include "slots/game/SlotRound.h"
#include "slots/kit/round/LineSlotView.h"

namespace play {
class BetView;
}

namespace slots {

// Plays a round of a line slot from the answer to its end. Read `CoPlay` and `CoWin` for the order of its steps.
class LineRound : public SlotRound {
 public:
  LineRound();
  ~LineRound() override;
  Routine CoPlay() override;

 protected:
  // Steps and questions that games override.
  virtual Routine CoBeforeStop();  // after the last reel has stopped, before wins are shown: features change the window
  virtual Routine CoWin();         // shows lines, features and the bonus, and adds what they have won to WIN
  virtual bool HasLines(const LineOutput& result) const { return !result.LineWins.empty(); }
  // Whether a win is shown before the bonus begins.
  virtual bool HasWin(const LineOutput& result) const { return HasLines(result); }
  // Whether scatters or a step with `When::WithBonus` have something to play after the lines.
  virtual bool HasBonus(const LineOutput& result) const;
  virtual void ShowLines(Call shown);  // `shown` is called when all winning lines have been shown

  void OnReelStop(int reel) override;
  void PlayBonus(Call over);  // `over` is called when scatters, features and free spins have been told
  LineSlotView* View() const { return dynamic_cast<LineSlotView*>(slotView.Get()); }

  Ref<play::BetView> hud = field("hud");
  LineOutputPtr output;

 private:
  void WatchScatters(int reel);  // sets `scattersInWindow` if the round has to wait for a scatter on this reel
  void CountLines();             // when the lines begin to shine: adds what they win without multipliers to WIN
  void CountMultiplied();        // when the multipliers have reached the lines: adds the rest

  bool scattersInWindow = false;  // whether the round waits for scatters before it shows what was won
};

}  // namespace slots
