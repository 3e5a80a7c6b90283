/*
 * Moves a win text to the pay table column of the current level, read anew at each call; without a
 * view or storage the level is 0.
 */
#include "slots/rules/RulesWinTextFieldMystery.h"

#include "engine/ui/Text.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/game/SlotDataStorage.h"
#include "slots/view/SlotView.h"

namespace slots {
namespace {
const Component::Known<RulesWinTextFieldMystery> plain;
}  // namespace

void RulesWinTextFieldMystery::OnStart() {
  if (auto* link = GetInParents<SlotViewLink>()) slotView = link->SlotView;
  if (!textField) textField = Get<Text>();
}

int LevelOf(const SlotView* view) {
  SlotDataStorage* storage = view ? view->DataStorage() : nullptr;
  return storage ? SlotDataStorage::ToIntOrDefault(storage->Input()) : 0;
}

// Columns from 1001 up count levels in thousands, from level 1: 1007 stays 1007 there and becomes
// 1007 + 2000 - 1000 = 2007 at level 2.
int ColumnAtLevel(int column, int level) { return column < 1001 ? column + level * 100 : column + level * 1000 - 1000; }

int RulesWinTextFieldMystery::Column(int configured) const { return ColumnAtLevel(configured, LevelOf(slotView)); }

}  // namespace slots
