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
  virtual Routine CoWin();
  virtual bool HasLines(const LineOutput& result) const { return !result.LineWins.empty(); }
  // Whether a win is shown before the bonus begins.
  virtual bool HasWin(const LineOutput& result) const { return HasLines(result); }
  virtual bool HasBonus(const LineOutput& result) const;
  virtual void ShowLines(Call shown);

  void OnReelStop(int reel) override;
  void PlayBonus(Call over);
  LineSlotView* View() const { return dynamic_cast<LineSlotView*>(slotView.Get()); }

  Ref<play::BetView> hud = field("hud");
  LineOutputPtr output;

 private:
  void WatchScatters(int reel);
  void CountLines();
  void CountMultiplied();

  bool scattersInWindow = false;
};

}  // namespace slots
