#pragma once
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// Plays the steps of a game (`SpinFeature`) in a round, each once. A step that fails or never ends doesn't stop the
// round.
class RoundSteps : public Component {
 public:
  void Open(LineSlotView* view);  // finds the steps below the view
  void Close();
  void Begin();  // call it when a round begins
  void End();    // stops all steps that still run

  // Calls this function of every step. An exception in one of them doesn't keep the others from being called.
  template <class... Parameters, class... Values>
  void Tell(void (SpinFeature::*moment)(Parameters...), const Values&... values) {
    for (size_t i = 0; i < entries.size(); ++i)
      if (Ref<SpinFeature> step = entries[i].step) Guarded("a step's moment", [&] { ((*step).*moment)(values...); });
  }
  bool TakeForcedStop();  // returns whether a step stops the reels in its own way
  Routine CoPlay(When when, LineOutputPtr result);
  // The steps with `When::WithLines`. They all play at the same time.
  void BeginWithLines(LineOutputPtr result);
  Routine CoEndWithLines();
  void StopWithLines();
  bool AreDue(When when, const LineOutput& result) const;  // whether a step of this moment has something to play
  std::vector<WinTracker::Part> PartsOf(const LineOutput& result, When when) const;  // what the steps of a moment win
  std::vector<LineWin> AtRest(const LineOutput& result) const;  // wins that are shown while the game is idle
  bool StayLit() const;                                         // whether a step wants winning symbols to stay lit
  void Skip();  // call it for each tap: it shortens the pauses of the step that plays, if that has `tapSkips`

 private:
  struct Entry {
    Ref<SpinFeature> step;
    bool hasPlayed = false;
  };
  Routine CoSkip();

  Ref<LineSlotView> view;
  std::vector<Entry> entries;
  std::vector<std::pair<Ref<SpinFeature>, Routine>> withLines;  // the steps that play while lines are shown
  Ref<SpinFeature> playing;
  Routine run, skip;
};

}  // namespace slots
