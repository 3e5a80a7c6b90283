#pragma once
#include <string>

#include "engine/data/Field.h"
#include "features/payments/Payments.h"

namespace features::payments {

// A text that the casino sends in both languages.
struct LocalizedTextData {
  std::string RU = field("ru"), EN = field("en");

  // Where one is missing, the other: a text that can't be read is better than none.
  const std::string& GetLocalizedText(std::string_view lang) const {
    const std::string &wanted = lang == "en" ? EN : RU, &other = lang == "en" ? RU : EN;
    return wanted.empty() ? other : wanted;
  }
  const std::string& Text() const;  // in the player's language
};

}  // namespace features::payments
