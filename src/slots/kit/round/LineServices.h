#pragma once
#include "slots/game/SlotMiniGameService.h"
#include "slots/game/SlotWinService.h"
#include "slots/game/SpinReelsService.h"
#include "slots/kit/round/LineSlotView.h"

namespace play {
class BetView;
}

// The three services of a plain line slot. They read nothing themselves: the view has read the result once.
namespace slots {

// Lands the result on the reels, lets them be waited for, and ends the spin.
class LineSpinService : public SpinReelsService {
 public:
  LineSpinService();
  ~LineSpinService() override;
  void OnPlayWithDataCommand(SlotStateMachineState state) override;
  void OnStopSpinningCommand(SlotStateMachineState state) override;
  void OnStopImmediate(SlotStateMachineState state) override;
  void OnReelStop(int reel) override;

 protected:
  // After this reel has stopped another one is waited for, or no longer; nothing: it stays as it is. Only for games whose
  // reels stop in an order of their own.
  virtual std::optional<bool> Anticipates(int reel) const { return View()->Awaits(*output, reel + 1); }
  virtual Routine CoBeforeStop();  // between the last reel and the win: features that change the window
  LineSlotView* View() const { return dynamic_cast<LineSlotView*>(slotView.Get()); }

  Ref<play::BetView> hud = field("hud");
  LineOutputPtr output;
  bool scattersInWindow = false;

 private:
  void WatchScatters(int reel);
  void EndUnlessTurning();
  Routine CoStop();
  bool isEnding = false;  // all reels stand
};

// Lines, then the big win, then what was won besides; and lines one by one until the next spin.
class LineWinService : public SlotWinService {
 public:
  void OnFullStopCommand(SlotStateMachineState state) override;
  void OnShowWinLines(SlotStateMachineState state) override;
  void OnShowResultCommand(SlotStateMachineState state) override;
  void OnShowWinAnimation(bool hasBonusGame) override;
  void OnResetCommand(SlotStateMachineState state) override;

 protected:
  virtual TransitionCommand AfterStop(const LineOutput& result) const;
  virtual bool HasBonus(const LineOutput& result) const;
  virtual double StoredWin(
      const LineOutput& result) const;  // while the bonus is still to come; steps say what they bring
  void ShowWinLines(SlotWinLineAnimationType type, std::function<void()> callback);
  LineSlotView* View() const { return dynamic_cast<LineSlotView*>(slotView.Get()); }

  LineOutputPtr output;

 private:
  Routine CoBegin();
  Routine CoAfterLines(TransitionCommand next);
  Routine CoAfterWin(bool hasBonus);
  double WinByNow() const;  // without what is still to come
  void CountWithLines();
};

class LineMiniGameService : public SlotMiniGameService {
 public:
  void OnPlayBonusGame(SlotStateMachineState state) override;
  void OnBonusGameFinished(SlotStateMachineState state) override;
  void OnShowWinLinesAfterBonusGame(SlotStateMachineState state) override;
  void OnShowResultAfterBonusGame(SlotStateMachineState state) override;

 protected:
  virtual TransitionCommand AfterBonus(const LineOutput&) const { return TransitionCommand::Reset; }
  virtual double WinAfterBonus(const LineOutput& result) const { return result.CumulWin; }  // less what shows only then
  LineSlotView* View() const { return dynamic_cast<LineSlotView*>(slotView.Get()); }
  LineOutputPtr output;
};

}  // namespace slots
