#pragma once
#include "engine/base/Enum.h"

namespace core {

// Button pictures that follow the theme.
NAMED_ENUM(ThemeElementSpriteState, ButtonASpriteState = 0, ButtonHudAutoPlay = 1, ButtonHudOptions = 2,
           ButtonHudRules = 3, ButtonCommonRules = 4, IncreaseBetButton = 5, DecreaseBetButton = 6,
           ButtonPayOutBack = 7, vButtonHudAutoPlay = 8, vButtonHudOptions = 9, vButtonHudRules = 10,
           vPopUpSwitcherButtonH = 11, vPopUpSwitcherButtonV = 12, PayInPageBankInput = 20)

}  // namespace core
