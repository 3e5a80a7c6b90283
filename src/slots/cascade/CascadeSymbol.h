#pragma once
#include "slots/kit/prizes/PrizeSymbol.h"

namespace slots {

// A symbol that can vanish. The text beside it is its multiplier.
class CascadeSymbol : public PrizeSymbol {
 public:
  using PrizeSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;
  void Dissolve(float seconds = 0);  // it burns away, until it becomes another one; 0: as fast as it says
  void Appear(float seconds = 0);

 private:
  void Burn(float from, float to, float seconds);
  Tween burning;
  float dissolveDuration = field("dissolveDuration", 0.3f);
};

}  // namespace slots
