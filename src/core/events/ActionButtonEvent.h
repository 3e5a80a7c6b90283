#pragma once
#include "engine/base/Enum.h"

namespace core {

NAMED_ENUM(TutorialEventActionButtonType, None = 0, ContinueDemo = 1, PurchaseERIP = 2, ChangeBet = 3)

// A button that tutorials wait for was tapped.
struct ActionButtonEvent {
  TutorialEventActionButtonType ClickLocation = TutorialEventActionButtonType::None;
};

}  // namespace core
