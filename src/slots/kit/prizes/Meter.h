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

// One of the things that a meter lights ("slots/MeterLamp"): another picture then, and a flash.
class MeterLamp : public Component {
 public:
  void Light(bool on, float seconds = 0);
  bool IsLit() const { return isLit; }
  PicturePtr Dark() const { return off->GetPicture(); }

 private:
  Ref<Image> off = field("off"), on = field("on"), glow = field("glow");
  bool isLit = false;
};

// Something that fills: a kettle with gold, a row with gems. At each of its "levels" the next lamp lights; without
// levels there is one for each lamp. All else may be absent:
//   "missing" counts down to the next level, whose lamp "next" draws; "counting" shows until all are reached, then "done"
//   "fill" fills, and "marker" moves along its "way", with the part of the last level that is there
//   "motion" plays "count" with each one, "level", and "almost" while only one is missing to the last
// With "inFreeSpins" it opens for free spins alone, or (false) whenever there are none; it is empty after them.
class Meter : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void Open(bool on);
  void Show(int total);       // at once; also after coming back into a round
  Routine CoFill(int total);  // one after the other; over at once when there are none to count
  // One more flies here, and counts once it has arrived. Any number may be on their way, each to a lamp of its own.
  Routine CoCollect(Template what, Object* trailParent, Vec2 from, float seconds, float arc);
  bool IsBusy() const { return coming > 0; }  // with what was collected
  void AllowAnticipation(bool on);  // whether the last may still come: else the meter doesn't say that it is near
  void Empty();                     // also of what is on its way

  int Count() const { return count; }
  int Level() const;            // so many are reached
  Vec2 PlaceOf(int one) const;  // of what lights, moves or stands for it, on the screen

 private:
  void Draw(float seconds);
  void ShowCounting(bool on, float seconds);
  void Play(const char* id);
  void OnFreeSpins(bool isRunning);
  Routine CoStep();

  struct Game {  // what it reads of game.json
    std::vector<int> levels = field("levels");
    SlotSounds sounds = field("sounds");
  };
  Asset<Game> game = field("game");
  std::vector<int> levels = field("levels");
  std::vector<Ref<MeterLamp>> lamps = field("lamps");
  Ref<CanvasGroup> group = field("group");
  Ref<Text> missing = field("missing");
  Ref<Image> next = field("next"), fill = field("fill");
  Ref<CanvasGroup> counting = field("counting"), done = field("done");
  Ref<Object> marker = field("marker");
  std::vector<Vec2> way = field("way");
  Ref<TweenAnimation> motion = field("motion");
  std::string countSound = field("countSound", "Meter_Count"), levelSound = field("levelSound", "Meter_Level");
  float step = field("step", 0.25f), moveTime = field("moveTime", 0.4f), fadeTime = field("fadeTime", 0.4f);
  std::optional<bool> inFreeSpins = maybe("inFreeSpins");
  int count = 0, coming = 0;
  bool hopes = true;
};

}  // namespace slots
