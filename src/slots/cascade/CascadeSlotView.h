#pragma once
#include <functional>
#include <string>
#include <vector>

#include "slots/cascade/CascadeOutput.h"
#include "slots/cascade/CascadeReelsSpinner.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

class CascadeBoardRunner;

// All columns stop at the same time. Symbols that land are animated by the runner, not by the view.
class CascadeRules : public LineRules {
 public:
  int Next(const LineOutput&, int) const override { return -1; }
  std::vector<float> Stops(const LineOutput&, std::vector<float>) const override;
  bool HasLandAnimation(int, int, bool) const override { return false; }
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override {
    return output.WindowMisc;
  }
};

// The view of a slot with cascades. `CascadeBoardRunner` plays a spin; free spins, music and popups work as in every
// slot.
class CascadeSlotView : public LineSlotView {
 public:
  CascadeSlotView();
  ~CascadeSlotView() override;
  void OnStart() override;
  using LineSlotView::SetFinalSymbols;
  void SetFinalSymbols(const Param& output, std::function<void(int)> reelStopCallback) override;
  void ReelStopping(int) override {}

  CascadeReelsSpinner& Columns() const { return dynamic_cast<CascadeReelsSpinner&>(*reelsSpinner); }
  CascadeBoardRunner& Runner() const;
  virtual Routine CoShowWins(CascadeStep step);  // animates the winning symbols of this step
  void CountSpin(Decimal won);  // counts up on the board and in WIN, unless a big-win popup is going to do that

 protected:
  void EndFreeSpins() override;
  virtual void OnTotalRead() {}  // called when the popup with the total of free spins has closed
  std::shared_ptr<LineOutput> NewRecord() const override { return std::make_shared<CascadeOutput>(); }
  Decimal LinesWin(const LineOutput& result) const override { return Of<CascadeOutput>(result).SpinWin; }

 private:
  Routine CoReadTotal();

  Ref<CascadeBoardRunner> runner;
  const bool totalHasMusic = field("totalHasMusic", false);  // whether their music goes on behind that popup
  Routine reading;
};

}  // namespace slots
