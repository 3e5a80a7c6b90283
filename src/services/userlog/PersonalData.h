#pragma once
#include <string>

#include "engine/Layers.h"

namespace services {

// A line of the saved log without what belongs to a person: phone numbers of the market (its dialling code and so many
// digits), e-mail addresses and secrets.
std::string MaskPersonalData(std::string_view text, std::string_view phoneCode, size_t phoneDigits = 9);

}  // namespace services
