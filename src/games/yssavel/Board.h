#pragma once
#include <string>
#include <vector>

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "slots/kit/prizes/PrizeStrip.h"
#include "slots/symbols/FrameAnimation.h"

// The boards on which respins are played.
namespace games::yssavel {
using namespace slots;

// One place of a board, with its prize.
class YssavelCell : public Component {
 public:
  void Show(const std::string& amount, bool isJackpot = false);  // an empty `amount` empties the place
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
  Ref<Image> jackpot = field("jackpot");  // shown in place of `added` if a jackpot is added
  Ref<TweenAnimation> motion = field("motion");
  Ref<FrameAnimation> wins = field("wins");  // plays the sweet's pictures when its prize is counted
};

// Fifteen places, and beside them one reel from which their prizes come.
class YssavelBoard : public Component {
 public:
  void OnCreate() override;
  YssavelCell* Cell(int place) const { return places.at(static_cast<size_t>(place)); }
  PrizeStrip* Reel() const { return reel; }
  void ShowLeft(int left);
  void Clear();
  void Celebrate(bool on);
  // Makes the places so many times as large. In taller ones the sums are below the sweets, in wider ones beside them.
  void Stretch(Vec2 times);
  void SetTitled(bool on) { title->SetActive(on); }  // whether it says what its lights count

 private:
  Template cell = field("cell");
  Ref<Object> grid = field("grid"), title = field("title");
  Ref<PrizeStrip> reel = field("reel");
  std::vector<Ref<Image>> pips = field("pips");
  Ref<Image> light = field("light"), plate = field("plate");
  std::vector<Ref<YssavelCell>> places;
  int shown = 0;
};

}  // namespace games::yssavel
