#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/piggybank/PiggyBankController.h"
#include "shell/widgets/Shiny.h"

namespace features::piggybank {

// The piggy bank in the top panel: a ring that closes while it fills, and a mark once it can be broken.
class PiggyBankWidget : public Component {
 public:
  void OnStart() override;

 private:
  void Show(const PiggyBalanceData& data);
  void OnClick();
  Ref<Image> ring = field("ring"), icon = field("icon");
  Ref<Object> mark = field("mark");
  Ref<Shiny> shine = field("shine");  // with each change
  float progressStart = field("progressStart", 0.1f), progressEnd = field("progressEnd", 0.9f);
  PiggyBalanceData shown = Default<PiggyBalanceData>();
};

}  // namespace features::piggybank
