#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "slots/view/SlotWinLines.h"

namespace slots {

// The numbers of the win lines, on both sides of the reels where each line starts and ends. In portrait they are in a
// row below the reels. A tap on a number shows its line.
class LinePlates : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  void ShowFirst(bool on);  // shows or hides the numbers where lines start

 private:
  struct Line {
    Ref<SlotLine> line;
    std::vector<Vec2> points;  // the line as it would be without plates
    float height;              // the height at which its first plate stands
    Ref<Object> first, last;
    bool isLit = false;
  };
  Object* Make(int line);
  void Arrange();
  void Stretch(float times);  // called when the reels become so many times as tall

  Ref<SlotWinLines> lines = field("lines");
  Template plate = field("plate");
  Effect light = field("light");        // the effect on a plate while its line is visible
  float apart = field("apart", 42.0f);  // the distance between plates of lines that start in the same row
  float rowHeight = field("rowHeight", -290.0f), rowApart = field("rowApart", 84.0f),
        rowScale = field("rowScale", 1.5f);
  std::vector<Line> all;
};

// Changes the ends of a line so that it starts on its plate, and ends at the same height on the other side.
void ApplyPlateEndpoints(std::vector<Vec2>& points, Vec2 plate);

// For games with too many lines for plates: shows the number of one line, between arrows to the line before and after
// it, while no round is played.
class LineChooser : public Component {
 public:
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void Choose(int by, bool shows = true);

  Ref<SlotWinLines> lines = field("lines");
  Ref<Button> before = field("before"), after = field("after"), plate = field("plate");
  int count = 0, chosen = 0;
  bool isShown = true;
};

}  // namespace slots
