#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "slots/config/SlotGameConfig.h"
#include "slots/kit/round/LineOutput.h"
#include "slots/kit/round/SlotSounds.h"
#include "slots/popups/SlotGamePopup.h"

namespace slots {

class LineSlotView;

// Presents free spins that a spin has won: scatters move, and a popup says how many. Steps of the round play between
// the two; a step that wins the spins there may have them told at once. Each start ends exactly once.
class FreeSpinAward : public Component {
 public:
  void Init();                                           // for a new spin
  virtual void DestroyGame();                            // ends whatever runs, without a word
  void StartGame(LineOutputPtr output, bool isStarted);  // `isStarted`: a series runs already
  void ShowScattersAnim();
  void ShowScattersPopup();
  void ShowAdditionalFreeSpinPopup();
  Routine CoTell();  // how many there are, or how many more: once

  // Money that the award itself brings, besides that of scatters and steps.
  virtual Decimal WinAmount(const LineOutput&) const { return 0; }

  Event<int> BonusGameFinished;                   // free spins left
  Event<> ScatterPopupShown;                      // it is about to open
  Event<int> AdditionalFsAdded;                   // free spins left
  Event<int, int> ScattersFirstAnimationStarted;  // reel and row of each

 protected:
  // Its steps. A game adds what comes between them: a wheel, a choice, another win.
  virtual Routine CoScatters();
  virtual Routine CoFirstAward();       // begins a series
  virtual Routine CoAdditionalAward();  // within one
  LineSlotView& View() const;
  virtual int WonSpins(const LineOutput& result) const { return result.Special ? result.Special->FsWin : 0; }

  Asset<GameSounds> game = field("game");
  Asset<SlotGameConfig> config = field("config");
  Ref<SlotGamePopup> scatterPopup = field("scatterPopup");
  Ref<Text> title = field("title"), told = field("told");  // in it: what kind of free spins they are
  Ref<SlotGamePopup> additionalFs = field("additionalFs");
  float additionalFsTime = field("additionalFsTime", 2.0f);
  bool tellsWon = field("tellsWon", false);  // at the start: how many were won, else how many there are
  // Against the other features of the spin: those that begin a series are told after them, more of them before.
  bool tellsFirst = field("tellsFirst", false), tellsMoreLast = field("tellsMoreLast", false);
  std::optional<float> countingTime = maybe("countingTime");  // no scatters move: the popup comes so long after the win
  LineOutputPtr output;
  int fsWin = 0;

 private:
  Routine CoAward();
  Routine CoTellInTurn();
  void Finish();

  bool isRunning = false, isWithin = false, isTold = false;  // `isWithin` a series
};

}  // namespace slots
