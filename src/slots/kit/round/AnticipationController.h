#pragma once
#include "engine/scene/Component.h"
#include "slots/view/SlotBlinkingBackground.h"

namespace slots {

class LineSlotView;
struct SlotIcon;

// Builds up tension while reels stop. A reel that may complete a feature spins longer, in a light. Scatters and prizes
// are animated and heard as soon as they land.
class AnticipationController : public Component {
 public:
  void Begin();                  // call it when a new spin begins
  void Anticipate(int reel);     // call it when this reel begins to spin longer than the others
  void Shine(bool on);           // switches the light around the reels
  void End();                    // call it when nothing is anticipated any more
  void PlayStopSound(int reel);  // call it when the reel is about to land
  void PlayLandAnimation(int reel, bool isForced);
  // Whether this symbol has a land animation on this reel. Ignores that the player may have stopped the reels by hand.
  bool HasLandAnimation(const SlotIcon& symbol, int reel) const;
  // The game time until which the spin must not end, since a prize on the last reel is still animated.
  double LandAnimationEnd() const { return landAnimationEnd; }
  float ScatterPause() const { return scatterPause; }  // by how much a spin with a scatter ends later
  int NextScatter() { return scatters++; }             // counts the scatters that land in this spin, from 0
  bool IsShining() const { return light && light->IsActive(); }

  static constexpr float soundDelay = 0.2f;  // from the moment a reel begins to stop until it stands

 private:
  Routine CoPlayStopSound(int reel);
  bool MayStillCome(int reel) const;
  bool PlayOwn(const std::string& moment) const;
  LineSlotView* View() const;

  Ref<SlotBlinkingBackground> light = field("light");
  bool landAnimationWithoutChance =
      field("landAnimationWithoutChance", true);  // also scatters that can't make a feature any more
  bool landAnimationAfterForcedStop =
      field("landAnimationAfterForcedStop", true);  // also on reels that the player has stopped
  bool soundsAfterForcedStop = field(
      "soundsAfterForcedStop", landAnimationAfterForcedStop);  // on such reels prizes are heard, all with one sound
  float lastPrizePause = field("lastPrizePause", 0.0f);        // how long a prize on the last reel is animated
  float scatterPause = field("scatterPause", 0.6f);
  int prizes = 0, scatters = 0;  // how many have landed in this spin
  int awaited = 0;               // how many reels have spun longer in this spin
  double landAnimationEnd = 0;
  double stopSoundTime = -1;  // when the stop sound last played
};

}  // namespace slots
