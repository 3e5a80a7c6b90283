/*
 * Filters a text through `IsDigit`, keeping the order; without digits the result is empty.
 */
#pragma once
#include <algorithm>
#include <string>

#include "engine/base/Text.h"

namespace engine {

// "+7 (900) 12" is "790012".
inline std::string OnlyDigits(std::string_view text) {
  std::string digits;
  std::ranges::copy_if(text, std::back_inserter(digits), IsDigit);
  return digits;
}

}  // namespace engine
