#pragma once
#include <string_view>

#include "engine/Layers.h"

namespace slots {

class SlotView;

// "You have won" is for the player's own rounds. Returns the term that says the same of a round that he only watches,
// such as an opponent's or one that is shown once more, and the other way round.
std::string_view WinWord(const SlotView* view, std::string_view term);

}  // namespace slots
