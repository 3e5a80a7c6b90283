#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Action.h"
#include "engine/ui/Selectable.h"

namespace engine {

class ToggleGroup;

// A switch. Data: those of Selectable, "isOn", "graphic" and "offGraphic" (objects that are shown while it is on, or
// off), "group" (a ToggleGroup, of which one toggle is on), "onChange" (gets the new value).
class Toggle : public Selectable, public IPointerClick {
 public:
  void OnEnable() override;
  void OnDisable() override;

  bool IsOn() const { return isOn; }
  void SetOn(bool on);
  void SetOnSilently(bool on);  // without telling anybody
  Event<bool> Changed;

  void OnPointerClick(PointerEvent& event) override;
  void SetGroup(ToggleGroup* value);

 private:
  friend class ToggleGroup;
  void Set(bool on, bool tell);
  void Show();
  bool isOn = field("isOn", false);
  Ref<Object> graphic = field("graphic"), offGraphic = field("offGraphic");
  Ref<ToggleGroup> group = field("group");
  Actions onChange = field("onChange");
};

// On the words beside a toggle: a tap on them does the same as one on "toggle", unless it is on a link.
class ToggleLabel : public Component, public IPointerClick {
 public:
  void OnPointerClick(PointerEvent& event) override;

 private:
  Ref<Toggle> toggle = field("toggle");
};

// Lets only one of its toggles be on. The player can't switch this one off, unless "allowOff" is set.
class ToggleGroup : public Component {
 public:
  bool allowOff = field("allowOff", false);
  Toggle* Active() const;

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> toggles;
};

}  // namespace engine
