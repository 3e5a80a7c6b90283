/*
 * Shows one effect for each outline that the model finds around the active cells, after fading out
 * those left from an earlier call.
 */
#include "slots/symbols/SymbolsGroupEffectController.h"

#include "slots/symbols/SymbolsGroupEffectModel.h"

namespace slots {
namespace {
const Component::Known<SymbolsGroupEffectController> known;
}

void SymbolsGroupEffectController::Activate(const std::vector<int>& activeSymbols) {
  Deactivate();
  isActive = true;
  for (const auto& outline :
       SymbolsGroupEffectModel(pathPoints, reelsAmount, symbolsPerReel).GetEffectPaths(activeSymbols))
    if (auto* shown = effect.Build<SymbolsGroupEffect>(Host())) {
      shown->Activate(outline);
      effects.push_back(shown);
    }
}

void SymbolsGroupEffectController::Deactivate() {
  // The list is emptied before the loop, so a second call doesn't fade the same effects again.
  for (SymbolsGroupEffect* shown : std::exchange(effects, {}))
    if (shown) shown->Deactivate();
  isActive = false;
}

}  // namespace slots
