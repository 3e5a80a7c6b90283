#pragma once
#include "slots/kit/cells/LineSymbol.h"

namespace slots {

// A cell that shows the text that came beside its symbol: the "x2" of a wild.
class TaggedSymbol : public LineSymbol {
 public:
  using LineSymbol::UpdateData;
  void OnCreate() override;
  void UpdateData(const SlotIconWithMeta* data) override;
  void ShowWinAnimation(SlotWinLineAnimationType animationType) override;  // the text takes part

 private:
  std::string tag = field("tag", "slots/SymbolTag");
  Ref<Object> shown;
};

}  // namespace slots
