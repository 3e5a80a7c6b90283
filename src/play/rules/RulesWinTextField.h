#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace play {

class RulesBetPagePresenter;

// One win of the pay table on a rules page, always at the bet that the rules show. In slots the column is a symbol, the
// row how many of it.
class RulesWinTextField : public Component {
 public:
  RulesWinTextField();
  void OnCreate() override;

 protected:
  virtual void ChangeValue(Decimal bet);
  virtual int Column(int configured) const { return configured; }
  Decimal Win(int column, int row) const;
  Decimal Win() const { return Win(column, row); }
  void Show(const std::string& text);

  int column = field("column", 0), row = field("row", 0);
  Ref<Text> textField = field("textField");

 private:
  Ref<RulesBetPagePresenter> presenter;
};

// The win inside a translated text.
class RulesWinFormattedTextField : public RulesWinTextField {
 protected:
  void ChangeValue(Decimal bet) override;
  std::string localizationKey = field("localizationKey");
};

// A multiple of the win, with a text before it.
class RulesWinExtendedTextField : public RulesWinTextField {
 protected:
  void ChangeValue(Decimal bet) override;
  int multiplier = field("multiplier", 1);
  std::string prefix = field("prefix");
};

// Several wins in one translated text.
class RulesWinMultiFormattedTextField : public RulesWinTextField {
 protected:
  void ChangeValue(Decimal bet) override;
  std::string localizationKey = field("localizationKey");
  std::vector<int> columns = field("columns"), rows = field("rows");
  Ref<Text> textFieldRichText = field("textFieldRichText");
};

}  // namespace play
