#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "slots/symbols/SymbolFlex.h"

namespace slots {

// The twins of one flex reel, from the top.
class FlexFakeReel : public Component {
 public:
  void OnStart() override;
  const std::vector<Ref<SymbolFlex>>& GetSymbols() const { return symbols; }
  void SetCountElements(int countElements);  // so many can show

 private:
  std::vector<Ref<SymbolFlex>> symbols = field("symbols");
  int count = 0;
};

}  // namespace slots
