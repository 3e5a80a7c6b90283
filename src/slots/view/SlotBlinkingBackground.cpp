#include "slots/view/SlotBlinkingBackground.h"

namespace slots {
namespace {
const Component::Known<SlotBlinkingBackground> known("SlotBlinkingBackground");
}

void SlotBlinkingBackground::Activate(const Param&) {
  isActive = true;
  if (anticipationBlinkAnim) anticipationBlinkAnim->Play(blinkId);
}

void SlotBlinkingBackground::Deactivate() {
  isActive = false;
  if (anticipationBlinkAnim) anticipationBlinkAnim->Complete(blinkId);
}

}  // namespace slots
