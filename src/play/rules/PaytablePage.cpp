#include "play/rules/PaytablePage.h"

namespace play {

void PaytablePage::InitPaytable() {
  if (!cellsContainer) return;
  for (const Template& cell : cellsContainer->cells) payCells.push_back(cell.Build(parentTransform));
}

}  // namespace play
