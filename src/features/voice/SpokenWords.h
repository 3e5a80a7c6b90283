#pragma once
#include <optional>
#include <string>
#include <vector>

#include "features/voice/Voice.h"

namespace features::voice {

// In small letters, without signs; "ё" is written "е", as recognisers do. Numbers keep their point: "2.5".
std::vector<std::string> WordsOf(std::string_view text);

// How alike two texts are, from 0 to 1, by the letters that differ.
float Similarity(std::string_view a, std::string_view b);

// Numbers as players say them: "двадцать пять", "два с половиной рубля", "пять рублей пятьдесят копеек", "2,5 рубля".
struct NumberParser {
  // The one amount in an utterance. Nothing when there is none, or more than can be meant: it sets bets.
  static std::optional<double> ParseAmount(std::string_view text);
  static std::optional<int> ParseNumber(std::string_view text);      // the same, without units or a fraction
  static bool HasNumber(std::string_view text);                      // also one that can't be understood
  static std::string ReplaceWordsWithDigits(std::string_view text);  // "семь чудес" is "7 чудес"
};

}  // namespace features::voice
