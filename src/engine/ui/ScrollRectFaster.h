#pragma once
#include "engine/ui/ScrollView.h"

namespace engine {

// The lists that players flick through: swipes in quick succession speed each other up, a finger that rests stops the
// list.
class ScrollRectFaster : public ScrollView {
 public:
  void OnLateFrame() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPressForDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnPointerScroll(PointerEvent& event) override;

  Event<bool> ScrollEdgeReached;  // true: the start of the list
  Event<> ScrollDragged;
  Event<> SpringStretching;

  float swipeThresholdVelocity = field("swipeThresholdVelocity", 1000.0f);
  int maxSwipeCount = field("maxSwipeCount", 3);

 protected:
  void OnMoved() override { ScrollDragged.Raise(); }
  void OnEdge(bool horizontalAxis, bool atStart) override;
  void OnStretched() override { SpringStretching.Raise(); }

 private:
  void Hold();
  int swipeCount = 0;
  bool isHolding = false;
  double holdStartTime = 0;
};

}  // namespace engine
