// No page uses it yet.
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "services/text/NumberFormatHelper.h"
#include "slots/rules/RulesWinTextFieldMystery.h"

namespace slots {

class RulesWinFormattedTextFieldMystery : public RulesWinTextFieldMystery {
 protected:
  void ChangeValue(Decimal bet) override;
  std::string localizationKey = field("localizationKey");
};

// The bet passed in goes unused: the amount comes from Win(), and is put into the text found under
// localizationKey, so the words around it follow the language.
void RulesWinFormattedTextFieldMystery::ChangeValue(Decimal) { Show(Format(Term(localizationKey), AmountText(Win()))); }

namespace {
const Component::Known<RulesWinFormattedTextFieldMystery> formatted;
}  // namespace

}  // namespace slots
