// No page uses them yet.
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "engine/ui/Text.h"
#include "play/rules/RulesWinTextField.h"
#include "services/text/NumberFormatHelper.h"

namespace play {

// The same, with the win inside a translated text.
class RulesWinFormattedTextField : public RulesWinTextField {
 protected:
  void ChangeValue(Decimal bet) override;
  std::string localizationKey = field("localizationKey");
};

// The same for several wins in one translated text.
class RulesWinMultiFormattedTextField : public RulesWinTextField {
 protected:
  void ChangeValue(Decimal bet) override;
  std::string localizationKey = field("localizationKey");
  std::vector<int> columns = field("columns"), rows = field("rows");
  Ref<Text> textFieldRichText = field("textFieldRichText");
};

void RulesWinFormattedTextField::ChangeValue(Decimal) { Show(Format(Term(localizationKey), AmountText(Win()))); }

void RulesWinMultiFormattedTextField::ChangeValue(Decimal) {
  std::vector<FormatValue> wins;
  for (size_t i = 0; i < std::min(columns.size(), rows.size()); ++i)
    wins.emplace_back(AmountText(Win(columns[i], rows[i])));
  std::string text = FormatList(Term(localizationKey), wins);
  Show(text);
  if (textFieldRichText) textFieldRichText->SetText(text);
}

namespace {
const Component::Known<RulesWinFormattedTextField> formatted;
const Component::Known<RulesWinMultiFormattedTextField> multi;
}  // namespace

}  // namespace play
