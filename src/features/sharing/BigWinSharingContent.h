#pragma once
#include "engine/ui/Text.h"
#include "features/referral/ReferralProxy.h"
#include "features/sharing/SharingManager.h"

namespace features::sharing {

// The picture of a big win. It waits for the player's code; without one it is shared all the same. Data: "win", "game",
// "code", "invitation" (hidden without a code).
class BigWinSharingContent : public SharingContent {
 public:
  void OnStart() override;
  void SetWinningValue(double value);

 private:
  void SetCode(const std::string& code);
  Ref<Text> win = field("win"), game = field("game"), code = field("code");
  Ref<Object> invitation = field("invitation");
  referral::ReferralProxy proxy;
};

}  // namespace features::sharing
