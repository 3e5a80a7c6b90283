#pragma once
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <typeinfo>
#include <unordered_set>
#include <utility>

#include "engine/Layers.h"

namespace engine {

class Owner;

// The place of an owner in the table of the living. Reads as nullptr once the owner is gone.
struct Handle {
  uint32_t slot = 0, generation = 0;
  Owner* Get() const;
  friend bool operator==(const Handle&, const Handle&) = default;
  static Handle Reserve();            // a place for something that is built later
  static void Release(Handle place);  // of something that was never built
};

// Whatever others may refer to or listen through: objects, components, models, proxies. Main thread only.
class Owner {
 public:
  Owner(const Owner&) = delete;
  Owner& operator=(const Owner&) = delete;
  virtual ~Owner();
  Handle GetHandle() const { return handle; }
  bool IsGone() const { return handle.Get() != this; }
  virtual Owner* Part(size_t index) const { return nullptr; }  // what a reference to the whole may mean

  // The next owner that is built takes this place.
  class Placing {
   public:
    explicit Placing(Handle place);
    ~Placing();
  };

 protected:
  Owner();
  void Retire();  // references read as nullptr from now on; the memory is freed later

 private:
  Handle handle;
};

// As dynamic_cast, which takes its time where the answer is no: for a class it stays no.
template <class T, class C> T* CastTo(C* one) {
  static auto& others = *new std::unordered_set<const std::type_info*>;
  if (!one || others.contains(&typeid(*one))) return nullptr;
  T* found = dynamic_cast<T*>(one);
  if (!found) others.insert(&typeid(*one));
  return found;
}

struct AbsentReference : std::logic_error {
  using std::logic_error::logic_error;
};

// A reference to an owner, or to an interface that one implements. Never keep a raw pointer across frames.
template <class T> class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) {
    if (!target) return;
    handle = Of(target)->GetHandle();
    cast = target;
  }
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}
  explicit Ref(Handle place) : handle(place) {}

  T* Get() const {
    Owner* owner = handle.Get();
    if (!owner) return nullptr;
    if (!cast) cast = CastTo<T>(owner);
    // A reference that names an object alone means its first component of the right kind.
    for (size_t i = 0; !cast; ++i) {
      Owner* part = owner->Part(i);
      if (!part) return nullptr;
      if ((cast = CastTo<T>(part))) handle = part->GetHandle();
    }
    return cast;
  }
  operator T*() const { return Get(); }
  T* operator->() const {
    if (T* target = Get()) return target;
    throw AbsentReference(std::string("used a reference to nothing: ") + typeid(T).name());
  }
  T& operator*() const { return *operator->(); }
  Handle GetHandle() const { return handle; }

 private:
  static Owner* Of(T* target) {
    if constexpr (std::convertible_to<T*, Owner*>) return target;
    else {
      Owner* owner = dynamic_cast<Owner*>(target);
      if (!owner) throw AbsentReference("only owners can be referred to");
      return owner;
    }
  }

  mutable Handle handle;
  mutable T* cast = nullptr;
};

// A callback that does nothing once its owner is gone: `Ask(WhileAlive(this, [this](const Answer& answer) {...}))`.
template <class F> auto WhileAlive(const Owner* owner, F run) {
  return [place = owner->GetHandle(), run = std::move(run)](auto&&... args) mutable {
    if (place.Get()) run(std::forward<decltype(args)>(args)...);
  };
}

}  // namespace engine
