#pragma once
#include "engine/data/Field.h"

namespace core {

// "background_resource_loading": what is downloaded while the lobby stands.
struct PreloadedAssetsData {
  std::vector<std::string> assets = field("Assets");
};

// "video_inapp_controls": the buttons of the player of short films.
struct VideoInappControlsData {
  bool playButton = field("play_button");
  bool progressBar = field("progress_bar");
  bool muteButton = field("mute_button");
  bool loopButton = field("loop_button");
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
