#pragma once
#include <vector>

#include "engine/scene/Object.h"

namespace slots {

// One edge of one cell, clockwise. `I` is its row, `J` its reel.
struct SymbolVector {
  enum Corner { BottomLeft = 0, TopLeft = 1, TopRight = 2, BottomRight = 3 };
  Corner StartCorner, EndCorner;
  int I, J;
};

// Finds the outlines around groups of cells in a window. The path points are the corners of all cells, row by row from
// the upper left one. Cells that only touch at a corner are groups of their own; a hole has an outline too.
class SymbolsGroupEffectModel {
 public:
  SymbolsGroupEffectModel(std::vector<Ref<Object>> pathPoints, int reelsAmount, int symbolsPerReel)
      : pathPoints(std::move(pathPoints)), reelsAmount(reelsAmount), symbolsPerReel(symbolsPerReel) {}

  std::vector<std::vector<int>> GetOutlines(const std::vector<int>& groupSymbols) const;      // numbers of path points
  std::vector<std::vector<Vec2>> GetEffectPaths(const std::vector<int>& groupSymbols) const;  // places on the screen
  int GetPointIndex(SymbolVector::Corner corner, int i, int j) const;

 private:
  std::vector<SymbolVector> Vectorize(const std::vector<int>& groupSymbols) const;
  std::vector<Ref<Object>> pathPoints;
  int reelsAmount, symbolsPerReel;
};

}  // namespace slots
