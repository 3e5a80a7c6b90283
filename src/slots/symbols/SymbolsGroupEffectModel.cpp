/*
 * Turns a set of cell positions into closed paths. Vectorize keeps the cell sides without a set
 * neighbour, GetOutlines chains them by matching the end point of one to the start point of the
 * next, and GetEffectPaths looks up where those points are. The sides link up only because each
 * cell is gone round in the same direction.
 */
#include "slots/symbols/SymbolsGroupEffectModel.h"

#include "engine/base/Lists.h"

namespace slots {

using enum SymbolVector::Corner;

int SymbolsGroupEffectModel::GetPointIndex(SymbolVector::Corner corner, int i, int j) const {
  int right = corner == TopRight || corner == BottomRight, below = corner == BottomLeft || corner == BottomRight;
  // With 5 reels a row has 6 points, so the bottom right corner of row 0, reel 0 is 0 + 1 + (0 +
  // 1) * 6 = 7.
  return j + right + (i + below) * (reelsAmount + 1);
}

std::vector<SymbolVector> SymbolsGroupEffectModel::Vectorize(const std::vector<int>& group) const {
  auto isSet = [&](int i, int j) {
    // Without the upper bound on j, reel 5 of row 0 would read as position 5, which is row 1, reel
    // 0.
    return i >= 0 && j >= 0 && i < symbolsPerReel && j < reelsAmount && Contains(group, i * reelsAmount + j);
  };
  std::vector<SymbolVector> edges;
  for (int i = 0; i < symbolsPerReel; ++i)
    for (int j = 0; j < reelsAmount; ++j) {
      if (!isSet(i, j)) continue;
      if (!isSet(i, j - 1)) edges.push_back({BottomLeft, TopLeft, i, j});
      if (!isSet(i - 1, j)) edges.push_back({TopLeft, TopRight, i, j});
      if (!isSet(i, j + 1)) edges.push_back({TopRight, BottomRight, i, j});
      if (!isSet(i + 1, j)) edges.push_back({BottomRight, BottomLeft, i, j});
    }
  return edges;
}

std::vector<std::vector<int>> SymbolsGroupEffectModel::GetOutlines(const std::vector<int>& groupSymbols) const {
  std::vector<SymbolVector> left = Vectorize(groupSymbols);
  std::vector<std::vector<int>> outlines;
  while (!left.empty()) {
    SymbolVector edge = left.front();
    std::vector<int> outline{GetPointIndex(edge.StartCorner, edge.I, edge.J)};
    for (auto next = left.begin(); next != left.end();) {
      edge = *next;
      // Erasing invalidates the iterator, hence the copy above. Each edge is used once, so both
      // loops end.
      left.erase(next);
      int end = GetPointIndex(edge.EndCorner, edge.I, edge.J);
      outline.push_back(end);
      // If two edges follow, the one of the same cell is taken. So groups that only touch at a corner have separate
      // outlines.
      auto follows = [&](const SymbolVector& one) { return GetPointIndex(one.StartCorner, one.I, one.J) == end; };
      next = std::find_if(left.begin(), left.end(),
                          [&](const auto& one) { return one.I == edge.I && one.J == edge.J && follows(one); });
      if (next == left.end() && end != outline.front()) next = std::find_if(left.begin(), left.end(), follows);
    }
    // The first point is repeated at the end: cell 0 alone, with 5 reels, gives 6, 0, 1, 7, 6.
    outlines.push_back(std::move(outline));
  }
  return outlines;
}

std::vector<std::vector<Vec2>> SymbolsGroupEffectModel::GetEffectPaths(const std::vector<int>& groupSymbols) const {
  std::vector<std::vector<Vec2>> paths;
  for (const auto& outline : GetOutlines(groupSymbols)) {
    auto& path = paths.emplace_back();
    for (int point : outline) path.push_back(pathPoints.at(static_cast<size_t>(point))->WorldPosition());
  }
  return paths;
}

}  // namespace slots
