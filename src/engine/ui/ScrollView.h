#pragma once
#include <span>

#include "engine/scene/Component.h"
#include "engine/ui/Slider.h"

namespace engine {

// Moves its content behind a viewport. Data: "content", "viewport" (left out: the own object), "horizontal",
// "vertical", "movement" (unrestricted, elastic, clamped), "elasticity", "inertia", "deceleration" (the part of the
// speed left after a second), "sensitivity" (canvas units a notch of the wheel), "scrollFactor" (of the finger's way),
// "drag" (false: only code moves it), "horizontalBar", "verticalBar", "barVisibility" (permanent, autoHide),
// "onChange".
class ScrollView : public Component, public IDrag, public IPointerDown, public IPointerScroll {
 public:
  enum class Movement { Unrestricted, Elastic, Clamped };
  enum class BarVisibility { Permanent, AutoHide };

  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override;

  Object* Content() const { return content; }
  void SetContent(Object* object);
  Object* Viewport() const { return viewport ? viewport.Get() : Host(); }

  // 0 to 1, from the left and from the bottom.
  Vec2 GetNormalizedPosition() const;
  void SetNormalizedPosition(Vec2 place);
  void SetHorizontalPosition(float part) { SetNormalizedPosition({part, GetNormalizedPosition().y}); }
  void SetVerticalPosition(float part) { SetNormalizedPosition({GetNormalizedPosition().x, part}); }
  Vec2 GetVelocity() const { return velocity; }
  void SetVelocity(Vec2 unitsPerSecond) { velocity = unitsPerSecond; }
  void StopMovement() { velocity = {}; }
  bool IsDragging() const { return dragging; }

  Event<Vec2> Changed;  // once a frame in which the content or a size moved, with the normalised position

  bool Takes() const override { return draggable && content; }
  void OnPointerDown(PointerEvent& event) override;
  void OnPressForDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnPointerScroll(PointerEvent& event) override;

  bool horizontal = field("horizontal", true), vertical = field("vertical", true);
  Movement movement = field("movement", Movement::Elastic);
  float elasticity = field("elasticity", 0.1f);
  bool inertia = field("inertia", true);
  float deceleration = field("deceleration", 0.135f);
  float sensitivity = field("sensitivity", 60.0f);
  float scrollFactor = field("scrollFactor", 1.0f);
  bool draggable = field("drag", true);

 protected:
  virtual void OnMoved() {}                                  // before `Changed`
  virtual void OnEdge(bool horizontalAxis, bool atStart) {}  // the content was pushed past an edge
  virtual void OnStretched() {}                              // dragged in elastic movement
  Area ContentArea() const;                                  // in the viewport's own space
  Area ViewArea() const;
  Vec2 velocity;

 private:
  Vec2 Excess(Vec2 moved) const;  // how far the content, moved by this, would have to go back
  void MoveContent(Vec2 place);
  void Glide(float seconds);
  void ShowBars();
  void OnBarX(float value) { SetHorizontalPosition(value); }
  void OnBarY(float value) { SetVerticalPosition(value); }

  Ref<Object> content = field("content"), viewport = field("viewport");
  Ref<Scrollbar> horizontalBar = field("horizontalBar"), verticalBar = field("verticalBar");
  BarVisibility barVisibility = field("barVisibility", BarVisibility::Permanent);
  Actions onChange = field("onChange");
  bool dragging = false;
  Vec2 dragStart, contentStart, lastPlace;
  Area lastContent, lastView;
};

constexpr EnumName<ScrollView::Movement> movementNames[] = {{ScrollView::Movement::Unrestricted, "unrestricted"},
                                                            {ScrollView::Movement::Elastic, "elastic"},
                                                            {ScrollView::Movement::Clamped, "clamped"}};
constexpr std::span<const EnumName<ScrollView::Movement>> NamesOf(ScrollView::Movement) { return movementNames; }
constexpr EnumName<ScrollView::BarVisibility> barVisibilityNames[] = {
    {ScrollView::BarVisibility::Permanent, "permanent"}, {ScrollView::BarVisibility::AutoHide, "autoHide"}};
constexpr std::span<const EnumName<ScrollView::BarVisibility>> NamesOf(ScrollView::BarVisibility) {
  return barVisibilityNames;
}

}  // namespace engine
