#include "engine/ui/Layout.h"

#include "engine/scene/World.h"

namespace engine {
namespace {

template <class F> void EachController(const Object* object, F&& call) {
  for (size_t i = 0; Component* component = object->ComponentAt(i); ++i)
    if (component->IsEnabled())
      if (auto* one = dynamic_cast<ILayoutController*>(component)) call(*one);
}

bool HasController(const Object* object) {
  bool found = false;
  EachController(object, [&](ILayoutController&) { found = true; });
  return found;
}

bool TakesPart(const Object* object) {  // in the layout of what is above it
  if (HasController(object)) return true;
  for (size_t i = 0; Component* component = object->ComponentAt(i); ++i)
    if (dynamic_cast<ILayoutElement*>(component)) return true;
  return false;
}

void Calculate(Object* object, Axis axis) {
  for (int i = 0; Object* child = object->ChildAt(i); ++i)
    if (child->IsActiveInTree() && TakesPart(child)) Calculate(child, axis);
  EachController(object, [&](ILayoutController& one) {
    Guarded("layout of " + object->Name(), [&] {
      axis == Axis::Horizontal ? one.CalculateLayoutInputHorizontal() : one.CalculateLayoutInputVertical();
    });
  });
}

void Arrange(Object* object, Axis axis) {
  auto run = [&](ILayoutController& one) {
    Guarded("layout of " + object->Name(), [&] { axis == Axis::Horizontal ? one.SetLayoutHorizontal() : one.SetLayoutVertical(); });
  };
  // Who sizes the object itself comes before who fills it.
  EachController(object, [&](ILayoutController& one) { if (!dynamic_cast<ILayoutElement*>(&one)) run(one); });
  EachController(object, [&](ILayoutController& one) { if (dynamic_cast<ILayoutElement*>(&one)) run(one); });
  for (int i = 0; Object* child = object->ChildAt(i); ++i)
    if (child->IsActiveInTree() && TakesPart(child)) Arrange(child, axis);
}

// Knows every object with a controller, and what it looked like when it was last laid out.
class Keeper : public Owner {
 public:
  Keeper() { World::Current().Layout.Subscribe(this, &Keeper::Run); }

  void Mark(Object* object) {
    ++Object::changes;
    if (HasController(object) && !Find(object)) watched.push_back({object, 0});
    for (Object* above = object->Parent(); above && HasController(above); above = above->Parent()) object = above;
    if (HasController(object) && std::find(marked.begin(), marked.end(), Ref<Object>(object)) == marked.end()) marked.push_back(object);
  }

  void Run() {
    if (Object::changes != seen) Settle(nullptr);
    seen = Object::changes;
  }

  // What a layout changes may call for another; a loop that never rests ends here.
  void Settle(const Object* below) {
    for (int round = 0; round < 4; ++round) {
      Notice(below);
      std::vector<Ref<Object>> now;
      for (auto& one : marked)
        if (one && (!below || one->IsBelow(below))) now.push_back(one);
      std::erase_if(marked, [&](const auto& one) { return !one || !below || one->IsBelow(below); });
      if (now.empty()) return;
      for (auto& one : now)
        if (Object* object = one) Lay(object);
    }
  }

  void Lay(Object* object) {
    if (!object->IsActiveInTree()) return;
    for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
      Calculate(object, axis);
      Arrange(object, axis);
    }
    for (auto& one : watched)
      if (one.object && one.object->IsBelow(object)) one.looks = LooksOf(one.object);
  }

 private:
  struct Watched {
    Ref<Object> object;
    uint64_t looks;
  };

  Watched* Find(const Object* object) {
    for (auto& one : watched)
      if (one.object.Get() == object) return &one;
    return nullptr;
  }

  // The sizes that a layout depends on, of the object and its children, as one number.
  static uint64_t LooksOf(const Object* object) {
    uint64_t sum = object->Structure();
    auto add = [&](Vec2 size) { sum = (sum ^ std::bit_cast<uint64_t>(size)) * 0x9E3779B97F4A7C15u, sum ^= sum >> 29; };
    add(object->Size());
    for (int i = 0; Object* child = object->ChildAt(i); ++i)
      if (child->IsActive()) add(child->Size());
    return sum;
  }

  void Notice(const Object* below) {
    bool gone = false;
    for (size_t i = 0; i < watched.size(); ++i) {
      Object* object = watched[i].object;
      gone |= !object;
      if (!object || !object->IsActiveInTree() || (below && !object->IsBelow(below))) continue;
      uint64_t looks = LooksOf(object);
      if (std::exchange(watched[i].looks, looks) != looks) Mark(object);
    }
    if (gone) std::erase_if(watched, [](const Watched& one) { return !one.object; });
  }

  std::vector<Watched> watched;
  std::vector<Ref<Object>> marked;
  uint64_t seen = 0;
};

Keeper& TheKeeper() { return World::Current().Service<Keeper>(); }

}  // namespace

namespace layout {

void Mark(Object* object) { TheKeeper().Mark(object); }

void Rebuild(Object* object) {
  if (!object) return;
  TheKeeper().Lay(object);
  TheKeeper().Settle(object);
}

void Refresh(const Object* below) { TheKeeper().Settle(below); }

Wish WishOf(const Object* object, Axis axis) {
  Wish wish;
  int priorities[3] = {std::numeric_limits<int>::min(), priorities[0], priorities[0]};
  for (size_t i = 0; Component* component = object->ComponentAt(i); ++i) {
    auto* element = component->IsEnabled() ? dynamic_cast<ILayoutElement*>(component) : nullptr;
    if (!element) continue;
    Wish one = element->GetWish(axis);
    int priority = element->LayoutPriority(), which = 0;
    for (float Wish::*part : {&Wish::min, &Wish::preferred, &Wish::flexible}) {
      int& best = priorities[which++];
      if (one.*part < 0 || priority < best) continue;
      wish.*part = priority > best ? one.*part : std::max(wish.*part, one.*part);
      best = priority;
    }
  }
  return wish;
}

}  // namespace layout
}  // namespace engine
