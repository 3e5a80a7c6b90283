#include "slots/rules/RulesWinTextFieldMystery.h"

#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/Text.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<RulesWinTextFieldMystery> plain;
const Component::Known<RulesWinFormattedTextFieldMystery> formatted;
}  // namespace

void RulesWinTextFieldMystery::OnStart() {
  if (auto* link = GetInParents<SlotViewLink>()) slotView = link->SlotView;
  if (!textField) textField = Get<Text>();
}

// Two series of columns: up to 1000 a hundred a level, above it a thousand.
int RulesWinTextFieldMystery::Column(int configured) const {
  SlotDataStorage* storage = slotView ? slotView->DataStorage() : nullptr;
  int level = storage ? SlotDataStorage::ToIntOrDefault(storage->Input()) : 0;
  return configured < 1001 ? configured + level * 100 : configured + level * 1000 - 1000;
}

void RulesWinFormattedTextFieldMystery::ChangeValue(Decimal) { Show(Format(Term(localizationKey), AmountText(Win()))); }

}  // namespace slots
