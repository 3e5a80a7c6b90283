/*
 * Switches a component on and off, ends its routines, takes it off its object, and keeps the
 * registry of class names and makers. Removal goes in a fixed order: Sleep, OnDestroy, Retire,
 * then ownership passes to World. Register fills the registry that FindMaker, NameOfClass and
 * ComponentNames read.
 */
#include "engine/scene/Component.h"

#include <cstdio>
#include <cstdlib>

#include "engine/scene/ComponentNames.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

struct Class {
  std::type_index type;
  Component::Maker maker;
};
std::unordered_map<std::string, Class>& Classes() {
  // Built on first use and not freed, so static Known objects can register in whatever order their
  // files are initialised.
  static auto& classes = *new std::unordered_map<std::string, Class>;
  return classes;
}

}  // namespace

Component::~Component() = default;

// These are only reached by classes without a frame hook of their own: they leave the list.
void Component::OnFrame() { wantsFrames = false; }
void Component::OnLateFrame() { wantsLateFrames = false; }

void Component::SetEnabled(bool on) {
  if (enabled == on) return;
  enabled = on;
  if (host) host->Redraw();
  if (host) host->CheckShown();
  // Under an inactive object only the flag changes; hooks wait until the object itself becomes
  // active.
  if (!host || !host->IsActiveInTree()) return;
  std::vector<Ref<Component>> self{this};
  if (on) World::Current().Wake(self);
  else World::Current().Sleep(self);
}

void Component::StopRoutines() {
  if (!routines) return;
  auto all = World::Current().routines;  // ending one may change the list
  for (const auto& routine : all)
    if (routine->owner.GetHandle() == GetHandle()) routine->End();
}

void Component::Destroy() {
  if (!host || IsGone()) return;
  auto& own = host->components;
  auto at = std::find_if(own.begin(), own.end(), [this](const auto& one) { return one.get() == this; });
  if (at == own.end()) return;
  std::vector<Ref<Component>> self{this};
  World::Current().Sleep(self);
  if (std::exchange(created, false)) Guarded("OnDestroy", [&] { OnDestroy(); });
  // Hooks may have added or removed components, which invalidates the first iterator, so the place
  // is looked up again.
  at = std::find_if(own.begin(), own.end(), [this](const auto& one) { return one.get() == this; });
  if (at == own.end()) return;  // a hook destroyed it meanwhile
  Retire();
  // The memory must outlive this call, which may come from one of the component's own methods.
  World::Current().goneComponents.push_back(std::move(*at));
  own.erase(at);
  host->CheckShown();
}

void Component::Register(const std::string& name, const std::type_info& type, Maker maker) {
  auto [entry, fresh] = Classes().emplace(name, Class{type, maker});
  // The same class may register twice under one name; the first maker stays.
  if (fresh || entry->second.type == type) return;
  std::fprintf(stderr, "Two components are called \"%s\": templates could build only one of them.\n", name.c_str());
  std::_Exit(1);
}

Component::Maker Component::FindMaker(std::string_view name) {
  auto found = Classes().find(std::string(name));
  return found == Classes().end() ? nullptr : found->second.maker;
}

std::string Component::NameOfClass(const Component& component) {
  for (const auto& [name, one] : Classes())
    if (one.type == typeid(component)) return name;
  return TypeName(typeid(component));
}

std::vector<std::string> ComponentNames() {
  std::vector<std::string> names;
  for (const auto& [name, one] : Classes()) names.push_back(name);
  std::ranges::sort(names);
  return names;
}

}  // namespace engine
