#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "features/marketplace/MarketplaceData.h"

namespace features::marketplace {

// Which of the rules show; `None`: all of them.
NAMED_ENUM(RuleType, None = 0, Raffle = 10, ProductPhysical = 20, ProductDigital = 30)

// What the player should know of the marketplace, or of the item that is open. "button": opens the dialog on which this
// stands; left out where it is a page.
class RulesMarketplaceItem : public Component {
 public:
  void OnStart() override;
  void SetRules(RuleType type);

 private:
  void Say();
  Ref<Text> text = field("text");
  Ref<Button> button = field("button");
  RuleType shown = RuleType::None;
};

}  // namespace features::marketplace
