#pragma once
#include <string>

#include "features/sparks/SparksData.h"

namespace features::sparks {

// The player reads once what a raffle has brought him: when it comes, or on the page of sparks if he was away.
bool IsUnread(const WinPopupSparksData& raffle);
void NoteRead(const WinPopupSparksData& raffle);

std::string CollectedText(const WinPopupSparksData& raffle);  // "crystals for 30 sparks"

}  // namespace features::sparks
