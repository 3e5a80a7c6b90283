#pragma once
#include <string>

#include "play/rules/RulesWinTextField.h"

namespace slots {

class SlotView;

// The level at which a view plays, and where the pay table has a symbol's wins at it: "207" for symbol 7 at level 2.
int LevelOf(const SlotView* view);
int ColumnAtLevel(int column, int level);

// Wins of a slot whose pay table depends on what is bought: the input of the next play is the level of the table.
class RulesWinTextFieldMystery : public RulesWinTextField {
 public:
  void OnStart() override;

 protected:
  int Column(int configured) const override;

 private:
  Ref<SlotView> slotView;
};

class RulesWinFormattedTextFieldMystery : public RulesWinTextFieldMystery {
 protected:
  void ChangeValue(Decimal bet) override;
  std::string localizationKey = field("localizationKey");
};

}  // namespace slots
