#pragma once
#include <string>

#include "engine/data/Field.h"
#include "features/payments/Payments.h"

namespace features::payments {

// A text that the casino sends in both languages.
struct LocalizedTextData {
  std::string RU = field("ru"), EN = field("en");

  // Returns the other language if this one is missing: a text that the player may not understand is better than none.
  const std::string& GetLocalizedText(std::string_view lang) const {
    const std::string &wanted = lang == "en" ? EN : RU, &other = lang == "en" ? RU : EN;
    return wanted.empty() ? other : wanted;
  }
  const std::string& Text() const;  // in the player's language
};

}  // namespace features::payments
