/*
 * Puts together the text of the rules from a section for each kind of item and a closing one on
 * VIP.
 */
#include "features/marketplace/MarketplaceRules.h"

#include "engine/data/Localization.h"
#include "shell/popups/PageDialog.h"

namespace features::marketplace {
namespace {
const Component::Known<RulesMarketplaceItem> known;
}

void RulesMarketplaceItem::OnStart() {
  // The text is joined from finished terms, so it must be built again when the localization
  // changes.
  Localization::Instance().Changed.Subscribe(this, &RulesMarketplaceItem::Say);
  if (button) button->Clicked.Subscribe(this, [this] { Need<PageDialog>()->Show(); });
  Say();
}

void RulesMarketplaceItem::SetRules(RuleType type) {
  shown = type;
  Say();
}

void RulesMarketplaceItem::Say() {
  // ProductDigital gives its own section and then the VIP one; None gives all three before it.
  std::string rules;
  for (RuleType type : {RuleType::Raffle, RuleType::ProductPhysical, RuleType::ProductDigital})
    if (shown == RuleType::None || shown == type) rules += Term("MarketRules_" + NameOf(type)) + "\n\n";
  text->SetText(rules + Term("MarketRules_Vip"));
}

}  // namespace features::marketplace
