#pragma once
#include "core/Manager.h"
#include "shell/widgets/GeneralPrizeConfig.h"

namespace play {

// Passes the amounts that the casino sends for prizes on to the pictures of these prizes.
class PrizeController : public Manager {
 public:
  void OnStart() override;

 private:
  void OnRemoteValues();
  Asset<shell::GeneralPrizeConfig> prizeConfig = field("prizeConfig");
};

}  // namespace play
