/*
 * Shows an amount beside its currency's picture, and finds the word for so many of a currency.
 * Both draw on one table, LookOf.
 */
#include "shell/widgets/PriceLabel.h"

#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "services/text/NumberFormatHelper.h"
#include "services/text/NumeralEndingHelper.h"

namespace shell {
namespace {
const Component::Known<PriceLabel> known;

struct Look {
  std::string picture, word;  // terms: so many, a few, one
};
Look LookOf(MetaCurrency currency) {
  switch (currency) {
    case Crystals:
      return {"icons/crystal", "Crystals_Ending"};
    case Rubies:
      return {"icons/ruby", "Rubies_Ending"};
    case Sparks:
      return {"icons/spark", "Sparks_Ending"};
    // Money, which is MetaCurrency::None, ends up here and has no word.
    default:
      return {"icons/coin", ""};
  }
}
}  // namespace

std::string PriceLabel::PictureOf(MetaCurrency currency) { return LookOf(currency).picture; }

std::string PriceLabel::WordOf(MetaCurrency currency, const Decimal& amount) {
  std::string word = LookOf(currency).word;
  // The helper takes the forms from many down to one: for rubies Rubies_Ending3, Rubies_Ending2,
  // Rubies_Ending1.
  services::NumeralEndingHelper ending(Term(word + "3"), Term(word + "2"), Term(word + "1"));
  return ending.GetTicketLeftEnding(static_cast<int>(CountFor(amount)));
}

void PriceLabel::Show(const Decimal& amount, MetaCurrency currency) {
  if (sum) sum->SetText(AmountText(amount));
  if (icon) icon->SetPictureName(PictureOf(currency));
}

}  // namespace shell
