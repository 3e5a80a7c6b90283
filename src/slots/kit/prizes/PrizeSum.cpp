#include "slots/kit/prizes/PrizeSum.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
namespace {
const Component::Known<PrizeSum> known;
}

void PrizeSum::Show(Decimal amount) {
  auto* text = NeedBelow<Text>();
  text->SetText(services::AmountText(amount));
  const bool hasGrown = amount > shown;
  shown = amount;
  if (hasGrown) {
    KillTweens(text->Host(), true);  // so that a new animation starts from the text's own size
    PunchScale(text->Host(), {0.3f, 0.3f}, 0.4f, 3);
  }
  if ((amount > 0 || showsZero) && !std::exchange(isOpen, true)) FadeAnew(Get<CanvasGroup>(), 1, 0.3f);
}

void PrizeSum::PayTo(Decimal paid) {
  if (paid < shown) return;
  shown = 0;
  if (std::exchange(isOpen, false)) FadeAnew(Get<CanvasGroup>(), 0, 0.3f);
}

void PrizeSum::Hide() {
  shown = 0;
  isOpen = false;
  auto* group = Need<CanvasGroup>();
  KillTweens(group);
  group->SetAlpha(0);
}

}  // namespace slots
