#pragma once
#include "slots/kit/prizes/PrizeSymbol.h"

namespace slots {

// A symbol that disappears after it has won. Its text is its multiplier.
class CascadeSymbol : public PrizeSymbol {
 public:
  using PrizeSymbol::UpdateData;
  void UpdateData(const SlotIconWithMeta* data) override;
  void Dissolve(float seconds = 0);  // it burns away, until it gets other data; 0: in its usual time
  void Appear(float seconds = 0);

 private:
  void Burn(float from, float to, float seconds);
  Tween burning;
  float dissolveDuration = field("dissolveDuration", 0.3f);
};

}  // namespace slots
