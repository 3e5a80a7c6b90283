#pragma once
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/TypeName.h"
#include "engine/scene/RectTransform.h"

namespace engine {

class Component;
class World;
struct TemplateNode;

enum class Inactive { Skip, Include };

// A node of the scene: a name, a rectangle, components and children. Made by templates, or by code through `New`.
// Searches go by class or by interface, depth first in the order of siblings, and begin with the object itself.
class Object : public Owner {
 public:
  explicit Object(std::string name);
  ~Object() override;

  static Object* New(std::string name, Object* parent);  // without a parent: a root of the current scene
  Object* Copy(Object* parent) const;  // built anew from the template it came from, at its present place and size

  const std::string& Name() const { return name; }
  void SetName(std::string text) { name = std::move(text); }
  std::string Path() const;  // for logs: "Pages/Lobby/Tile"

  // ---- tree
  Object* Parent() const { return parent; }
  std::vector<Object*> Children() const;  // a snapshot: they may be moved or destroyed while you walk it
  int ChildCount() const { return static_cast<int>(children.size()); }
  Object* ChildAt(int index) const { return index >= 0 && index < ChildCount() ? children[index].get() : nullptr; }
  Object* Child(std::string_view path) const;  // "Buttons/Ok"; nullptr when absent
  bool IsBelow(const Object* other) const;     // or the same
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirst() { SetSiblingIndex(0); }
  void SetAsLast() { SetSiblingIndex(std::numeric_limits<int>::max()); }
  void SetParent(Object* newParent, bool keepPlace = false);  // `keepPlace`: it stays where it is on the screen
  void SurviveSceneLoads();  // of an object at the top of a scene: it and all below stay when another is loaded

  // ---- active
  bool IsActive() const { return active; }              // its own flag
  bool IsActiveInTree() const { return activeInTree; }  // so are all objects above it
  void SetActive(bool on);
  bool IsShown() const { return shown; }  // not hidden, and no object above it; pages that were left stay active
  void CheckShown();
  void Destroy();  // hooks run now, references read as nullptr from now on, the memory goes at the end of the frame

  // ---- place. The rectangle's own values, each with its setter; what is derived from them follows.
  const RectTransform& Rect() const { return rect; }
  void SetRect(const RectTransform& values);
  void SetPosition(Vec2 position) { Change(rect.position, position); }
  void SetAnchors(Vec2 min, Vec2 max) {
    Change(rect.anchorMin, min);
    Change(rect.anchorMax, max);
  }
  void SetPivot(Vec2 pivot) { Change(rect.pivot, pivot); }
  void SetRectSize(Vec2 size) { Change(rect.size, size); }  // what is added to the anchored span
  void SetScale(Vec2 scale) { Change(rect.scale, scale); }
  void SetScale(float scale) { SetScale(Vec2{scale, scale}); }
  void SetRotation(float degrees) { Change(rect.rotation, degrees); }

  Vec2 Size() const;           // of its area
  void SetSize(Vec2 size);     // whatever its anchors are
  Area LocalArea() const;      // in its own space, where the pivot is (0, 0)
  Vec2 LocalPosition() const;  // of its pivot, seen from the parent's pivot
  void SetLocalPosition(Vec2 place);
  Vec2 OffsetMin() const;  // of its lower left corner from the anchored one
  Vec2 OffsetMax() const;  // of its upper right corner
  void SetOffsets(Vec2 min, Vec2 max);
  const Matrix& World() const;  // from its own space to the root canvas
  Vec2 WorldPosition() const { return World()({0, 0}); }
  void SetWorldPosition(Vec2 place);
  Vec2 WorldCenter() const { return World()(LocalArea().Center()); }
  Vec2 ToLocal(Vec2 world) const { return World().Inverse()(world); }
  uint32_t Version() const;                         // changes whenever its place on the screen or its size does
  uint32_t Structure() const { return structure; }  // changes when children come, go, move or switch
  // Both only grow: with each change of what shows, and with each of what layouts go by, hidden or not.
  static inline uint64_t changes = 0, arranged = 0;
  void Redraw() const {  // it looks different now
    if (activeInTree && shown) ++changes;
  }
  void SetRootArea(Vec2 size, Matrix toScreen = {});  // of a root canvas: the size is given from outside

  // ---- components
  Component* Add(std::unique_ptr<Component> component);
  template <class T> T* Add() { return static_cast<T*>(Add(std::make_unique<T>())); }
  std::vector<Component*> Components() const;  // a snapshot
  Component* ComponentAt(size_t index) const { return index < components.size() ? components[index].get() : nullptr; }
  Owner* Part(size_t index) const override;
  template <class T> T* Get() const;
  template <class T> std::vector<T*> GetAll() const;
  template <class T> T* GetInParents() const;  // the nearest, its own first; also in inactive ones
  template <class T> T* GetBelow(Inactive inactive = Inactive::Skip) const;
  template <class T> std::vector<T*> GetAllBelow(Inactive inactive = Inactive::Skip) const;

  // ---- what is used at once must be there: an AbsentReference says what isn't, and ends no more than this step
  Object* NeedChild(std::string_view path) const;
  template <class T> T* Need() const { return Sure(Get<T>()); }
  template <class T> T* NeedInParents() const { return Sure(GetInParents<T>()); }
  template <class T> T* NeedBelow(Inactive inactive = Inactive::Skip) const { return Sure(GetBelow<T>(inactive)); }

 private:
  friend class engine::World;
  friend class Component;
  friend class Template;
  void Spread(bool parentActive, std::vector<Ref<Component>>& changed);
  bool FindShown() const;
  void SpreadShown(std::vector<Ref<Component>>& changed);
  template <class V> void Change(V& value, const V& wanted) {
    if (value == wanted) return;
    value = wanted;
    Dirty();
  }
  void Dirty();
  void Update() const;
  void Rearrange();  // its children
  std::unique_ptr<Object> Detach();
  void Attach(std::unique_ptr<Object> child);
  template <class T> void Collect(std::vector<T*>& found, Inactive inactive, bool first) const;
  template <class T> T* Sure(T* found) const {
    if (!found) TellAbsent(TypeName(typeid(T)));
    return found;
  }
  [[noreturn]] void TellAbsent(std::string_view what) const;

  std::string name;
  Object* parent = nullptr;
  std::vector<std::unique_ptr<Object>> children;
  std::vector<std::unique_ptr<Component>> components;
  bool active = true, activeInTree = false, shown = true, survives = false, destroyed = false, leaving = false;
  RectTransform rect;
  mutable bool dirty = true;
  mutable Vec2 area;
  mutable Matrix world;
  mutable uint32_t version = 1;
  uint32_t structure = 1;
  std::optional<std::pair<Vec2, Matrix>> rootArea;
  std::shared_ptr<const struct TemplateNode> source;  // what it was built from
};

template <class T> T* Object::Get() const {
  for (const auto& component : components)
    if (T* found = CastTo<T>(component.get())) return found;
  return nullptr;
}

template <class T> std::vector<T*> Object::GetAll() const {
  std::vector<T*> found;
  for (const auto& component : components)
    if (T* one = CastTo<T>(component.get())) found.push_back(one);
  return found;
}

template <class T> T* Object::GetInParents() const {
  for (const Object* object = this; object; object = object->parent)
    if (T* found = object->template Get<T>()) return found;
  return nullptr;
}

template <class T> void Object::Collect(std::vector<T*>& found, Inactive inactive, bool first) const {
  if (destroyed || (inactive == Inactive::Skip && !activeInTree)) return;
  for (const auto& component : components)
    if (T* one = CastTo<T>(component.get())) {
      found.push_back(one);
      if (first) return;
    }
  for (const auto& child : children) {
    child->Collect(found, inactive, first);
    if (first && !found.empty()) return;
  }
}

template <class T> T* Object::GetBelow(Inactive inactive) const {
  std::vector<T*> found;
  Collect(found, inactive, true);
  return found.empty() ? nullptr : found.front();
}

template <class T> std::vector<T*> Object::GetAllBelow(Inactive inactive) const {
  std::vector<T*> found;
  Collect(found, inactive, false);
  return found;
}

}  // namespace engine
