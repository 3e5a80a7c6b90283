#pragma once
#include "engine/scene/Template.h"
#include "slots/config/SlotLines.h"
#include "slots/view/LineButtons.h"
#include "slots/view/SlotLine.h"

namespace slots {

// Draws the win lines of a game over its reels, each in its colour, and lights their plates. The game says when.
class SlotWinLines : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

  virtual void ShowLine(int index, bool autoHide, bool isFast);
  virtual void HideLine(int index, bool isFast);
  virtual void HideLineImmediately(int index);
  virtual void HideAllLines();
  virtual void HideAllLinesImmediately();
  virtual void OnClick(int id);  // shows the line for a while, unless the reels turn

  void SetPlateHighlighted(int lineId, bool highlighted);
  bool IsLineShown(int index) const { return GetLine(index) && GetLine(index)->IsShown(); }
  SlotLine* GetLine(int index) const;  // nothing for an index outside
  void ApplyTimings(float showDuration, float hideDuration);

  bool IsSpinning = false;
  Event<int> LineButtonClicked;

 private:
  void SnapEndpoints();
  void OnPlateClicked(int id) { OnClick(id); }

  Ref<ILines> linesConfig = field("linesConfig");
  Template lineTemplate = field("line");
  Ref<Object> linesContainer = field("linesContainer");  // nothing: the own object
  std::vector<std::shared_ptr<LineButtons>> lineButtons = field("lineButtons");
  bool snapEndpointsToButtons = field("snapEndpointsToButtons", false);  // lines end on their plates
  std::optional<Effect> plateHighlight = maybe("plateHighlight");        // without one plates never light
  std::vector<Ref<SlotLine>> lines;
  std::map<int, LineButtons*> buttonsByLineId;
};

// A line that starts on its plate leaves it level, and ends level at the mirrored place on the other side.
void ApplyPlateEndpoints(std::vector<Vec2>& points, Vec2 plate);

}  // namespace slots
