#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace core {

// "background_resource_loading": what is downloaded while the lobby stands.
struct PreloadedAssetsData {
  std::vector<std::string> assets = field("Assets");
};

// "video_inapp_controls": the buttons of the player of short films.
struct VideoInappControlsData {
  bool PlayButton = field("play_button", true);
  bool ProgressBar = field("progress_bar", true);
  bool MuteButton = field("mute_button", true);
  bool LoopButton = field("loop_button", true);
};

// "referral_promo"
struct PromoReferralConfiguration {
  bool referralAndPromoEnabled = field("referralAndPromoEnabled");
  bool referralEnabled = field("referralEnabled");
  bool promoEnabled = field("promoEnabled");
  bool shadowCheckEnableWeb = field("shadowCheckEnableWeb");
  bool shadowCheckEnableAndroid = field("shadowCheckEnableAndroid");
  bool shadowCheckEnableIOS = field("shadowCheckEnableIOS");
};

// What a server says of the start picture; without one of the two it counts as none.
struct AppPreloaderData {
  std::string endTime = field("endTime");
  std::string imageLink = field("imageLink");
};

// What a privilege of the VIP club gives, and for how long.
struct RuleTexts {
  std::string description = field("description");
  std::string duration = field("duration");
};

}  // namespace core
