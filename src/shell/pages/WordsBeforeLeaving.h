#pragma once
#include <string>

#include "core/pages/Underway.h"

namespace shell {

// What the player reads of the things that he has under way before he leaves for there. For a popup that asks by
// itself: all other ways ask with these words (IPageNavigator.h). Empty: he has nothing under way.
std::string WordsBeforeLeaving(const core::Destination& where);

// Call it when something has ended of its own. If he is being asked whether he leaves it, he reads `text` from now on.
void TellEndBeforeLeaving(const std::string& text);

}  // namespace shell
