#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/TypeName.h"
#include "engine/data/Field.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"

namespace engine {

class Visual;

// What gives an object its behaviour. Constructors only read fields; everything else happens in the hooks:
//   OnCreate     once, at once when the object is built and active; parents first, all of a scene's before any start
//   OnEnable     each time it becomes active, after the creation of everything that was built with it
//   OnStart      once, before its first frame
//   OnFrame      every frame while active;  OnLateFrame  after every OnFrame, all routines and motion
//   OnDisable    each time it stops being active;  OnDestroy  once, if it was created
//   OnShown      while active, each time a canvas or group begins or ceases to hide it (`Object::IsShown` asks)
class Component : public Owner {
 public:
  ~Component() override;

  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnFrame();
  virtual void OnLateFrame();
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnShown(bool) {}

  Object* Host() const { return host; }

  bool IsEnabled() const { return enabled; }
  void SetEnabled(bool on);
  bool IsActive() const { return enabled && host && host->IsActiveInTree(); }

  // Searches start at the own object; see Object.
  template <class T> T* Get() const { return host->template Get<T>(); }
  template <class T> T* GetInParents() const { return host->template GetInParents<T>(); }
  template <class T> T* GetBelow(Inactive inactive = Inactive::Skip) const {
    return host->template GetBelow<T>(inactive);
  }
  template <class T> std::vector<T*> GetAllBelow(Inactive inactive = Inactive::Skip) const {
    return host->template GetAllBelow<T>(inactive);
  }
  template <class T> T* Need() const { return host->template Need<T>(); }
  template <class T> T* NeedInParents() const { return host->template NeedInParents<T>(); }
  template <class T> T* NeedBelow(Inactive inactive = Inactive::Skip) const {
    return host->template NeedBelow<T>(inactive);
  }

  virtual void Introduce() {}  // right before `OnCreate`: what all components of a kind have in common

  virtual Visual* AsVisual() { return nullptr; }  // what takes part in drawing and touch says so
  virtual bool Hides() const { return false; }    // its object and all below; when that changes: `Object::CheckShown`

  void StopRoutines();  // also from inside one: it runs on to its next wait
  void Destroy();       // this component alone

  // One line in the component's .cpp makes it known to templates:
  //   const engine::Component::Known<WheelView> known;
  template <class T> struct Known {
    Known() : Known(TypeName(typeid(T))) {}
    explicit Known(const std::string& name) {  // that templates call otherwise
      Register(name, typeid(T), [] { return std::unique_ptr<Component>(new T); });
    }
  };
  using Maker = std::unique_ptr<Component> (*)();
  static void Register(const std::string& name, const std::type_info& type, Maker maker);
  static Maker FindMaker(std::string_view name);
  static std::string NameOfClass(const Component& component);

 private:
  friend class Object;
  friend class World;
  friend class Template;
  friend struct Routine::promise_type;
  friend struct RoutineState;
  Object* host = nullptr;
  bool enabled = field("enabled", true);
  bool created = false, enabledNow = false, started = false;
  bool wantsFrames = true, wantsLateFrames = true;
  int routines = 0;  // that still run
};

}  // namespace engine
