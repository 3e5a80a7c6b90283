/*
 * Turns the symbol type into an id and then a picture, once at creation; without a config the host
 * is hidden, too.
 */
#include "slots/rules/SlotRuleSymbol.h"

namespace slots {
namespace {
const Component::Known<SlotRuleSymbol> known;
}

void SlotRuleSymbol::OnCreate() {
  const SlotIcon* symbol = config ? config->GetIcon(config->GetSymbolIdByType(symbolType)) : nullptr;
  if (!symbol) return Host()->SetActive(false);
  if (icon) icon->SetPictureName(symbol->Icon);
}

}  // namespace slots
