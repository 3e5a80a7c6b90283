#pragma once
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// Leads a round through the steps of its game. Each is played once, and ends once: by itself, because it fails, or
// because the game closes.
class RoundSteps : public Component {
 public:
  void Open(LineSlotView* view);  // finds the steps below the view
  void Close();
  void Begin();  // a round begins
  void End();    // stops whatever still runs

  // Calls all of them, in their order, also after one has thrown an exception.
  template <class... Parameters, class... Values>
  void Tell(void (SpinFeature::*moment)(Parameters...), const Values&... values) {
    for (size_t i = 0; i < entries.size(); ++i)
      if (Ref<SpinFeature> step = entries[i].step) Guarded("a step's moment", [&] { ((*step).*moment)(values...); });
  }
  bool TakeForcedStop();  // whether one of them stops the reels in its own way
  Routine CoPlay(When when, LineOutputPtr result);
  // Those beside the lines: all at once.
  void BeginWithLines(LineOutputPtr result);
  Routine CoEndWithLines();
  void StopWithLines();
  bool AreDue(When when, const LineOutput& result) const;
  std::vector<WinTracker::Part> PartsOf(const LineOutput& result, When when) const;
  std::vector<LineWin> AtRest(const LineOutput& result) const;  // the lines, and what else lies on the reels
  bool StayLit() const;                                         // whether a step wants what has won to stay lit
  void Skip();

 private:
  struct Entry {
    Ref<SpinFeature> step;
    bool hasPlayed = false;
  };
  Routine CoSkip();

  Ref<LineSlotView> view;
  std::vector<Entry> entries;
  std::vector<std::pair<Ref<SpinFeature>, Routine>> withLines;  // the steps that play beside the lines now
  Ref<SpinFeature> playing;
  Routine run, skip;
};

}  // namespace slots
