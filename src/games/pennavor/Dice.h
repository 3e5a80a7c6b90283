#pragma once
#include <array>
#include <functional>
#include <vector>

#include "engine/base/Random.h"
#include "engine/ui/Graphic.h"

namespace games::pennavor {
using namespace engine;

// Dice that roll over the chart. What they show is decided before, so each is thrown backwards from where it comes to
// rest: the way that is left tells how far it still has to tumble.
class Dice : public Graphic {
 public:
  static std::vector<int> FacesFor(int steps, Random& random);  // one to three of them, up to 18 steps

  void Show(const std::vector<int>& faces);     // they hang in the air
  Routine CoRoll(std::function<void()> lands);  // it is told of the first that touches the chart
  void Hide();
  void Clear();
  Vec2 StartOf(int die, int count) const;  // on the screen

  void OnFrame() override;
  void Paint(Painter& painter, Area area) override;

 private:
  struct One {
    std::array<int, 6> faces;  // towards where it rolls and back, left and right, up and down, once it lies
    Vec2 rest;
    float heading, delay, twist;
  };
  Vec2 RestOf(int die, int count) const;
  void PaintOne(Painter& painter, const One& one) const;
  float WayLeft(const One& one) const;  // 1 to 0

  float side = field("side", 58.0f), way = field("way", 250.0f), gap = field("gap", 104.0f);
  float duration = field("duration", 1.5f);
  std::vector<One> dice;
  float time = 0, hover = 0, shown = 0;
  bool isRolling = false;
};

}  // namespace games::pennavor
