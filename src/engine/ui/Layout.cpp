/*
 * Finds the objects whose layout is out of date and arranges them anew. Marks from outside and a
 * comparison of remembered sizes feed one list; Settle empties it and lays out each entry with
 * what takes part below it, either in the Layout phase through Run or at once through Rebuild and
 * Refresh. A pass finishes the widths before it begins the heights, and for each axis it gathers
 * the wishes before it places anything. Afterwards the new sizes are remembered, so that the
 * layout's own work does not count as a change.
 */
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

// An ILayoutElement counts even while it is disabled, whereas HasController asks for an enabled
// one. Where this is false the walk down stops, so a controller further below is laid out only if
// it is marked itself.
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
      if (axis == Axis::Horizontal) one.CalculateLayoutInputHorizontal();
      else one.CalculateLayoutInputVertical();
    });
  });
}

void Arrange(Object* object, Axis axis, std::vector<Object*>& arranged) {
  bool any = false;
  auto run = [&](ILayoutController& one) {
    any = true;
    Guarded("layout of " + object->Name(), [&] {
      if (axis == Axis::Horizontal) one.SetLayoutHorizontal();
      else one.SetLayoutVertical();
    });
  };
  // Controllers that size the object itself come before those that fill it.
  EachController(object, [&](ILayoutController& one) {
    if (!dynamic_cast<ILayoutElement*>(&one)) run(one);
  });
  EachController(object, [&](ILayoutController& one) {
    if (dynamic_cast<ILayoutElement*>(&one)) run(one);
  });
  if (any) arranged.push_back(object);
  for (int i = 0; Object* child = object->ChildAt(i); ++i)
    if (child->IsActiveInTree() && TakesPart(child)) Arrange(child, axis, arranged);
}

// Knows every object with a controller, and what it looked like when it was last laid out.
class Keeper : public Owner {
 public:
  Keeper() { World::Current().Layout.Subscribe(this, &Keeper::Run); }

  void Mark(Object* object) {
    // Run does nothing until this counter has moved.
    ++Object::arranged;
    if (HasController(object)) Watch(object);
    // Climbs while the parent has a controller, since a changed wish can alter the sizes in the
    // groups above. For a text in a row in a column, the column gets marked.
    for (Object* above = object->Parent(); above && HasController(above); above = above->Parent()) object = above;
    if (HasController(object) && std::find(marked.begin(), marked.end(), Ref<Object>(object)) == marked.end())
      marked.push_back(object);
  }

  void Run() {
    if (Object::arranged != seen) Settle(nullptr);
    // Read after Settle, so that marks made during the layout do not set off another one in the
    // next frame.
    seen = Object::arranged;
  }

  // What a layout changes may call for another; a loop that never rests ends here.
  void Settle(const Object* below) {
    for (int round = 0; round < 4; ++round) {
      Notice(below);
      std::vector<Ref<Object>> now;
      for (auto& one : marked)
        if (one && (!below || one->IsBelow(below))) now.push_back(one);
      // The list is cleared before the layout runs, because Lay can lead to new marks, which then
      // wait for the next round. Marks outside `below` stay for a later call.
      std::erase_if(marked, [&](const auto& one) { return !one || !below || one->IsBelow(below); });
      if (now.empty()) return;
      for (auto& one : now)
        if (Object* object = one) Lay(object);
    }
  }

  void Force(Object* object) {
    // Enters the list without the climb in Mark, so that the work begins at this object and not at
    // a group above it.
    marked.push_back(object);
    Settle(object);
  }

 private:
  void Lay(Object* object) {
    if (!object->IsActiveInTree()) return;
    std::vector<Object*> arranged;
    // A height can depend on the final width, as in a text that wraps, so the widths are placed
    // before any height is calculated.
    for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
      arranged.clear();
      Calculate(object, axis);
      Arrange(object, axis, arranged);
    }
    for (Object* one : arranged)
      if (auto found = index.find(one->GetHandle().slot); found != index.end())
        watched[found->second].looks = LooksOf(one);
  }

  struct Watched {
    Ref<Object> object;
    uint64_t looks;
  };

  void Watch(Object* object) {
    auto [place, fresh] = index.emplace(object->GetHandle().slot, watched.size());
    // Looks of 0 will hardly match a real sum, so the next Notice marks the newcomer.
    if (fresh) watched.push_back({object, 0});
    else if (watched[place->second].object.Get() != object)
      watched[place->second] = {object, 0};  // it took the slot over
  }

  // The sizes that a layout depends on, of the object and its children, as one number.
  static uint64_t LooksOf(const Object* object) {
    uint64_t sum = object->Structure();
    auto add = [&](Vec2 size) {
      // Multiplying at each step makes the order count: two children that swap their sizes give
      // another number.
      sum = (sum ^ std::bit_cast<uint64_t>(size)) * 0x9E3779B97F4A7C15u;
      sum ^= sum >> 29;
    };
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
      // Skipped objects keep their old looks, so a change made while they were hidden or outside
      // `below` is still noticed later.
      if (!object || !object->IsActiveInTree() || (below && !object->IsBelow(below))) continue;
      uint64_t looks = LooksOf(object);
      if (std::exchange(watched[i].looks, looks) != looks) Mark(object);
    }
    if (!gone) return;
    // Erasing shifts the places of the others, so the index has to be built again.
    std::erase_if(watched, [](const Watched& one) { return !one.object; });
    index.clear();
    for (size_t i = 0; i < watched.size(); ++i) index[watched[i].object.GetHandle().slot] = i;
  }

  std::vector<Watched> watched;
  std::unordered_map<uint32_t, size_t> index;  // from an object's slot to its place in there
  std::vector<Ref<Object>> marked;
  uint64_t seen = 0;
};

Keeper& TheKeeper() { return World::Current().Service<Keeper>(); }

}  // namespace

namespace layout {

void Mark(Object* object) { TheKeeper().Mark(object); }

// Null does nothing here; Mark needs an object.
void Rebuild(Object* object) {
  if (object) TheKeeper().Force(object);
}

void Refresh(const Object* below) { TheKeeper().Settle(below); }

// Each of the three parts is decided separately, and a part below 0 does not compete. If a text of
// priority 0 asks for min 0 and preferred 80, and an element of priority 1 only for preferred 120,
// the result is min 0 and preferred 120. At equal priority the larger length wins.
SizeHint SizeHintOf(const Object* object, Axis axis) {
  SizeHint hint;
  int priorities[3] = {std::numeric_limits<int>::min(), priorities[0], priorities[0]};
  for (size_t i = 0; Component* component = object->ComponentAt(i); ++i) {
    auto* element = component->IsEnabled() ? dynamic_cast<ILayoutElement*>(component) : nullptr;
    if (!element) continue;
    SizeHint one = element->GetSizeHint(axis);
    int priority = element->LayoutPriority(), which = 0;
    for (float SizeHint::* part : {&SizeHint::min, &SizeHint::preferred, &SizeHint::flexible}) {
      int& best = priorities[which++];
      if (one.*part < 0 || priority < best) continue;
      hint.*part = priority > best ? one.*part : std::max(hint.*part, one.*part);
      best = priority;
    }
  }
  return hint;
}

}  // namespace layout
}  // namespace engine
