/*
 * Switches toggles on and off and keeps a group to one that is on. A tap, SetOn and SetOnSilently
 * end in Set, which changes the state and the pictures, then switches off the others and tells the
 * listeners last. A toggle joins its group's list in SetGroup, which OnEnable calls, and leaves it
 * in OnDisable.
 */
#include "engine/ui/Toggle.h"

#include "engine/ui/Text.h"

namespace engine {
namespace {
const Component::Known<Toggle> toggle;
const Component::Known<ToggleGroup> group;
const Component::Known<ToggleLabel> label;
const Action::Known setOn("SetOn", &Toggle::SetOn);
}  // namespace

void Toggle::OnEnable() {
  Selectable::OnEnable();
  if (group) SetGroup(group);
  Show();
}

void Toggle::OnDisable() {
  Selectable::OnDisable();
  if (ToggleGroup* one = group) std::erase_if(one->toggles, [&](const auto& other) { return other.Get() == this; });
}

void Toggle::SetOn(bool on) { Set(on, true); }
void Toggle::SetOnSilently(bool on) { Set(on, false); }

void Toggle::SetGroup(ToggleGroup* value) {
  if (ToggleGroup* before = group)
    std::erase_if(before->toggles, [&](const auto& other) { return other.Get() == this; });
  group = value;
  if (!value) return;
  value->toggles.push_back(this);
  // Whoever joins while on wins over those already there. The loop runs over a copy, as listeners
  // may change the list.
  if (isOn)
    for (auto& other : std::vector(value->toggles))
      if (other && other.Get() != this) other->Set(false, true);
}

void Toggle::OnPointerClick(PointerEvent&) {
  if (IsInteractable()) Set(!isOn, true);
}

void Toggle::Set(bool on, bool tell) {
  if (isOn == on) return;
  ToggleGroup* one = IsActive() ? group.Get() : nullptr;
  auto isOther = [this](const auto& other) { return other && other.Get() != this && other->isOn; };
  // The last one that is on stays on unless allowOff is set. One switched off by another passes,
  // because that other already has isOn set.
  if (one && !on && !one->allowOff && std::ranges::none_of(one->toggles, isOther)) return Show();
  isOn = on;
  Show();
  if (one && on)
    for (auto& other : std::vector(one->toggles))
      if (other && other.Get() != this) other->Set(false, tell);
  if (!tell) return;
  onChange.Run(isOn);
  Changed.Raise(isOn);
}

void Toggle::Show() {
  if (graphic) graphic->SetActive(isOn);
  if (offGraphic) offGraphic->SetActive(!isOn);
}

void ToggleLabel::OnPointerClick(PointerEvent& event) {
  auto* text = Get<Text>();
  if (!text || text->LinkAt(event.place).empty()) toggle->OnPointerClick(event);
}

Toggle* ToggleGroup::Active() const {
  for (const auto& one : toggles)
    if (one && one->isOn) return one;
  return nullptr;
}

}  // namespace engine
