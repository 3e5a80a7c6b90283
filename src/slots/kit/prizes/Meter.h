#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/kit/round/SlotSounds.h"

namespace slots {

// A lamp of a meter ("slots/MeterLamp"). When it is lit it flashes and shows another picture.
class MeterLamp : public Component {
 public:
  void Light(bool on, float seconds = 0);
  bool IsLit() const { return isLit; }
  PicturePtr Dark() const { return off->GetPicture(); }

 private:
  Ref<Image> off = field("off"), on = field("on"), glow = field("glow");
  bool isLit = false;
};

// Counts what the player collects, for example gold in a kettle. It lights its next lamp when the count reaches the
// next number of "levels". Without "levels", each one collected lights a lamp. These fields are optional:
//   "next": an image that shows the lamp of the next level; "missing": a text with how many it still takes
//   "counting": what is visible until the last level is reached; "done": what is visible from then on
//   "fill": an image that fills up to the last level; "marker": an object that moves along "way" in the same measure
//   "countSound", "levelSound": moments that are heard for each one collected and at each level; "" for none
//   "motion": plays "count" for each one collected, "level" at each level, and "almost" while only one is missing to
//   the last level
// With "inFreeSpins": true the meter is only visible during free spins, with false only outside them. It is emptied
// when free spins end.
class Meter : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void Open(bool on);         // shows or hides the meter
  void Show(int total);       // sets the count without an animation, for example after coming back into a round
  Routine CoFill(int total);  // counts up to `total`, one after the other
  // Builds an object that flies from `from` to the next lamp, and is counted when it arrives. Several may fly at once.
  Routine CoCollect(Template what, Object* trailParent, Vec2 from, float seconds, float arc);
  bool IsBusy() const { return coming > 0; }  // while something flies here
  // Pass false if the last one can't come any more: then the meter doesn't play "almost".
  void AllowAnticipation(bool on);
  void Empty();  // also forgets what is flying here

  int Count() const { return count; }
  int Level() const;            // how many levels have been reached
  Vec2 PlaceOf(int one) const;  // where on the screen this one is counted

 private:
  void Draw(float seconds);
  void ShowCounting(bool on, float seconds);
  void TellMissing(size_t level) const;
  void Play(const char* id);
  void OnFreeSpins(bool isRunning);
  Routine CoStep();

  struct Game {  // read from game.json
    std::vector<int> levels = field("levels");
    SlotSounds sounds = field("sounds");
  };
  Asset<Game> game = field("game");
  std::vector<int> levels = field("levels");
  std::vector<Ref<MeterLamp>> lamps = field("lamps");
  Ref<CanvasGroup> group = field("group");
  Ref<Image> next = field("next"), fill = field("fill");
  Ref<Text> missing = field("missing");
  Ref<CanvasGroup> counting = field("counting"), done = field("done");
  Ref<Object> marker = field("marker");
  std::vector<Vec2> way = field("way");
  Ref<TweenAnimation> motion = field("motion");
  std::string countSound = field("countSound", "Meter_Count"), levelSound = field("levelSound", "Meter_Level");
  float step = field("step", 0.25f), moveTime = field("moveTime", 0.4f), fadeTime = field("fadeTime", 0.4f);
  std::optional<bool> inFreeSpins = maybe("inFreeSpins");
  int count = 0, coming = 0;  // `coming`: how many objects fly here now
  bool anticipates = true;    // see `AllowAnticipation`
};

}  // namespace slots
