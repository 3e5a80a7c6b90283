#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "slots/reels/ClassicReelsSpinner.h"

namespace slots {

// A board of one reel for each cell of a slot's window: some turn, the others are held. The spinner of a ReelGrid that
// is "single".
class RespinReels : public ClassicReelsSpinner {
 public:
  void OnCreate() override;
  ReelBase* ReelAt(int cell) const override { return ShownReel(cell); }

  // What stands there, row by row; `prizes` beside it.
  void Show(const std::vector<int>& window, const std::vector<std::string>& prizes);
  void ShowCell(int cell, int symbol, const std::string& prize) { ReelAt(cell)->UpdateSymbolData(0, symbol, prize); }
  int SymbolOf(int cell) const;

  void Dim(const std::vector<int>& but);  // darkens what hasn't won
  void Brighten();

  void Turn(std::vector<int> cells);
  void Land(std::vector<int> window, const std::vector<std::string>& prizes);  // -1: anything that is no prize
  void Clear();                                                                // the board closes, and is seldom needed
  void SetStrip(std::vector<int> strip, std::vector<int> fillers);  // `fillers` may stand where no prize landed

 protected:
  float StartTime(int reel) const override { return startReelDelay * static_cast<float>(std::max(0, TurnOf(reel))); }
  void PlanStops() override;
  bool IsHeld(int reel) const override { return TurnOf(reel) < 0; }

 private:
  int TurnOf(int reel) const;  // its place among those that turn
  // A giant shows in one of its cells.
  bool IsShown(int cell) const { return !Giant() || !IsJoined(cell) || cell == Lead(); }

  float mostStopTime = field("mostStopTime", 1.2f);  // from the first stop to the last, however many turn
  std::vector<int> turning;
  std::vector<int> fillers;
  std::vector<Ref<CanvasGroup>> dimmed;
};

}  // namespace slots
