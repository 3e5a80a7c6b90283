#pragma once
#include <optional>
#include <string>

#include "engine/Layers.h"

namespace shell {

bool OpenWebPage(const std::string& address);  // outside, or a call, a letter, a chat; false for anything else

// A message's target among the contests, in their own words: "get-42", "archive-7" ("-0" without a contest), "trophies"
// or "how_to_get", whatever number stands behind it. A bare number names a contest. Nothing for anything else.
std::optional<std::string> ContestTarget(const std::string& target);

// Goes where a message leads: "URL", "PAGE", "PROMO_PAGE", "BONUS_GAME" or "CONTEST" with its target. False: nowhere.
bool FollowMessage(const std::string& action, const std::string& target);

}  // namespace shell
