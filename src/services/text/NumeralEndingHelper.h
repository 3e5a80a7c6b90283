#pragma once
#include <string>
#include <utility>

#include "engine/Layers.h"

namespace services {

// The ending, word or term that goes with a count, for endings that the caller brings (`engine/data/CountedWord.h`
// finds them in the tables by itself). Russian has three forms, other languages two:
//   NumeralEndingHelper("билетов", "билета", "билет").GetFullWordEnding(21) is "билет"
// With two endings the second one serves 1 as well.
class NumeralEndingHelper {
 public:
  NumeralEndingHelper(std::string ending1, std::string ending2, std::string ending3 = {})
      : ending1(std::move(ending1)), ending2(std::move(ending2)), ending3(std::move(ending3)) {}

  // By the Russian rule, whatever the language.
  const std::string& GetRussianEnding(int number) const;   // many: the first; one or few: the second
  const std::string& GetFullWordEnding(int number) const;  // and the third for 1, 21, 101, not for 11 or 111
  const std::string& GetRussianLifeLessEnding(int number) const { return GetFullWordEnding(number); }

  // By the current language. Outside Russian the second is the plural; the singular is the first, or the third where
  // the name says so.
  const std::string& GetEnding(int number) const;
  const std::string& GetEnglishEnding(int number) const;
  const std::string& GetLifeLessEnding(int number) const;
  const std::string& GetTicketLeftEnding(int number) const;

 private:
  std::string ending1, ending2, ending3;
};

}  // namespace services
