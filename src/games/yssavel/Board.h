#pragma once
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/kit/prizes/PrizeStrip.h"
#include "slots/symbols/FrameAnimation.h"

// What the respins are played on.
namespace games::yssavel {
using namespace slots;

class YssavelCell : public Component {
 public:
  void Show(const std::string& amount, bool isJackpot = false);  // nothing: it is empty
  void Burst() { motion->Play("burst"); }
  void Count();
  Routine CoRaise(std::string extra, std::string value, bool isJackpot);
  void Mark(bool on);
  void Stretch(Vec2 times);

 private:
  void Lay();
  Vec2 stretch{1, 1};
  Ref<Image> sweet = field("sweet"), border = field("border");
  Ref<Text> text = field("text"), added = field("added");
  Ref<Image> jackpot = field("jackpot");  // in place of what is added
  Ref<TweenAnimation> motion = field("motion");
  Ref<FrameAnimation> wins = field("wins");  // the sweet's pictures of its win
};

// Fifteen places, and one reel beside them that brings their prizes.
class YssavelBoard : public Component {
 public:
  void OnCreate() override;
  YssavelCell* Cell(int place) const { return places.at(static_cast<size_t>(place)); }
  PrizeStrip* Reel() const { return reel; }
  void ShowLeft(int left);
  void Clear();
  void Celebrate(bool on);
  void Rest(bool on);  // no respins are left for it
  // Its places are so many times as large: sums lie below their sweets then, or are larger and lie beside them.
  void Stretch(Vec2 times);

 private:
  Template cell = field("cell");
  Ref<Object> grid = field("grid");
  Ref<PrizeStrip> reel = field("reel");
  std::vector<Ref<Image>> pips = field("pips");
  Ref<Image> light = field("light"), plate = field("plate");
  std::vector<Ref<YssavelCell>> places;
  int shown = 0;
};

}  // namespace games::yssavel
