/*
 * Declares two draggable controls: one holds a number between two bounds, the other the place
 * within a longer list. In both, the public setters go through a private Set, whose second
 * argument is true for SetValue and false for SetValueSilently. Apart from grip, the private
 * fields take their starting values from the object's data.
 */
#pragma once
#include <span>

#include "engine/ui/Action.h"
#include "engine/ui/Selectable.h"

namespace engine {

enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
constexpr EnumName<Direction> directionNames[] = {{Direction::LeftToRight, "leftToRight"},
                                                  {Direction::RightToLeft, "rightToLeft"},
                                                  {Direction::BottomToTop, "bottomToTop"},
                                                  {Direction::TopToBottom, "topToBottom"}};
// Only the type of the argument matters, as it picks the overload; its value isn't used.
constexpr std::span<const EnumName<Direction>> NamesOf(Direction) { return directionNames; }

// Data: those of Selectable, "min", "max", "value", "whole" (numbers only), "direction", "fill" (an object whose
// anchors, or whose filled picture, follow the value), "handle" (an object that moves along its parent), "onChange".
class Slider : public Selectable, public IDrag {
 public:
  void OnEnable() override;

  float GetValue() const { return value; }
  void SetValue(float wanted) { Set(wanted, true); }
  void SetValueSilently(float wanted) { Set(wanted, false); }
  // An empty or reversed range gives 0 instead of dividing by zero. With bounds 10 and 20, a value
  // of 15 gives 0.5.
  float GetNormalized() const { return high > low ? (value - low) / (high - low) : 0; }
  // The inverse of GetNormalized: with bounds 10 and 20, a part of 0.25 asks for 12.5. It goes
  // through SetValue, so it isn't silent.
  void SetNormalized(float part) { SetValue(low + (high - low) * part); }
  float Min() const { return low; }
  float Max() const { return high; }
  void SetRange(float min, float max);
  Event<float> Changed;
  Event<> DragBegun, DragEnded;

  void OnPointerDown(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override { DragBegun.Raise(); }
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override { DragEnded.Raise(); }

 private:
  void Set(float wanted, bool tell);
  void Show();
  void Follow(const PointerEvent& event);
  float low = field("min", 0.0f), high = field("max", 1.0f), value = field("value", 0.0f);
  bool whole = field("whole", false);
  Direction direction = field("direction", Direction::LeftToRight);
  Ref<Object> fill = field("fill"), handle = field("handle");
  Actions onChange = field("onChange");
};

// The place and the share of a long list that shows. Data: "handle", "direction", "value", "size".
class Scrollbar : public Selectable, public IDrag {
 public:
  void OnEnable() override;
  float GetValue() const { return value; }
  void SetValue(float wanted) { Set(wanted, true); }
  void SetValueSilently(float wanted) { Set(wanted, false); }
  float GetSize() const { return size; }
  void SetSize(float part);
  Event<float> Changed;

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;

 private:
  void Set(float wanted, bool tell);
  void Show();
  float value = field("value", 0.0f), size = field("size", 0.2f), grip = 0;
  Direction direction = field("direction", Direction::LeftToRight);
  Ref<Object> handle = field("handle");
};

}  // namespace engine
