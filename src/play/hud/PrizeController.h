#pragma once
#include "engine/scene/Component.h"
#include "shell/prizes/GeneralPrizeConfig.h"

namespace play {

// Brings what the casino says a prize is worth to the pictures of the prizes.
class PrizeController : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;

 private:
  void OnRemoteValues();
  Asset<shell::GeneralPrizeConfig> prizeConfig = field("prizeConfig");
};

}  // namespace play
