/*
 * Keeps the scene tree and what follows from it: which objects are active, which are shown and
 * where they lie. Changes of activity or visibility first settle the flags of the whole subtree
 * and gather the components concerned; only then do hooks run, through World's Wake and Sleep or
 * OnShown. Places are computed lazily: a changed rectangle marks its object and those below as
 * dirty, and the next read recomputes from the parent down. An object owns its children and
 * components, World owns the roots, and destroyed objects are handed to World.
 */
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

namespace engine {

Object::Object(std::string name) : name(std::move(name)) {}
Object::~Object() = default;

Object* Object::New(std::string name, Object* parent) {
  auto object = std::make_unique<Object>(std::move(name));
  Object* made = object.get();
  if (parent) parent->Attach(std::move(object));
  else engine::World::Current().AddRoot(std::move(object));
  // Needed before Spread, which counts a visible change only for shown objects. The list stays
  // empty, as a new object has no components to wake.
  made->shown = made->FindShown();
  std::vector<Ref<Component>> none;
  made->Spread(!parent || parent->activeInTree, none);
  return made;
}

Object* Object::Copy(Object* newParent) const {
  if (!source) {
    MQLogger::LogError(Path() + " was made by code and can't be copied");
    return nullptr;
  }
  return Template(source).Build(newParent, [this](Object& copy) {
    copy.SetRect(rect);
    copy.active = active;
  });
}

std::string Object::Path() const { return parent ? parent->Path() + "/" + name : name; }

// ---- tree

std::vector<Object*> Object::Children() const {
  std::vector<Object*> all;
  all.reserve(children.size());
  for (const auto& child : children) all.push_back(child.get());
  return all;
}

Object* Object::Child(std::string_view path) const {
  const Object* at = this;
  while (!path.empty()) {
    std::string_view step = path.substr(0, path.find('/'));
    // "Buttons/Ok" gives the step "Buttons" and drops 8 characters, leaving "Ok"; there `min`
    // keeps the cut at 2, not 3. An empty path yields the object itself, and of equal names the
    // first sibling wins.
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    auto next =
        std::find_if(at->children.begin(), at->children.end(), [&](const auto& child) { return child->name == step; });
    if (next == at->children.end()) return nullptr;
    at = next->get();
  }
  return const_cast<Object*>(at);
}

Object* Object::NeedChild(std::string_view path) const {
  Object* found = Child(path);
  if (!found) TellAbsent(path);
  return found;
}

void Object::TellAbsent(std::string_view what) const { throw AbsentReference(Path() + " has no " + std::string(what)); }

bool Object::IsBelow(const Object* other) const {
  for (const Object* at = this; at; at = at->parent)
    if (at == other) return true;
  return false;
}

int Object::SiblingIndex() const {
  if (!parent) return 0;
  for (int i = 0; i < parent->ChildCount(); ++i)
    if (parent->children[i].get() == this) return i;
  return 0;
}

void Object::SetSiblingIndex(int index) {
  if (!parent) return;
  auto& all = parent->children;
  int from = SiblingIndex(), to = std::clamp(index, 0, parent->ChildCount() - 1);
  if (from == to) return;
  // With A B C D, moving B from 1 to 3 gives A C D B; moving D from 3 to 1 gives A D B C. The
  // others keep their order.
  if (from < to) std::rotate(all.begin() + from, all.begin() + from + 1, all.begin() + to + 1);
  else std::rotate(all.begin() + to, all.begin() + from, all.begin() + from + 1);
  parent->Rearrange();
}

std::unique_ptr<Object> Object::Detach() {
  auto& all = parent ? parent->children : engine::World::Current().roots;
  auto at = std::find_if(all.begin(), all.end(), [this](const auto& one) { return one.get() == this; });
  if (at == all.end()) return nullptr;
  auto self = std::move(*at);
  all.erase(at);
  (parent ? parent : this)->Rearrange();
  parent = nullptr;
  return self;
}

void Object::Attach(std::unique_ptr<Object> child) {
  child->parent = this;
  // Dirty stops at an object that is already marked, so the mark is cleared to let it start here.
  child->dirty = false;
  child->Dirty();
  children.push_back(std::move(child));
  Rearrange();
}

void Object::Rearrange() {
  ++structure;
  ++arranged;
  Redraw();
}

void Object::SetParent(Object* newParent, bool keepPlace) {
  // A parent from its own subtree is refused: it would make a ring, cut off from the roots.
  if (newParent == parent || destroyed || leaving || (newParent && newParent->IsBelow(this))) return;
  // Read while the old parents still count; it is set again only under the new parent, whose space
  // the local position is measured in.
  Vec2 place = WorldPosition();
  auto self = Detach();
  if (newParent) newParent->Attach(std::move(self));
  else engine::World::Current().AddRoot(std::move(self));
  if (keepPlace) SetWorldPosition(place);
  std::vector<Ref<Component>> changed;
  bool wasActive = activeInTree;
  Spread(!parent || parent->activeInTree, changed);
  if (activeInTree && !wasActive) engine::World::Current().Wake(changed);
  else if (!activeInTree && wasActive) engine::World::Current().Sleep(changed);
  CheckShown();
}

void Object::SurviveSceneLoads() {
  if (parent && parent->parent) MQLogger::LogError(Path() + " stands too deep to survive the loading of a scene");
  survives = true;
}

// ---- active

void Object::Spread(bool parentActive, std::vector<Ref<Component>>& changed) {
  bool now = active && parentActive;
  // Nothing below can change if this object doesn't, so the walk ends. A child switched off itself
  // stays inactive with its whole subtree when the parent wakes.
  if (now == activeInTree) return;
  activeInTree = now;
  ++arranged;
  if (shown) ++changes;
  // Own components go in before those of children, so the list runs parents first.
  for (const auto& component : components) changed.push_back(component.get());
  for (const auto& child : children) child->Spread(now, changed);
}

void Object::SetActive(bool on) {
  if (active == on || destroyed) return;
  active = on;
  std::vector<Ref<Component>> changed;
  Spread(!parent || parent->activeInTree, changed);
  // Counts even under an inactive parent, where Spread finds nothing to change.
  if (parent) ++parent->structure;
  if (on) engine::World::Current().Wake(changed);
  else engine::World::Current().Sleep(changed);
}

bool Object::FindShown() const {
  return (!parent || parent->shown) && std::ranges::none_of(components, [](const auto& one) { return one->Hides(); });
}

void Object::SpreadShown(std::vector<Ref<Component>>& changed) {
  // Relies on the parent's flag being settled already, which is why `shown` flips before the
  // children are visited.
  if (FindShown() == shown) return;
  shown = !shown;
  if (activeInTree) ++changes;
  for (const auto& component : components) changed.push_back(component.get());
  for (const auto& child : children) child->SpreadShown(changed);
}

void Object::CheckShown() {
  std::vector<Ref<Component>> changed;
  SpreadShown(changed);
  // Hooks may destroy components further on in the list; their references then read as nullptr and
  // are skipped. The flag is read at the call, so a hook hears the present state.
  for (auto& component : changed)
    if (Component* one = component; one && one->enabledNow)
      Guarded("OnShown of " + one->host->Name(), [&] { one->OnShown(one->host->shown); });
}

void Object::Destroy() {
  // Set first, so that a hook calling Destroy again on this object returns at once.
  if (std::exchange(destroyed, true)) return;
  auto& world = engine::World::Current();
  std::vector<Ref<Component>> all;
  std::vector<Ref<Object>> objects;
  auto collect = [&] {
    all.clear();
    objects.assign(1, this);
    // Goes by index because the list grows during the walk; parents come before their children.
    for (size_t i = 0; i < objects.size(); ++i) {
      for (const auto& component : objects[i]->components) all.push_back(component.get());
      for (const auto& child : objects[i]->children) objects.push_back(child.get());
    }
  };
  collect();
  world.Sleep(all);
  auto former = all;
  collect();  // what a view gave back meanwhile, to a pool say, lives on; nothing leaves any more
  // What remains are living components that OnDisable hooks moved out of this subtree. They were
  // put to sleep with it and have to be woken again.
  std::erase_if(former, [&](const Ref<Component>& one) { return !one || one->Host()->IsBelow(this); });
  world.Wake(former);
  // SetParent turns such objects down, so OnDestroy hooks can't pull them out.
  for (auto& object : objects) object->leaving = true;
  for (auto& component : all)
    if (Component* one = component; one && std::exchange(one->created, false))
      Guarded("OnDestroy", [&] { one->OnDestroy(); });
  // A loop of its own, after the last OnDestroy, so that those hooks can still reach each other
  // through references.
  for (auto& component : all)
    if (Component* one = component) one->Retire();
  for (auto& object : objects)
    if (Object* one = object) {
      one->destroyed = true;
      one->Retire();
    }
  if (auto self = Detach()) world.goneObjects.push_back(std::move(self));
}

// ---- place

void Object::Dirty() {
  Vec2 span = parent ? parent->area * (rect.anchorMax - rect.anchorMin) : Vec2{};
  // Parent 400 wide, anchors 0 to 1, size -20: the area is 380. A new position leaves it at 380
  // and layouts alone; size -40 gives 360 and counts. A dirty parent's area may be stale, so that
  // counts too.
  if (dirty || rootArea || (parent && parent->dirty) || span + rect.size != area) ++arranged;  // not only moved
  auto spread = [](auto& again, Object& object) -> void {
    // An object that is marked has only marked ones below it, since Update cleans parents first.
    // The walk can end there.
    if (std::exchange(object.dirty, true)) return;
    object.Redraw();
    for (const auto& child : object.children) again(again, *child);
  };
  spread(spread, *this);
}

void Object::Update() const {
  if (!dirty) return;
  dirty = false;
  ++version;
  // A root canvas ignores its own position, anchors, rotation and scale. With 800 x 600 and pivot
  // 0.5 the pivot lies at (400, 300) before the given matrix applies.
  if (rootArea) {
    area = rootArea->first;
    world = rootArea->second * Matrix::Move(area * rect.pivot);
    return;
  }
  Vec2 outer{}, outerPivot{};
  Matrix base;
  if (parent) {
    parent->Update();
    outer = parent->area;
    outerPivot = parent->rect.pivot;
    base = parent->world;
  }
  Vec2 low = outer * rect.anchorMin, span = outer * (rect.anchorMax - rect.anchorMin);
  area = span + rect.size;
  // Along one axis: parent 400 with pivot 0.5, anchors 0.25 to 0.75, size 20, pivot 0.5, position
  // 10. Then low is 100, span 200, area 220, and place 100 + 100 + 10 - 200 = 10. Without a
  // parent, place is just the position.
  Vec2 place = low + span * rect.pivot + rect.position - outer * outerPivot;
  world = base * Matrix::Move(place);
  // Points are scaled first, then rotated, then moved, so both turn and scale go about the pivot.
  if (rect.rotation != 0) world = world * Matrix::Rotate(rect.rotation);
  if (rect.scale != Vec2{1, 1}) world = world * Matrix::Scale(rect.scale);
}

void Object::SetRect(const RectTransform& values) { Change(rect, values); }

Vec2 Object::Size() const {
  Update();
  return area;
}

void Object::SetSize(Vec2 size) {
  // Takes the anchored span off: for 220 over a span of 200, the rectangle's size becomes 20.
  Vec2 span = parent ? parent->Size() * (rect.anchorMax - rect.anchorMin) : Vec2{};
  SetRectSize(size - span);
}

Area Object::LocalArea() const {
  Update();
  return {-(area * rect.pivot), area};
}

Vec2 Object::LocalPosition() const {
  if (!parent) return rect.position;
  Vec2 outer = parent->Size();
  Vec2 span = outer * (rect.anchorMax - rect.anchorMin);
  return outer * rect.anchorMin + span * rect.pivot + rect.position - outer * parent->rect.pivot;
}

// Shifts the position by the distance still missing, so anchors and pivots needn't be solved for.
void Object::SetLocalPosition(Vec2 place) { SetPosition(rect.position + place - LocalPosition()); }

Vec2 Object::OffsetMin() const { return rect.position - rect.size * rect.pivot; }
Vec2 Object::OffsetMax() const { return rect.position + rect.size * (Vec2{1, 1} - rect.pivot); }

void Object::SetOffsets(Vec2 min, Vec2 max) {
  SetRectSize(max - min);
  // Must follow the new size, which it uses: offsets 10 and 50 give size 40, and with pivot 0.5
  // position 30.
  SetPosition(min + rect.size * rect.pivot);
}

const Matrix& Object::World() const {
  Update();
  return world;
}

void Object::SetWorldPosition(Vec2 place) { SetLocalPosition(parent ? parent->ToLocal(place) : place); }

uint32_t Object::Version() const {
  Update();
  return version;
}

void Object::SetRootArea(Vec2 size, Matrix toScreen) {
  // Repeating the same values must not mark the whole tree dirty.
  if (rootArea && rootArea->first == size && rootArea->second == toScreen) return;
  rootArea = {size, toScreen};
  Dirty();
}

// ---- components

std::vector<Component*> Object::Components() const {
  std::vector<Component*> all;
  for (const auto& component : components) all.push_back(component.get());
  return all;
}

Owner* Object::Part(size_t index) const { return index < components.size() ? components[index].get() : nullptr; }

Component* Object::Add(std::unique_ptr<Component> component) {
  Component* added = component.get();
  added->host = this;
  components.push_back(std::move(component));
  // Comes before Wake, so that OnCreate already finds the right `shown` if the new component hides
  // its object. In an inactive object the component waits until Spread gathers it.
  CheckShown();
  if (activeInTree) {
    std::vector<Ref<Component>> one{added};
    engine::World::Current().Wake(one);
  }
  return added;
}

}  // namespace engine
