#pragma once
#include <algorithm>
#include <map>

#include "engine/base/Event.h"

namespace lobby {

enum class PriorityRule { None, VendorRemoteConfigAnswer, IsOpenGame, IsMaxValueHigherZero };

// Whether a tile tells the highest win of its game: only when every condition holds.
class MaxWinContainerShowRule {
 public:
  explicit MaxWinContainerShowRule(std::initializer_list<PriorityRule> given) {
    for (PriorityRule rule : given) rules[rule] = false;
  }
  void UpdatePriority(PriorityRule rule, bool isActive) {
    auto found = rules.find(rule);
    if (found == rules.end()) return;
    found->second = isActive;
    PriorityUpdate.Raise(GetResult());
  }
  bool GetResult() const {
    return std::ranges::all_of(rules, [](const auto& rule) { return rule.second; });
  }
  Event<bool> PriorityUpdate;

 private:
  std::map<PriorityRule, bool> rules;
};

}  // namespace lobby
