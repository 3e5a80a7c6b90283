#pragma once
#include "slots/game/SlotRound.h"
#include "slots/kit/round/LineSlotView.h"

namespace play {
class BetView;
}

namespace slots {

// A round of a plain line slot: `CoPlay` and `CoWin` say it in order. What the answer means the view finds out
// (`LineSlotView::ReadResult`).
class LineRound : public SlotRound {
 public:
  LineRound();
  ~LineRound() override;
  Routine CoPlay() override;

 protected:
  // What differs from game to game.
  virtual Routine CoBeforeStop();  // between the last reel and the win: features that change the window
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
