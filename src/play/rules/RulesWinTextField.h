#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace play {

class RulesBetPagePresenter;

// Shows one win of the pay table on a page of the rules, for the bet that the rules show. In slots a column is a
// symbol, and a row is how many of it win.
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

// The same, multiplied and with a text before it.
class RulesWinExtendedTextField : public RulesWinTextField {
 protected:
  void ChangeValue(Decimal bet) override;
  int multiplier = field("multiplier", 1);
  std::string prefix = field("prefix");
};

}  // namespace play
