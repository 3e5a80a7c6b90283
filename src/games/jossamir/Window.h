#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "games/jossamir/Jossamir.h"
#include "slots/kit/round/LineSlotView.h"

namespace games::jossamir {

// The round window itself. It calls `Shine` with the colour of each pane that reaches the top.
class JossamirMiniWheel : public Component {
 public:
  using Shine = std::function<void(int colour)>;

  Routine CoTurn(int colour, Shine call);
  void Rest();

 private:
  LineSlotView* View() const { return GetInParents<LineSlotView>(); }
  void Settle();
  void Follow();
  void Light(int pane);

  static constexpr float step = 90, clickStep = 10;
  Ref<Object> disc = field("disc");
  std::vector<Ref<Image>> additionalImages = field("additionalImages");
  std::vector<Curve> spinCurves = field("spinCurves");  // each turn follows one of them at random
  float duration = field("duration", 10.0f), delayBeforeSpin = field("delayBeforeSpin", 0.5f),
        additiveAlphaValue = field("additiveAlphaValue", 0.4f);
  int spinCount = field("spinCount", 2), shown = none;
  float lastClick = 0;
  Shine shine;
};

// The window on the reel. A picture above it shows what it brings, and a text below it how much.
class JossamirSash : public Component {
 public:
  struct Kind {
    std::string picture = field("picture"), text = field("text");
  };
  void Show(const Kind& kind, const std::string& value);
  void Stand(float above, float cell, bool lies);
  JossamirMiniWheel* Wheel() const { return miniWheel; }

 private:
  Ref<Object> frame = field("frame");
  Ref<Image> picture = field("picture");
  Ref<Text> text = field("text");
  Ref<JossamirMiniWheel> miniWheel = field("miniWheel");
};

}  // namespace games::jossamir
