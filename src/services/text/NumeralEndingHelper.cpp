#include "services/text/NumeralEndingHelper.h"

#include "engine/data/Localization.h"

namespace services {
namespace {

bool IsRussian() { return Localization::Instance().LanguageCode() == "ru"; }
bool EndsWithOne(int number) { return number % 10 == 1 && number % 100 != 11; }

}  // namespace

const std::string& NumeralEndingHelper::GetRussianEnding(int number) const {
  int last = number % 10, lastTwo = number % 100;
  bool many = (lastTwo >= 11 && lastTwo <= 19) || last == 0 || last >= 5;
  return many ? ending1 : ending2;
}

const std::string& NumeralEndingHelper::GetFullWordEnding(int number) const {
  return EndsWithOne(number) ? ending3 : GetRussianEnding(number);
}

const std::string& NumeralEndingHelper::GetEnding(int number) const {
  if (IsRussian()) return GetRussianEnding(number);
  return number == 1 ? ending1 : ending2;
}

const std::string& NumeralEndingHelper::GetEnglishEnding(int number) const {
  if (IsRussian()) return GetRussianEnding(number);
  return number == 1 ? ending3 : ending2;
}

const std::string& NumeralEndingHelper::GetLifeLessEnding(int number) const {
  return IsRussian() ? GetFullWordEnding(number) : GetEnding(number);
}

const std::string& NumeralEndingHelper::GetTicketLeftEnding(int number) const {
  return IsRussian() ? GetFullWordEnding(number) : GetEnglishEnding(number);
}

std::string CountedWord(const std::string& term, int count) {
  return NumeralEndingHelper(Term(term + "_many"), Term(term + "_few"), Term(term + "_one")).GetTicketLeftEnding(count);
}

}  // namespace services
