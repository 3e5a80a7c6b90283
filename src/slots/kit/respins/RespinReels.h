#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "slots/reels/ClassicReelsSpinner.h"

namespace slots {

// A board that has a reel of its own for each cell. In each respin some cells spin, and the others are held. It belongs
// to a ReelGrid with "single".
class RespinReels : public ClassicReelsSpinner {
 public:
  void OnCreate() override;
  ReelBase* ReelAt(int cell) const override { return ShownReel(cell); }

  // Shows these symbols and prizes, row by row.
  void Show(const std::vector<int>& window, const std::vector<std::string>& prizes);
  void ShowCell(int cell, int symbol, const std::string& prize) { ReelAt(cell)->UpdateSymbolData(0, symbol, prize); }
  int SymbolOf(int cell) const;

  void Dim(const std::vector<int>& but);  // darkens all cells but these
  void Brighten();

  void Turn(std::vector<int> cells);  // lets these cells spin, until `Land` is called
  void Land(std::vector<int> window, const std::vector<std::string>& prizes);  // -1: any symbol that is no prize
  void Clear();  // frees memory; call it when the board closes, as it is seldom needed
  void SetStrip(std::vector<int> strip, std::vector<int> fillers);  // `fillers` may stand where no prize landed

 protected:
  float StartTime(int reel) const override { return startReelDelay * static_cast<float>(std::max(0, TurnOf(reel))); }
  void PlanStops() override;
  bool IsHeld(int reel) const override { return TurnOf(reel) < 0; }

 private:
  int TurnOf(int reel) const;  // its place among the cells that spin, or -1 if it is held
  // A giant symbol is drawn by only one of its cells.
  bool IsShown(int cell) const { return !Giant() || !IsJoined(cell) || cell == Lead(); }

  float mostStopTime = field("mostStopTime", 1.2f);  // the longest time from the first stop to the last
  std::vector<int> turning;
  std::vector<int> fillers;
  std::vector<Ref<CanvasGroup>> dimmed;
};

}  // namespace slots
