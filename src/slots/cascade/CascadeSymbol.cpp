#include "slots/cascade/CascadeSymbol.h"

#include "engine/motion/Tween.h"

namespace slots {
namespace {
const Component::Known<CascadeSymbol> known;
}

void CascadeSymbol::UpdateData(const SlotIconWithMeta* data) {
  PrizeSymbol::UpdateData(data);
  if (!burning.State()) return;
  burning.Kill();
  burning = {};
  Icon()->SetEffect({});
}

void CascadeSymbol::Dissolve(float seconds) {
  StopAnimation();
  Burn(0, 1, seconds);
}

void CascadeSymbol::Appear(float seconds) { Burn(1, 0, seconds); }

void CascadeSymbol::Burn(float from, float to, float seconds) {
  burning.Kill();
  burning = TweenValue(this, from, to, seconds > 0 ? seconds : dissolveDuration,
                       [this](float gone) { Icon()->SetEffect(Effect::Dissolve(gone, Color::Parse("#FFE38A"))); });
}

}  // namespace slots
