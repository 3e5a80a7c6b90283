#pragma once
#include <optional>
#include <span>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/ButtonStates.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ILoading.h"
#include "engine/ui/Pointer.h"

namespace engine {

// The base of controls: states and how they show. Data: "interactable", "target" (the graphic that shows the state;
// left out: the one on the own object), "transition" (none, color, pictures, scale), "colors", "pictures" (with "scale"
// too), "pressedScale".
class Selectable : public Component,
                   public IPointerDown,
                   public IPointerUp,
                   public IPointerEnter,
                   public IPointerExit,
                   public ISelect,
                   public ILoading {
 public:
  enum class State { Normal, Highlighted, Pressed, Selected, Disabled };
  enum class Transition { None, Color, Pictures, Scale };

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  bool IsSwitchedOn() const { return interactable; }  // its own flag alone: a group above may still sleep
  void SetInteractable(bool on);
  bool IsInteractable() const;        // its own flag and all groups above allow it, and it waits for no answer
  void SetLoading(bool on) override;  // asleep, whatever its own flag says meanwhile
  State CurrentState() const;

  Graphic* Target() const { return target; }
  void SetTarget(Graphic* graphic);
  const ColorBlock& GetColors() const { return colors; }
  void SetColors(const ColorBlock& value);
  void Select();

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override;
  virtual void OnGroupsChanged() { ShowState(); }  // a group above changed what it lets through

 protected:
  // Shows a state; `instant` without any motion. Subclasses replace or extend it.
  virtual void DoTransition(State state, bool instant);
  void ShowState(bool instant = false);

 private:
  void ShowPicture(State state);
  bool interactable = field("interactable", true);
  int waits = 0;
  Ref<Graphic> target = field("target");
  Transition transition = field("transition", Transition::Color);
  ColorBlock colors = field("colors");
  PictureStates pictures = field("pictures");
  float pressedScale = field("pressedScale", 0.94f);
  std::optional<PicturePtr> ownPicture;
  std::optional<Vec2> ownScale;
  std::optional<State> shown;
  bool inside = false, pressed = false, selected = false;
  Tween tint;
};

constexpr EnumName<Selectable::Transition> transitionNames[] = {{Selectable::Transition::None, "none"},
                                                                {Selectable::Transition::Color, "color"},
                                                                {Selectable::Transition::Pictures, "pictures"},
                                                                {Selectable::Transition::Scale, "scale"}};
constexpr std::span<const EnumName<Selectable::Transition>> NamesOf(Selectable::Transition) { return transitionNames; }

}  // namespace engine
