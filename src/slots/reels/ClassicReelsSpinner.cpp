#include "slots/reels/ClassicReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<ClassicReelsSpinner> known;
}

std::vector<Reel*> ClassicReelsSpinner::Reels() const {
  std::vector<Reel*> all;
  for (const auto& reel : reels) all.push_back(dynamic_cast<Reel*>(reel.Get()));
  return all;
}

void ClassicReelsSpinner::SetupReels() {
  StartUpdates();
  CoFillReels();
  SetDefaultFinalSymbols();
}

Routine ClassicReelsSpinner::CoFillReels() {
  while (State() != ReelState::Stop) co_await NextFrame();
  std::vector<std::vector<Reel*>> columns;
  if (singleSymbolReels)
    for (const auto& group : reelsVerticalGroups) columns.emplace_back(group.Group.begin(), group.Group.end());
  else
    for (Reel* reel : Reels()) columns.push_back({reel});
  FillColumns(columns);
  for (Reel* reel : Reels()) reel->ResetPositions();
}

// The first two reels share no symbol, nor do the last two. Otherwise the window before the first spin could show a
// win.
void ClassicReelsSpinner::FillColumns(const std::vector<std::vector<Reel*>>& columns) {
  auto fill = [&](size_t column, const std::optional<std::vector<int>>& exceptions) {
    std::vector<int> shown;
    for (Reel* reel : columns[column]) {
      reel->RandomlySetupReel(exceptions);
      shown.insert(shown.end(), reel->RandomlyEngagedSymbols().begin(), reel->RandomlyEngagedSymbols().end());
    }
    return shown;
  };
  if (columns.empty()) return;
  size_t last = columns.size() - 1;
  std::vector<int> first = fill(0, config->wildSymbolsIds);
  if (!last) return;
  std::optional<std::vector<int>> none;
  std::vector<int> end = fill(last, singleSymbolReels ? std::optional(config->wildSymbolsIds) : none);
  for (size_t i = 1; i < last; ++i) fill(i, i == 1 ? std::optional(first) : i == last - 1 ? std::optional(end) : none);
}

void ClassicReelsSpinner::ResetReel(ReelBase& reel) { dynamic_cast<Reel&>(reel).ResetReel(); }

}  // namespace slots
