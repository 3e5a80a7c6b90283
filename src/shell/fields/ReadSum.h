#pragma once
#include <optional>
#include <string>

#include "engine/Layers.h"

namespace shell {

// The sum that somebody means by all that he has typed so far, or by what he pastes: "2,000.00", "1500,50", "50 BYN".
// It is never larger than he meant. What isn't complete yet doesn't count yet. Nothing: this is no sum.
std::optional<std::string> ReadSum(std::string_view written, bool hasCents);

}  // namespace shell
