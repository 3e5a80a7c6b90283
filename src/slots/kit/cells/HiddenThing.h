#pragma once
#include <map>
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Particles.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

namespace slots {

// Something beside the reels that does its trick when it is tapped. How often players found it is told when they leave.
//   {"is": "HiddenThing", "secret": "frog", "sound": "Frog", "button": ".:Button", "trick": ".:TweenAnimation"}
// One that takes several taps names the sets of its trick by their numbers: {"1": "lift", "11": "bones"}. With the last
// it begins anew. A tap that is told at once, too, has a name for that: "tells".
class HiddenThing : public Component {
 public:
  void OnStart() override;
  void Rest(bool canBeTapped);  // at once; also while a wheel or a popup has the screen

 private:
  void OnTap();

  std::string secret = field("secret"), tells = field("tells"), sound = field("sound");
  int variants = field("variants", 1);  // so many sounds take turns ("Horn_{1}"); the burst comes with the last
  Ref<Button> button = field("button");
  Ref<TweenAnimation> trick = field("trick");  // its set "trick"
  std::map<int, std::string> taps = field("taps");
  int tapped = 0;
  Ref<Particles> burst = field("burst");
  Ref<SlotGameSecretsAnalytic> analytic;
};

}  // namespace slots
