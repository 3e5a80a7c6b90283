/*
 * Picks the word form that goes with a number and looks up its translation, falling back to the
 * plain term.
 */
#include "engine/data/CountedWord.h"

#include "engine/data/Localization.h"

namespace engine {

CountForm RussianForm(long long count) {
  // 111 ends in 11 and takes Many, though its last digit is 1; 21 takes One and 22 Few.
  const long long last = count % 10, lastTwo = count % 100;
  const bool isTeen = lastTwo >= 11 && lastTwo <= 19;
  if (isTeen || last == 0 || last >= 5) return CountForm::Many;
  return last == 1 ? CountForm::One : CountForm::Few;
}

std::string CountedWord(const std::string& term, long long count) {
  const Localization& words = Localization::Instance();
  const bool isRussian = words.LanguageCode() == "ru";
  const CountForm form = isRussian ? RussianForm(count) : count == 1 ? CountForm::One : CountForm::Many;
  // Indexed by CountForm, so both must keep the same order.
  const char* endings[] = {"_one", "_few", "_many"};
  auto own = words.FindTranslation(term + endings[static_cast<int>(form)]);
  return own ? *own : Term(term);
}

long long CountFor(const Decimal& amount) {
  const Decimal whole = amount.Rounded(0, Rounding::Floor);
  return whole == amount ? static_cast<long long>(whole.ToDouble()) : 2;
}

}  // namespace engine
