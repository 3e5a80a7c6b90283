#pragma once
#include "api/PatientOrder.h"

namespace shell {

// Patience with words for the player: after the first look that doesn't show it a popup says that it isn't known yet
// whether the order was carried out. It goes by itself once it was.
api::Patience Patiently(std::function<std::optional<bool>(const ReqEvtArgs& now)> isDone,
                        const char* term = "OrderUnknown");
// Ends such a search: `did` if the order was carried out, or else the player reads that it wasn't.
api::AnswerHandler EndOfSearch(std::function<std::optional<bool>(const ReqEvtArgs& now)> isDone,
                               std::function<void()> did);

}  // namespace shell
