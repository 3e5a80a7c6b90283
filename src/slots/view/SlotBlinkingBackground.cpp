#include "slots/view/SlotBlinkingBackground.h"

namespace slots {
namespace {
const Component::Known<SlotBlinkingBackground> known;
}

void SlotBlinkingBackground::Activate(const Param&) {
  isActive = true;
  if (!anticipationBlinkAnim) return;
  anticipationBlinkAnim->Stop(restId);
  anticipationBlinkAnim->Play(blinkId);
}

void SlotBlinkingBackground::Deactivate() {
  isActive = false;
  if (!anticipationBlinkAnim) return;
  if (!anticipationBlinkAnim->Has(restId)) return anticipationBlinkAnim->Complete(blinkId);
  anticipationBlinkAnim->Stop(blinkId);
  anticipationBlinkAnim->Play(restId);
}

}  // namespace slots
