/*
 * Picks one of the caller's strings for a count. Under Russian the form of the number decides,
 * elsewhere only whether it is exactly 1, so 21 gets a singular in Russian and a plural in
 * English. The result is a reference into the helper and must not outlive it.
 */
#include "services/text/NumeralEndingHelper.h"

#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"

namespace services {
namespace {

bool IsRussian() { return Localization::Instance().LanguageCode() == "ru"; }

}  // namespace

const std::string& NumeralEndingHelper::GetRussianEnding(int number) const {
  return RussianForm(number) == CountForm::Many ? ending1 : ending2;
}

// Only the One form is split off here: 21 takes the third ending, 22 the second and 25 the first.
const std::string& NumeralEndingHelper::GetFullWordEnding(int number) const {
  return RussianForm(number) == CountForm::One ? ending3 : GetRussianEnding(number);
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

}  // namespace services
