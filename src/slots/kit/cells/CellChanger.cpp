#include "slots/kit/cells/CellChanger.h"

#include "engine/scene/Pause.h"
#include "slots/kit/cells/ReelBoard.h"

namespace slots {

void CellChanger::Batch::Next(bool isShown) {
  CellChange change = std::move(left.front());
  left.pop_front();
  auto [reel, row] = board->ReelAndRow(change.cell);
  if (!reel) return;
  reel->UpdateSymbolData(row, change.symbol, change.meta);
  if (isShown && show) show(*reel, row);
}

Routine CellChanger::Change(ReelBoard* board, std::vector<CellChange> changes, float between, Show show) {
  auto batch = std::make_shared<Batch>(board, std::deque(changes.begin(), changes.end()), std::move(show));
  batches.push_back(batch);
  while (!batch->left.empty()) {
    batch->Next(true);
    if (between > 0) co_await SecondsUnless([=] { return batch->isSkipping; }, between);
  }
  std::erase(batches, batch);
}

void CellChanger::Finish() {
  for (const auto& batch : std::exchange(batches, {})) {
    batch->isSkipping = true;
    while (!batch->left.empty()) batch->Next(false);
  }
}

}  // namespace slots
