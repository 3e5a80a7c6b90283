#include "slots/kit/round/LitCells.h"

#include "engine/base/Lists.h"

namespace slots {

std::vector<int> LitCells(const LineOutput& output, const SlotGameConfig& config, const LineWin& win,
                          const std::vector<const std::vector<int>*>& windows, std::vector<int> cells) {
  if (win.WinningSymbol < 0) return cells;
  if (output.SpecialSymbol() > 0 && win.WinningSymbol == output.SpecialSymbol()) return cells;  // it covers whole reels
  std::vector<int> fitting = config.wildSymbolsIds;
  AddRangeUnique(fitting, config.GetSymbolsIdByType(SlotSymbolType::Wild));
  AddUnique(fitting, win.WinningSymbol);
  for (const auto& group : config.identicalSymbolsGroups)
    if (Contains(group, win.WinningSymbol)) AddRangeUnique(fitting, group);
  auto fits = [&](const std::vector<int>& window, int cell) {
    int symbol = static_cast<size_t>(cell) < window.size() ? window[cell] : -1;
    return Contains(fitting, symbol == config.inner.symbol ? output.InnerOn(cell % config.reelsAmount) : symbol);
  };
  for (const std::vector<int>* window : windows)
    if (std::ranges::all_of(cells, [&](int cell) { return fits(*window, cell); })) return cells;
  std::vector<int> lit;
  const std::vector<int>& last = *windows.front();
  int cellCount = static_cast<int>(last.size());
  for (int cell : cells) {
    int nearest = -1;
    for (int other = cell % config.reelsAmount; other < cellCount; other += config.reelsAmount)
      if (fits(last, other) && (nearest < 0 || std::abs(other - cell) < std::abs(nearest - cell))) nearest = other;
    if (nearest < 0) return cells;
    lit.push_back(nearest);
  }
  return lit;
}

}  // namespace slots
