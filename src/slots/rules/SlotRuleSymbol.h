#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "slots/config/SlotGameConfig.h"

namespace slots {

// A rule about one kind of symbol, with its picture. It is hidden in games without such a symbol.
class SlotRuleSymbol : public Component {
 public:
  void OnCreate() override;

 private:
  Asset<SlotGameConfig> config = field("config");
  SlotSymbolType symbolType = field("symbolType", SlotSymbolType::Scatter);
  Ref<Image> icon = field("icon");
};

}  // namespace slots
