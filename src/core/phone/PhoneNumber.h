#pragma once
#include <string>
#include <vector>

#include "engine/Layers.h"

namespace core {

// How phone numbers look in one market.
struct PhoneHelperData {
  const char* prefix;                           // the country's code, as the casino keeps it
  const char* visualPrefix;                     // what stands before a number on the screen
  const char* format;                           // "#" for each digit, and what stands between them
  const char* placeholderText;                  // an example
  std::vector<std::string_view> AdjustedCodes;  // one of them comes first; empty: any
  const char* deletedCode;                      // typed, but not kept
  struct Beginning {
    std::string_view written, means;
  };
  std::vector<Beginning> beginnings;  // people write them before a number, and none of the market begins so
};

struct PhoneNumber {
  std::string FormatedNumber;     // "(29) 123 45 67"
  std::string NonformatedNumber;  // "291234567"
  std::string FullNumber;         // "375291234567": what the casino is told
  bool HasDeletedCode = true;     // typed as the market wants it
};

// Phone numbers of the market that this build is for.
struct PhoneFormatHelper {
  static const PhoneHelperData& Data();
  static size_t FormatLength();    // digits that the player types
  static size_t KeptLength();      // those that follow the country's code where the casino keeps it
  static size_t UnFormatLength();  // characters of a whole number in its form

  static std::string GetFormattedNumber(std::string_view digits);  // also of the first few
  static PhoneNumber GetPhoneNumber(std::string_view typed);       // whatever else stands between its digits
  static std::string FromTyped(std::string digits, size_t count);  // as the market writes them; `count` are typed
  static std::string FromCopied(std::string_view text);            // its digits as the player would type them
  static PhoneNumber GetStoredNumber(std::string_view full);       // empty when it is none of this market
  static bool IsCodeValid(const PhoneNumber& number);

  static std::string WithPrefix(const PhoneNumber& number);        // "+375 (29) 123 45 67", "08031234567"
  static std::string GetFormatPhoneNumber(std::string_view full);  // the same of what the casino keeps
};

}  // namespace core
