#pragma once
#include <vector>

#include "engine/scene/Template.h"

namespace engine {

// Objects of one template that are used again and again. A resting one is switched off and stands below the pool's
// home.
class ObjectPool : public Owner {
 public:
  ObjectPool(Template source, Object* home) : source(std::move(source)), home(home) {}

  void Prepare(int count);          // so that many rest from now on, at least
  template <class T> T* Sample() {  // one that rests, to read what the template says
    Prepare(1);
    return resting.empty() ? nullptr : resting.back()->GetBelow<T>(Inactive::Include);
  }
  Object* Take(Object* parent);  // switched on; a new one when none rests
  template <class T> T* Take(Object* parent) {
    Object* object = Take(parent);
    return object ? object->GetBelow<T>(Inactive::Include) : nullptr;
  }

  // Back to the pool it came from; destroyed when that is gone or the object never belonged to one.
  static void Recycle(Object* object);

 private:
  Template source;
  Ref<Object> home;
  std::vector<Ref<Object>> resting;
};

}  // namespace engine
