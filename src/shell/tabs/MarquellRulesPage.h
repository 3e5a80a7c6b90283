#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace shell {

// The contents of one tab.
class MarquellRulesPart : public Component {
 public:
  void Init() { Select(false); }
  void Select(bool isSelected);
  Event<bool> Activated;

 private:
  Ref<Canvas> canvas = field("canvas");
};

// A page of tabs: the first button belongs to the first part, and so on. Each time it opens, the first one shows.
class MarquellRulesPage : public DefaultPage {
 public:
  void OnCreate() override;
  void Activate(const Param& param) override;
  virtual void Select(int index);  // from 0
  int Selected() const { return selected; }

  Event<int> PageChanged;  // from 1

 private:
  std::vector<Ref<MarquellRulesPart>> rulesParts;
  std::vector<Ref<MarquellRulesPartButton>> rulesButtons;
  int selected = -1;
};

}  // namespace shell
