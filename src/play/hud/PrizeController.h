#pragma once
#include "core/Manager.h"
#include "shell/prizes/GeneralPrizeConfig.h"

namespace play {

// Brings what the casino says a prize is worth to the pictures of the prizes.
class PrizeController : public Manager {
 public:
  void OnStart() override;

 private:
  void OnRemoteValues();
  Asset<shell::GeneralPrizeConfig> prizeConfig = field("prizeConfig");
};

}  // namespace play
