#include "slots/cascade/CascadeReelsSpinner.h"

namespace slots {
namespace {
const Component::Known<CascadeReelsSpinner> known;
}

void CascadeReelsSpinner::SetupReels() {
  StartUpdates();
  std::vector<int> exceptions = config->startWindowExceptionSymbols;
  std::map<int, int> placed;
  for (int i = 0; i < ReelsCount(); ++i) {
    std::vector<int> column;
    while (static_cast<int>(column.size()) < config->RowsOn(i)) {
      const SlotIcon* icon = config->GetRandomIcon(exceptions);
      if (!icon) return;
      column.push_back(icon->Id);
      if (++placed[icon->Id] == maxSameSymbolsOnStartWindow) exceptions.push_back(icon->Id);
    }
    Column(i)->Fill(column);
  }
  SetDefaultFinalSymbols();
}

void CascadeReelsSpinner::SetFinalSymbols(const std::vector<int>& symbols) {
  ReelsSpinner::SetFinalSymbols(symbols);
  for (int i = 0; i < ReelsCount(); ++i) Column(i)->Feed();
}

}  // namespace slots
