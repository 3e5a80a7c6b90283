#include "slots/view/SlotBackgroundController.h"

namespace slots {
namespace {
const Component::Known<SlotBackgroundController> known("SlotBackgroundController");
}

void SlotBackgroundController::ChangeBackground(bool isFreespinMode, bool animated) {
  if (animated) return;
  if (regularBackground) regularBackground->SetAlpha(isFreespinMode ? 0 : 1);
  if (fsBackground) fsBackground->SetAlpha(isFreespinMode ? 1 : 0);
  Changed.Raise(isFreespinMode);
}

}  // namespace slots
