#pragma once
#include "engine/scene/Component.h"
#include "slots/view/SlotBlinkingBackground.h"

namespace slots {

class LineSlotView;
struct SlotIcon;

// Lets the player hope: a reel that is waited for turns in a light, and what lands is heard and greeted at once.
class AnticipationController : public Component {
 public:
  void Begin();                  // a new spin begins
  void Anticipate(int reel);     // it turns longer than the others
  void Shine(bool on);           // the light all around the reels
  void End();                    // no symbol is awaited any more
  void PlayStopSound(int reel);  // it is about to land
  void PlayLandAnimation(int reel, bool isForced);
  // Whether this symbol has a land animation there, if the player hasn't stopped the reels.
  bool HasLandAnimation(const SlotIcon& symbol, int reel) const;
  // A spin with a prize on the last reel doesn't end before.
  double LandAnimationEnd() const { return landAnimationEnd; }
  float ScatterPause() const { return scatterPause; }  // one with a scatter ends so much later
  int NextScatter() { return scatters++; }             // the number of the scatter that lands now, in this spin
  bool IsShining() const { return light && light->IsActive(); }

  static constexpr float soundDelay = 0.2f;  // from the begin of a stop until the reel hits its place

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
  float lastPrizePause = field("lastPrizePause", 0.0f);        // so long a prize on the last reel is greeted
  float scatterPause = field("scatterPause", 0.6f);
  int prizes = 0, scatters = 0;  // that have landed in this spin
  int awaited = 0;               // reels of this spin
  double landAnimationEnd = 0;
  double stopSoundTime = -1;  // when a reel was last heard to stop
};

}  // namespace slots
