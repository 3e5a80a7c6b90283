#pragma once
#include <array>
#include <functional>
#include <vector>

#include "engine/base/Random.h"
#include "engine/ui/Graphic.h"

namespace games::pennavor {
using namespace engine;

// Dice that roll over the chart. What they will show is known before they roll. So each die is drawn by the way that it
// still has to go to its place: this way says how far it is turned from its final position.
class Dice : public Graphic {
 public:
  static std::vector<int> FacesFor(int steps, Random& random);  // one to three dice that show up to 18 steps together

  void Show(const std::vector<int>& faces);     // shows the dice in the air
  Routine CoRoll(std::function<void()> lands);  // calls `lands` when the first die touches the chart
  void Hide();
  void Clear();
  Vec2 StartOf(int die, int count) const;  // where a die hangs in the air, on the screen

  void OnFrame() override;
  void Paint(Painter& painter, Area area) override;

 private:
  struct One {
    std::array<int, 6> faces;  // its final position: the faces in front, behind, left, right, above and below
    Vec2 rest;
    float heading, delay, twist;
  };
  Vec2 RestOf(int die, int count) const;
  void PaintOne(Painter& painter, const One& one) const;
  float WayLeft(const One& one) const;  // from 1 at the start to 0 at the end

  float side = field("side", 58.0f), way = field("way", 250.0f), gap = field("gap", 104.0f);
  float duration = field("duration", 1.5f);
  std::vector<One> dice;
  float time = 0, hover = 0, shown = 0;
  bool isRolling = false;
};

}  // namespace games::pennavor
