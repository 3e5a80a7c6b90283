#include "slots/cascade/CascadeSymbol.h"

#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<CascadeSymbol> known("CascadeSymbol");
}

void CascadeSymbol::UpdateData(const SlotIconWithMeta* data) {
  PrizeSymbol::UpdateData(data);
  if (!burning.State()) return;
  burning.Kill();
  burning = {};
  Icon()->SetEffect({});
}

void CascadeSymbol::Dissolve() {
  StopAnimation();
  Burn(0, 1);
}

void CascadeSymbol::Appear() { Burn(1, 0); }

void CascadeSymbol::Burn(float from, float to) {
  burning.Kill();
  burning = TweenValue(this, from, to, dissolveDuration,
                       [this](float gone) { Icon()->SetEffect(Effect::Dissolve(gone, Color::Parse("#FFE38A"))); });
}

}  // namespace slots
