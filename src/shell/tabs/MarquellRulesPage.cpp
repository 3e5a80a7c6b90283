/*
 * Pairs tab buttons with parts in the order in which they are found below the page. OnCreate
 * switches off each part and numbers the buttons, a click hands that number to Select, and Select
 * goes through all parts and buttons, so that one pair at most is on.
 */
#include "shell/tabs/MarquellRulesPage.h"

namespace shell {
namespace {
const Component::Known<MarquellRulesPage> page;
const Component::Known<MarquellRulesPart> part;
}  // namespace

void MarquellRulesPart::Select(bool isSelected) {
  Activated.Raise(isSelected);
  if (!canvas) canvas = Get<Canvas>();
  if (canvas) canvas->SetEnabled(isSelected);
}

void MarquellRulesPage::OnCreate() {
  DefaultPage::OnCreate();
  for (auto* part : GetAllBelow<MarquellRulesPart>(Inactive::Include)) {
    rulesParts.push_back(part);
    part->Init();
  }
  for (auto* button : GetAllBelow<MarquellRulesPartButton>(Inactive::Include)) {
    if (rulesButtons.size() == rulesParts.size()) break;  // there is nothing that it could show
    button->Init(static_cast<int>(rulesButtons.size()), true);
    button->Click.Subscribe(this, &MarquellRulesPage::Select);
    rulesButtons.push_back(button);
  }
}

void MarquellRulesPage::Activate(const Param&) {
  DefaultPage::Activate({});
  Select(0);
}

void MarquellRulesPage::Select(int index) {
  // Without parts the Select(0) from Activate ends here as well: `selected` stays -1 and
  // PageChanged is not raised. A repeated click on the current tab does raise it again.
  if (index < 0 || index >= std::ssize(rulesParts)) return;
  selected = index;
  for (int i = 0; i < std::ssize(rulesParts); ++i) {
    auto at = static_cast<size_t>(i);
    if (rulesParts[at]) rulesParts[at]->Select(i == index);
    if (at < rulesButtons.size() && rulesButtons[at]) rulesButtons[at]->Select(i == index);
  }
  PageChanged.Raise(index + 1);
}

}  // namespace shell
