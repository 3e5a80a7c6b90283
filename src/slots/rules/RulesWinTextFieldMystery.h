#pragma once
#include "play/rules/RulesWinTextField.h"

namespace slots {

class SlotView;

// The level at which a slot is played. The pay table has the wins of a symbol for each level: "207" is symbol 7 at
// level 2.
int LevelOf(const SlotView* view);
int ColumnAtLevel(int column, int level);

// Shows wins of a symbol in slots whose pay table depends on the level. The input of the next play is the level.
class RulesWinTextFieldMystery : public RulesWinTextField {
 public:
  void OnStart() override;

 protected:
  int Column(int configured) const override;

 private:
  Ref<SlotView> slotView;
};

}  // namespace slots
