#pragma once
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/wheels/WheelPrizeKind.h"
#include "shell/widgets/PrizeWheel.h"

namespace features::wheels {

// A sector: a slice in its colour, what it gives, and how much. "alone": how much larger its picture is without words.
class WheelPrizeView : public Component {
 public:
  void Init(const WheelPrizeData& prize, Color color, float share);
  void ShowWords(bool on);
  void SetBlur(float value);  // along its way, in canvas units

 private:
  Ref<Image> slice = field("slice"), icon = field("icon");
  Ref<Text> amount = field("amount"), name = field("name");
  float aboveIcon = field("aboveIcon");  // where the name stands beside an amount
  float alone = field("alone", 1.4f);
};

// Shutters over the sectors of a secret wheel: each is a pair of blades that draw back to its sides. Data: "blade" (a
// template), "cover" (comes over everything before they close).
class LockItemSecretWheel : public Component {
 public:
  void SetCount(int sectors);  // shut
  Routine PlayOpenAnimation(bool open);
  bool IsOpen() const { return isOpen; }

 private:
  void Move(float part);  // 0: shut
  Template blade = field("blade");
  Ref<CanvasGroup> cover = field("cover");
  float duration = field("duration", 0.8f);
  std::vector<Ref<Image>> blades;
  float share = 0;
  bool isOpen = false;
};

// One ring of the page: it stands in the middle, where it can be turned, or waits at the side. "play": the button in
// its middle; "count": how many spins there are; "blur": of the sectors when they begin to run; "colors": of the
// sectors, in turn.
class WheelView : public Component {
 public:
  void OnCreate() override;

  void Init(const std::vector<WheelConfig>& sectors);
  Routine Rotate(int sector, bool isFast);
  void Reset();  // at rest, whatever it was doing
  void SetInteractivity(bool on);
  void SetLoading(bool on);  // it was asked to turn, and trembles until it may
  void SetBalance(int spins);
  void MoveTo(Object* place, bool inCentre, bool atOnce);
  bool HasSectors() const { return wheel && wheel->Count() > 0; }

  Event<> PlayClicked;

 private:
  void OnPeg();
  void OnLanded();
  void OnPlayClick() { PlayClicked.Raise(); }
  Routine CoUnlock(float after);
  void ShowWords();
  void Blur(float value);

  Ref<shell::PrizeWheel> wheel = field("wheel");
  Ref<Button> play = field("play");
  Ref<Text> count = field("count");
  Ref<Object> badge = field("badge"), label = field("label");
  Ref<Image> light = field("light");
  float blur = field("blur", 14.0f), blurred = 0;
  Tween sharpening;
  std::vector<Color> colors = field("colors");
  Ref<LockItemSecretWheel> lock = field("lock");
  float labelScale = field("labelScale", 2.1f);  // beside the middle, where the ring is small
  bool inCentre = false;
  Tween trembling;
  Sequence moving;
};

}  // namespace features::wheels
