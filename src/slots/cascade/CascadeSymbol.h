#pragma once
#include "slots/kit/prizes/PrizeSymbol.h"

namespace slots {

// A symbol that can vanish. The text beside it is its multiplier.
class CascadeSymbol : public PrizeSymbol {
 public:
  using PrizeSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;
  void Dissolve();  // it burns away, until it becomes another one
  void Appear();

 private:
  void Burn(float from, float to);
  Tween burning;
  float dissolveDuration = field("dissolveDuration", 0.3f);
};

}  // namespace slots
