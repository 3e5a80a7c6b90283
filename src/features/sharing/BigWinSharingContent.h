#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/referral/ReferralProxy.h"
#include "features/sharing/SharingManager.h"

namespace features::sharing {

// The picture of a big win, or of what a fortune teller has said. It waits for the player's code; without one it is shared
// all the same. Data: "win", "game", "code", "invitation" (hidden without a code), "picture", "titleTerm" and
// "descriptionTerm" (of the message that goes with it).
class BigWinSharingContent : public SharingContent {
 public:
  void OnStart() override;
  void SetWinningValue(double value);
  void SetPrediction(const std::string& pictureName, const std::string& prediction);

 private:
  void SetCode(const std::string& code);
  Ref<Text> win = field("win"), game = field("game"), code = field("code");
  Ref<Object> invitation = field("invitation");
  Ref<Image> picture = field("picture");
  std::string titleTerm = field("titleTerm", "ShareTitle"), descriptionTerm = field("descriptionTerm", "ShareDescription");
  referral::ReferralProxy proxy;
};

}  // namespace features::sharing
