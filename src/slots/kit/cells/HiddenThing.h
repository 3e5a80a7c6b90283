#pragma once
#include <map>
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Particles.h"
#include "slots/view/SlotGameSecretsAnalytic.h"

namespace slots {

// An object beside the reels that plays an animation when the player taps it. Analytics hear how often it was tapped
// when the player leaves the game.
//   {"is": "HiddenThing", "secret": "frog", "sound": "Frog", "button": ".:Button", "trick": ".:TweenAnimation"}
// If it takes several taps, "taps" names the animation for the number of each tap that does something:
// {"1": "lift", "11": "bones"}. After the last the count starts again. With "tells", analytics also hear of each tap at
// once, under that name.
class HiddenThing : public Component {
 public:
  void OnStart() override;
  // Puts it back to its first state without an animation. Pass false while a wheel or a popup covers the screen.
  void Rest(bool canBeTapped);

 private:
  void OnTap();
  void Sleep(bool on);  // true: taps play nothing until it is called with false
  std::string Trick() const;

  // `secret` is its name for analytics.
  std::string secret = field("secret"), tells = field("tells"), sound = field("sound");
  // Whether analytics also count taps while its animation plays. Otherwise it can't be tapped then.
  bool countsEachTap = field("countsEachTap", false);
  bool beginsAnew = field("beginsAnew", false);  // each tap is heard, and starts the animation once more
  int variants = field("variants", 1);  // how many sounds take turns ("Horn_{1}"); `burst` plays with the last of them
  Ref<Button> button = field("button");
  Ref<TweenAnimation> trick = field("trick");  // plays its set "trick", or those that `taps` names
  std::map<int, std::string> taps = field("taps");
  std::map<std::string, std::string> tricks = field("tricks");  // another set than "trick", by market
  int tapped = 0;
  // Another thing that counts the taps of both, so that the sounds take turns whichever of them is tapped.
  Ref<HiddenThing> countsWith = field("countsWith");
  bool isAsleep = false;
  Ref<Particles> burst = field("burst");
  Ref<SlotGameSecretsAnalytic> analytic;
};

}  // namespace slots
