#pragma once
#include <functional>
#include <string>
#include <vector>

#include "slots/cascade/CascadeOutput.h"
#include "slots/cascade/CascadeReelsSpinner.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {

class CascadeBoardRunner;

// All columns fall in together, and what has landed is greeted by the runner, whenever that happens.
class CascadeRules : public LineRules {
 public:
  int Next(const LineOutput&, int) const override { return -1; }
  std::vector<float> Stops(const LineOutput&, std::vector<float>) const override;
  bool HasLandAnimation(int, int, bool) const override { return false; }
  std::vector<std::string> Texts(const LineOutput& output, std::vector<std::string>) const override {
    return output.WindowMisc;
  }
};

// The view of a slot whose symbols fall. What a spin shows is played by its `CascadeBoardRunner`; free spins, music and
// popups are those of every slot.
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
  virtual Routine CoShowWins(CascadeStep step);  // what has won moves in its place
  void CountSpin(Decimal won);  // the board counts up to it, and WIN too, unless a big-win popup will count both

 protected:
  void EndFreeSpins() override;
  virtual void OnTotalRead() {}  // that of free spins is closed
  std::shared_ptr<LineOutput> NewRecord() const override { return std::make_shared<CascadeOutput>(); }
  Decimal LinesWin(const LineOutput& result) const override { return Of<CascadeOutput>(result).SpinWin; }

 private:
  Routine CoReadTotal();

  Ref<CascadeBoardRunner> runner;
  const bool totalHasMusic = field("totalHasMusic", false);  // that of free spins goes on behind their total
  Routine reading;
};

}  // namespace slots
