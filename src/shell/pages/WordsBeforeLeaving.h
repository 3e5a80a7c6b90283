#pragma once
#include <string>

#include "core/pages/Underway.h"

namespace shell {

// What the player reads of the things that he has under way before he leaves for there. For a popup that asks by
// itself: all other ways ask with these words (IPageNavigator.h). Empty: he has nothing under way.
std::string WordsBeforeLeaving(const core::Destination& where);

}  // namespace shell
