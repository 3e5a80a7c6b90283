#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "slots/config/SlotLines.h"
#include "slots/view/SlotLine.h"

namespace slots {

// Draws the win lines of a game over its reels, each in its colour.
class SlotWinLines : public Component {
 public:
  void OnCreate() override;

  virtual void ShowLine(int index, bool autoHide, bool isFast);
  virtual void HideLine(int index, bool isFast);
  virtual void HideLineImmediately(int index);
  virtual void HideAllLines();
  virtual void HideAllLinesImmediately();
  virtual void OnClick(int id);  // shows the line for a while, unless the reels turn

  bool IsLineShown(int index) const { return GetLine(index) && GetLine(index)->IsShown(); }
  SlotLine* GetLine(int index) const;  // nullptr if there is no such line
  void ApplyTimings(float showDuration, float hideDuration);

  bool IsSpinning = false;
  Event<int> LineButtonClicked;

 private:
  Ref<ILines> linesConfig = field("linesConfig");
  Template lineTemplate = field("line");
  // The parent of the lines; by default the component's own object.
  Ref<Object> linesContainer = field("linesContainer");
  std::vector<Ref<SlotLine>> lines;
};

}  // namespace slots
